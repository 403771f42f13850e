#include "launcher/proloadview.h"

#include "runtime/device/installedatlas.h"

#include <cmath>

namespace zenka::launcher {

namespace {

constexpr TextStyle LETTERS{.size = 25, .colour = 0xFFFFFF, .wraps = false, .outline = 2};
constexpr float RING_SIZE = 150, RING_PLACE = 50 + RING_SIZE / 2;

}   // namespace

ProloadView::ProloadView(Stage* stage) : stage_(stage), atlas_(installedAtlas("launcher")) {
    name = "ProloadView";
    background_ = addChild(make<Image>(atlas_ ? atlas_->texture("BackgroundSkin") : nullptr));
    const auto width = static_cast<float>(stage->pixelWidth), height = static_cast<float>(stage->pixelHeight);

    FrameClip* mascot = addClip("QiEAnimation");
    mascot->moveTo(width / 2, height - mascot->height());
    mascot_ = mascot;
    mascot->playOn(stage->clock);

    FrameClip* ring = addClip("QuanQuanAnimation");
    ring->moveTo(RING_PLACE, RING_PLACE);
    if (ring->width() > 0)
        ring->setPivot(ring->width() / 2, ring->height() / 2), ring->setScale(RING_SIZE / ring->width());
    ring->playOn(stage->clock);

    title_ = addChild(make<Label>("", LETTERS));
    progressTxt_ = addChild(make<Label>("", LETTERS));
    resize();
}

// Whoever reports to it keeps it as long as the game runs; its pictures go.
void ProloadView::onDispose() {
    if (atlas_) atlas_->dispose();
}

FrameClip* ProloadView::addClip(const char* clip) {
    return addChild(make<FrameClip>(atlas_ ? atlas_->textures(clip) : std::vector<Ref<Texture>>{}));
}

void ProloadView::update(const std::string& text, double fraction) {
    text_ = text;
    title_->setText(text);
    title_->moveTo(mascot_->x() - title_->width() / 2, mascot_->y() + 20);
    progressTxt_->setText(std::to_string(std::isfinite(fraction) ? static_cast<int>(fraction * 100) : 0) + "%");
    progressTxt_->moveTo(RING_PLACE - progressTxt_->width() / 2 + 5, RING_PLACE - progressTxt_->height() / 2);
}

void ProloadView::resize() {
    if (!background_->texture()) return;
    background_->setWidth(static_cast<float>(stage_->pixelWidth));
    background_->setHeight(static_cast<float>(stage_->pixelHeight));
}

}   // namespace zenka::launcher
