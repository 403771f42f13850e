#include "runtime/display/drawing.h"

namespace zenka {

namespace {
unsigned lastSerial = 0;

std::uint32_t premultiplied(Colour colour, float alpha) {
    const auto part = [&](unsigned value) {
        return static_cast<std::uint32_t>(static_cast<float>(value) * alpha + 0.5f);
    };
    if (colour == WHITE) return part(255) * 0x01010101u;
    return part(colour >> 16 & 255) | part(colour >> 8 & 255) << 8 | part(colour & 255) << 16 | part(255) << 24;
}

Colour multiplied(Colour one, Colour other) {
    const auto part = [&](int shift) { return ((one >> shift & 255) * (other >> shift & 255) + 127) / 255 << shift; };
    return part(16) | part(8) | part(0);
}

}   // namespace

void Look::add(float alphaToo, Colour tintToo, bool greyToo) {
    alpha *= std::min(1.f, std::max(0.f, alphaToo));   // in this order, no number at all is 0, too
    if (tintToo != WHITE) tint = multiplied(tint, tintToo);
    grey |= greyToo;
    colour = premultiplied(tint, alpha);
}

void Drawing::take(Display& object, const Matrix& place, const Look& look, const Section& section) {
    serial_ = ++lastSerial;
    from_ = section.from;
    const std::vector<Batch> before = std::exchange(batches_, {});
    Pen pen(*this, true);
    if (section.below)
        for (const Texture::Part& part : section.below->parts) pen.picture(part);
    pen.matrix_ = place;
    pen.look_ = look;
    pen.from_ = section.from, pen.until_ = section.until;
    object.drawHere(pen);
#if __has_feature(address_sanitizer)   // it sees who later draws more than he has arranged
    quads_.resize(pen.next_ + 1), quads_.shrink_to_fit();
#endif
    if (pen.differs_ || batches_ != before) ++changes_;
}

bool Drawing::renew(const std::vector<Display*>& objects) {
    Pen pen(*this, false);
    for (Display* object : objects) {
        if (pen.done_) break;
        // It is out of sight, or it was drawn with its parent, or will be.
        if (object->drawing_ != serial_ || !object->changed_) continue;
        const Display* above = object->parent_;
        while (above && !above->changed_) above = above->parent_;
        if (above) continue;
        pen.done_ = from_ && from_ != object && from_->isWithin(object);   // not all of it is here
        pen.next_ = object->firstQuad_;
        object->draw(pen);
    }
    // Also if all is taken next: that finds these quads as they should be, and sees no difference.
    if (pen.differs_) ++changes_;
    return !pen.done_;
}

Matrix Drawing::fitTo(int pixelWidth, int pixelHeight) const {
    const auto across = static_cast<float>(pixelWidth), down = static_cast<float>(pixelHeight);
    const float scale = std::min(across / width, down / height);
    return {scale, 0, 0, scale, std::round((across - width * scale) / 2), std::round((down - height * scale) / 2)};
}

std::uint32_t Pen::toneOf(Colour colour) const {
    const unsigned red = colour >> 16 & 255, green = colour >> 8 & 255, blue = colour & 255;
    if (look_.grey) colour = (red * 299 + green * 587 + blue * 114) / 1000 * 0x010101;
    Look look = look_;
    look.add(1, colour, false);
    return look.colour;
}

const Drawing::Batch& Pen::batch() const {
    return *std::prev(std::ranges::upper_bound(drawing_.batches_, next_, {}, &Drawing::Batch::first));
}

Rect Pen::sight(unsigned count) const {
    Extent extent;
    const bool knowsItsClip = !arranging_ && count > 0;
    if (!matrix_.flat()) extent.add(matrix_.inverse(), knowsItsClip ? batch().clip : clip_);
    return extent.rect();
}

// What was drawn for the pixels of the screen blurs anywhere else.
void Pen::standOnPixels() {
    const bool turnedOrScaled = matrix_.a != 1 || matrix_.b != 0 || matrix_.c != 0 || matrix_.d != 1;
    if (turnedOrScaled) return;
    matrix_.x = std::round(matrix_.x * scale()) / scale();
    matrix_.y = std::round(matrix_.y * scale()) / scale();
}

void Pen::letters(std::span<const TextQuad> quads, unsigned& count) {
    // Plain quads go along with the letters, so that a text is one batch.
    const auto letter = std::ranges::find_if(quads, [](const TextQuad& quad) { return quad.page; });
    LetterPage* page = letter == quads.end() ? nullptr : letter->page;
    if (!arranging_ && (quads.size() != count || !fit(quads, page))) done_ = true;
    if (done_) return;
    count = static_cast<unsigned>(quads.size());

    const Matrix place = matrix_;
    standOnPixels();
    Colour colour = WHITE;
    std::uint32_t tone = toneOf(colour);
    for (const TextQuad& quad : quads) {
        if (quad.colour != colour) colour = quad.colour, tone = toneOf(colour);
        if (quad.page) page = quad.page;
        const unsigned x = quad.x, y = quad.page ? quad.y : Drawing::PLAIN >> 16;
        add(nullptr, {quad.left, quad.top, quad.right - quad.left, quad.bottom - quad.top}, x, y, x + quad.width,
            y + quad.height, tone, page);
    }
    matrix_ = place;
}

// Whether letters can stand where this text had as many: all on one page, in the batch that is there.
bool Pen::fit(std::span<const TextQuad> quads, const LetterPage* page) const {
    if (quads.empty()) return true;
    const Drawing::Batch& its = batch();
    return page && page == its.letters.get() && next_ + quads.size() <= its.first + its.count &&
           std::ranges::all_of(quads, [&](const TextQuad& quad) { return quad.page ? quad.page == page : its.marked; });
}

// Puts the quad just written into the last batch, if that has the same page and clip.
void Pen::arrange(Page* page, LetterPage* letters, bool marked) {
    auto& batches = drawing_.batches_;
    const auto fits = [&](const Drawing::Batch& last) {
        const bool samePage = last.page.get() == page && last.letters.get() == letters;
        const bool anyPage = (!page && !letters) || (!last.page && !last.letters);
        return (samePage || anyPage) && last.clip == clip_;
    };
    if (batches.empty() || !fits(batches.back())) batches.push_back({nullptr, nullptr, clip_, next_, 0, false, false});

    Drawing::Batch& batch = batches.back();
    if (page && !batch.page) batch.page = page;
    if (letters && !batch.letters) batch.letters = letters;
    ++batch.count;
    batch.marked |= marked;
    batch.seeThrough |= look_.alpha < 1;

    if (next_ + 1 == drawing_.quads_.size()) drawing_.quads_.resize(drawing_.quads_.size() * 2);
}

}   // namespace zenka
