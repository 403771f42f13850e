// Shows drawings with OpenGL ES 3. There is one for a graphics context: after a lost one, a new renderer in the
// new context brings everything back.
#pragma once

#include "runtime/display/drawing.h"

#include <initializer_list>

namespace zenka {

class Renderer {
public:
    Renderer();   // the context has to be current
    ~Renderer();
    Renderer(const Renderer&) = delete;

    // Draws into the window, the last on top, scaled with kept proportions. False: nothing has changed since the
    // last time, or pages are still being unpacked, so nothing was drawn and the window shows what it did.
    [[nodiscard]] bool show(std::initializer_list<const Drawing*> drawings, int windowWidth, int windowHeight);
    void forgetLast() { changes_ = 0; }   // the window no longer has it, so the next one is drawn in any case
    // The same as pixels, for pictures of the screen.
    Pixels read(std::initializer_list<const Drawing*> drawings, int width, int height);

    void upload(const Page& page);   // ahead of its first use, between two frames
    void upload(LetterPage& page);
    int draws() const { return draws_; }   // how many the last picture took

private:
    struct View;
    struct Program {
        unsigned name;
        int scale, pageSize;   // where its settings are
    };
    static bool prepare(std::initializer_list<const Drawing*> drawings);
    void uploadFor(std::initializer_list<const Drawing*> drawings);
    void waitForLast();
    void drawAll(std::initializer_list<const Drawing*> drawings, const View& view);
    void draw(const Drawing& drawing, const View& view);
    void indexQuads(unsigned count);
    static Program link(const char* pixelShader);

    const unsigned context_;
    const Program pictures_, all_;   // the second also draws what is grey or plain
    unsigned layout_ = 0, corners_ = 0, indices_ = 0;
    unsigned indexed_ = 0;   // quads that the indices reach
    int draws_ = 0;
    void* shown_ = nullptr;        // the driver passes it when the last picture is drawn
    int width_ = 0, height_ = 0;   // of the window when it was last drawn
    unsigned long changes_ = 0;    // of all that it shows
};

}   // namespace zenka
