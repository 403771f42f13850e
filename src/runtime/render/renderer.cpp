#include "runtime/render/renderer.h"

#include "runtime/base/errors.h"
#include "runtime/render/texture_file.h"

#include <chrono>
#include <cstddef>
#include <GLES3/gl3.h>
#include <limits>
#include <malloc.h>
#include <stdexcept>

namespace zenka {

namespace {

constexpr const char* CORNERS = R"(#version 300 es
uniform vec4 scale;      // from the drawing to the view: factors, then the corner where it begins
uniform vec2 pageSize;
layout(location = 0) in vec2 place;
layout(location = 1) in uint texel;
layout(location = 2) in vec4 colour;
out highp vec2 spot;
flat out lowp vec4 tone;
flat out lowp vec2 marks;
void main() {
    gl_Position = vec4(place * scale.xy + scale.zw, 0, 1);
    spot = vec2(texel & 0x7fffu, texel >> 16 & 0x7fffu) / pageSize;
    marks = vec2(texel >> 15 & 1u, texel >> 31);
    tone = colour;
})";

constexpr const char* PICTURES = R"(#version 300 es
uniform sampler2D page;
in highp vec2 spot;
flat in lowp vec4 tone;
out lowp vec4 pixel;
void main() {
    pixel = texture(page, spot) * tone;
})";

constexpr const char* ALL = R"(#version 300 es
uniform sampler2D page;
in highp vec2 spot;
flat in lowp vec4 tone;
flat in lowp vec2 marks;   // grey, plain
out lowp vec4 pixel;
void main() {
    lowp vec4 colour = mix(texture(page, spot), vec4(1), marks.y);
    colour.rgb = mix(colour.rgb, vec3(dot(colour.rgb, vec3(0.299, 0.587, 0.114))), marks.x);
    pixel = colour * tone;
})";

// Names of a lost context must not be given back to a new one, where they mean something else.
unsigned lastContext = 0, context = 0;

struct Uploaded : Page::Upload {
    const GLuint texture;
    const bool opaque;   // it hides what is below
    const unsigned itsContext = context;

    explicit Uploaded(GLuint texture, bool opaque = false) : texture(texture), opaque(opaque) {}
    ~Uploaded() override {
        if (itsContext == context) glDeleteTextures(1, &texture);
    }
};

const Uploaded* uploadOf(const auto& page) {
    const auto* upload = static_cast<const Uploaded*>(page.upload.get());
    return upload && upload->itsContext == context ? upload : nullptr;
}

bool isOpaque(const Pixels& pixels) {
    if (pixels.compressed) return false;
    unsigned alpha = 255;
    for (std::size_t i = 3; i < pixels.bytes.size(); i += 4) alpha &= pixels.bytes[i];
    return alpha == 255;
}

GLuint makeTexture() {
    GLuint texture = 0;
    glGenTextures(1, &texture);
    glBindTexture(GL_TEXTURE_2D, texture);
    for (const GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
        glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
    for (const GLenum edge : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        glTexParameteri(GL_TEXTURE_2D, edge, GL_CLAMP_TO_EDGE);
    return texture;
}

GLuint makeTexture(int width, int height, const Pixels& pixels) {
    const GLuint texture = makeTexture();
    if (pixels.compressed)
        glCompressedTexImage2D(GL_TEXTURE_2D, 0, pixels.compressed, width, height, 0,
                               static_cast<GLsizei>(pixels.bytes.size()), pixels.bytes.data());
    else
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                     pixels.bytes.empty() ? nullptr : pixels.bytes.data());
    return texture;
}

// Some drivers take ASTC and unpack it on the game's thread, for a sixth of a second a page. They are known by the time
// that they take, and get pixels.
bool readsAstc() {
    GLint count = 0;
    glGetIntegerv(GL_NUM_EXTENSIONS, &count);
    const auto name = [](GLint i) {
        return reinterpret_cast<const char*>(glGetStringi(GL_EXTENSIONS, static_cast<GLuint>(i)));
    };
    bool says = false;
    for (GLint i = 0; i < count; ++i) says = says || std::string_view(name(i)) == "GL_KHR_texture_compression_astc_ldr";
    if (!says) return false;

    constexpr int SIDE = 250;
    constexpr unsigned ASTC_5X5 = 0x93B2;
    constexpr std::uint8_t ROOF[16] = {
        0xF3, 0x40, 0xA7, 0x68, 0xF1, 0x12, 0xAA, 0x11,   // one colour would cost nothing
        0xB1, 0x98, 0x5C, 0x2C, 0xBE, 0x16, 0xDF, 0x88};
    Pixels plain{SIDE, SIDE, std::vector<std::uint8_t>(SIDE * SIDE * 4)}, blocks{SIDE, SIDE, {}, ASTC_5X5};
    for (int i = 0; i < SIDE * SIDE / 25; ++i)
        blocks.bytes.insert(blocks.bytes.end(), std::begin(ROOF), std::end(ROOF));
    const auto seconds = [](const Pixels& pixels) {
        double best = std::numeric_limits<double>::max();
        for (int i = 0; i < 3; ++i) {
            const auto start = std::chrono::steady_clock::now();
            const GLuint texture = makeTexture(SIDE, SIDE, pixels);
            best = std::min(best, std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
            glDeleteTextures(1, &texture);
        }
        return best;
    };
    return seconds(blocks) < 1.5 * seconds(plain);   // a sixth of the bytes; whoever unpacks them takes twice as long
}

GLuint makeShader(GLenum kind, const char* text) {
    const GLuint shader = glCreateShader(kind);
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    GLint fine = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &fine);
    if (!fine) {
        char why[512] = "";
        glGetShaderInfoLog(shader, sizeof why, nullptr, why);
        throw std::runtime_error(std::string("a shader does not compile: ") + why);
    }
    return shader;
}

// Draws into a texture as long as it exists.
class Into {
public:
    explicit Into(GLuint texture) {
        glGenFramebuffers(1, &frame_);
        glBindFramebuffer(GL_FRAMEBUFFER, frame_);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    }
    ~Into() {
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        glDeleteFramebuffers(1, &frame_);
    }
    Into(const Into&) = delete;

private:
    GLuint frame_ = 0;
};

}   // namespace

// What is drawn into: a window, whose first row is at its foot, or a texture.
struct Renderer::View {
    int width, height;
    bool isWindow;
};

Renderer::Program Renderer::link(const char* pixelShader) {
    const GLuint program = glCreateProgram();
    for (const GLuint shader : {makeShader(GL_VERTEX_SHADER, CORNERS), makeShader(GL_FRAGMENT_SHADER, pixelShader)}) {
        glAttachShader(program, shader);
        glDeleteShader(shader);
    }
    glLinkProgram(program);
    return {program, glGetUniformLocation(program, "scale"), glGetUniformLocation(program, "pageSize")};
}

Renderer::Renderer() : context_(++lastContext), pictures_(link(PICTURES)), all_(link(ALL)) {
    context = context_;
    static const bool compressed = readsAstc();   // the same for all contexts of a device
    gpuReadsAstc = compressed;
    // A driver without a GPU takes megabytes for each frame and gives them back. Keeping them halves its time.
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
    mallopt(M_TRIM_THRESHOLD, 64 << 20);

    using Corner = Drawing::Corner;
    const auto offset = [](std::size_t bytes) { return reinterpret_cast<const void*>(bytes); };
    glGenVertexArrays(1, &layout_);
    glBindVertexArray(layout_);
    glGenBuffers(1, &corners_);
    glBindBuffer(GL_ARRAY_BUFFER, corners_);
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Corner), offset(offsetof(Corner, x)));
    glVertexAttribIPointer(1, 1, GL_UNSIGNED_INT, sizeof(Corner), offset(offsetof(Corner, texel)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Corner), offset(offsetof(Corner, colour)));
    for (const GLuint place : {0u, 1u, 2u}) glEnableVertexAttribArray(place);
    glGenBuffers(1, &indices_);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_);
}

Renderer::~Renderer() {
    if (context_ != context) return;   // a newer one has taken over

    for (const Program& program : {pictures_, all_}) glDeleteProgram(program.name);
    glDeleteVertexArrays(1, &layout_);
    for (const GLuint buffer : {corners_, indices_}) glDeleteBuffers(1, &buffer);
    context = 0;
}

bool Renderer::show(std::initializer_list<const Drawing*> drawings, int windowWidth, int windowHeight) {
    unsigned long changes = 1ul + Page::changes();   // each of these counts only upwards
    for (const Drawing* drawing : drawings) changes += drawing->changes();
    if (changes == changes_ && windowWidth == width_ && windowHeight == height_) return false;

    if (!prepare(drawings)) return false;
    changes_ = changes, width_ = windowWidth, height_ = windowHeight;
    uploadFor(drawings);
    drawAll(drawings, {windowWidth, windowHeight, true});
    waitForLast();
    return true;
}

// Where no window waits for its picture, a driver that is slower than the game would keep more and more of them.
void Renderer::waitForLast() {
    constexpr GLuint64 SECOND = 1'000'000'000;
    const auto last = static_cast<GLsync>(std::exchange(shown_, glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0)));
    if (!last) return;
    glClientWaitSync(last, GL_SYNC_FLUSH_COMMANDS_BIT, SECOND);
    glDeleteSync(last);
}

Pixels Renderer::read(std::initializer_list<const Drawing*> drawings, int width, int height) {
    prepare(drawings);
    uploadFor(drawings);
    const Uploaded target(makeTexture(width, height, {}));
    const Into into(target.texture);
    drawAll(drawings, {width, height, false});
    Pixels pixels{width, height, std::vector<std::uint8_t>(static_cast<std::size_t>(width) * height * 4)};
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.bytes.data());
    return pixels;
}

void Renderer::upload(const Page& page) {
    if (uploadOf(page)) return;

    page.upload = nullptr;
    try {
        if (page.source()) {
            const Pixels pixels = page.source()();
            if (pixels.width != page.width || pixels.height != page.height)
                throw std::runtime_error("its pixels have another size than the page");
            page.upload = std::make_unique<Uploaded>(makeTexture(page.width, page.height, pixels), isOpaque(pixels));
        } else if (page.drawing()) {
            uploadFor({page.drawing()});
            const GLuint texture = makeTexture(page.width, page.height, {});
            page.upload = std::make_unique<Uploaded>(texture);
            const Into into(texture);
            drawAll({page.drawing()}, {page.width, page.height, false});
        }
    } catch (...) {
        reportError(classOf(page), "its upload");
    }
    // One that was freed, failed or is its size alone has one clear pixel: plain quads in the same draw are seen.
    if (!page.upload) page.upload = std::make_unique<Uploaded>(makeTexture(1, 1, {1, 1, {0, 0, 0, 0}}));
}

// Only what has changed, if it is there already. Shaders read its one byte as white with that alpha.
void Renderer::upload(LetterPage& page) {
    constexpr int SIZE = LetterPage::SIZE;
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    const auto [left, top, right, bottom] = page.takeChanged();
    if (const Uploaded* const before = uploadOf(page); !before) {
        page.upload = std::make_unique<Uploaded>(makeTexture());
        for (const GLenum part : {GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A})
            glTexParameteri(GL_TEXTURE_2D, part, GL_RED);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, SIZE, SIZE, 0, GL_RED, GL_UNSIGNED_BYTE, page.pixels());
    } else if (left < right) {
        glBindTexture(GL_TEXTURE_2D, before->texture);
        glPixelStorei(GL_UNPACK_ROW_LENGTH, SIZE);
        glTexSubImage2D(GL_TEXTURE_2D, 0, left, top, right - left, bottom - top, GL_RED, GL_UNSIGNED_BYTE,
                        page.pixels() + top * SIZE + left);
        glPixelStorei(GL_UNPACK_ROW_LENGTH, 0);
    }
    glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
}

// Lets all that is missing be unpacked at once. False: some of it isn't there yet.
bool Renderer::prepare(std::initializer_list<const Drawing*> drawings) {
    bool done = true;
    for (const Drawing* drawing : drawings)
        for (const Drawing::Batch& batch : drawing->batches()) {
            if (!batch.page || uploadOf(*batch.page)) continue;
            const Drawing* const within = batch.page->drawing();
            done &= within ? prepare({within}) : batch.page->prepare();
        }
    return done;
}

void Renderer::uploadFor(std::initializer_list<const Drawing*> drawings) {
    for (const Drawing* drawing : drawings)
        for (const Drawing::Batch& batch : drawing->batches()) {
            if (batch.page) upload(*batch.page);
            if (batch.letters) upload(*batch.letters);
        }
}

void Renderer::drawAll(std::initializer_list<const Drawing*> drawings, const View& view) {
    glViewport(0, 0, view.width, view.height);
    glDisable(GL_SCISSOR_TEST);
    glClearColor(0, 0, 0, view.isWindow ? 1 : 0);
    glClear(GL_COLOR_BUFFER_BIT);
    glEnable(GL_SCISSOR_TEST);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glBindVertexArray(layout_);
    glBindBuffer(GL_ARRAY_BUFFER, corners_);
    draws_ = 0;
    for (const Drawing* drawing : drawings) draw(*drawing, view);
}

void Renderer::draw(const Drawing& drawing, const View& view) {
    if (drawing.batches().empty()) return;

    const unsigned quads = drawing.batches().back().first + drawing.batches().back().count;
    indexQuads(quads);
    glBufferData(GL_ARRAY_BUFFER, quads * sizeof(Drawing::Quad), drawing.quads(), GL_STREAM_DRAW);

    const auto width = static_cast<float>(view.width), height = static_cast<float>(view.height);
    const Matrix fit = drawing.fitTo(view.width, view.height);
    const float upright = view.isWindow ? -1 : 1;
    for (const Program& program : {pictures_, all_}) {
        glUseProgram(program.name);
        glUniform4f(program.scale, 2 * fit.a / width, upright * 2 * fit.d / height, 2 * fit.x / width - 1,
                    upright * (2 * fit.y / height - 1));
    }

    const auto whole = [](float at) { return static_cast<int>(std::lround(at)); };
    for (const Drawing::Batch& batch : drawing.batches()) {
        const Rect& clip = batch.clip;
        const Point start = fit * Point{clip.x, clip.y}, end = fit * Point{clip.right(), clip.bottom()};
        const int x = whole(start.x), y = whole(start.y), right = whole(end.x), bottom = whole(end.y);
        glScissor(x, view.isWindow ? view.height - bottom : y, right - x, bottom - y);

        const Program& program = batch.marked ? all_ : pictures_;
        glUseProgram(program.name);
        const auto use = [&](const auto& page) {
            const Uploaded* const upload = uploadOf(page);
            glBindTexture(GL_TEXTURE_2D, upload->texture);
            glUniform2f(program.pageSize, static_cast<float>(page.width), static_cast<float>(page.height));
            return upload->opaque;
        };
        const bool opaque = batch.page ? use(*batch.page) : !batch.letters || use(*batch.letters);
        (batch.seeThrough || !opaque ? glEnable : glDisable)(GL_BLEND);
        glDrawElements(GL_TRIANGLES, static_cast<int>(batch.count * 6), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(batch.first * 6 * sizeof(unsigned)));
        ++draws_;
    }
}

// Two triangles a quad, the same for every drawing.
void Renderer::indexQuads(unsigned count) {
    if (count <= indexed_) return;

    indexed_ = count * 2;
    std::vector<unsigned> indices;
    for (unsigned first = 0; first < indexed_ * 4; first += 4)
        for (const unsigned corner : {0, 1, 2, 2, 1, 3}) indices.push_back(first + corner);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, indices.size() * sizeof(unsigned), indices.data(), GL_STATIC_DRAW);
}

}   // namespace zenka
