/*
 * Shows one named clip at a time and turns its progress into events. playCartoon() puts the clip's
 * movie under cartoonSp and resets what is remembered of the frames; on each tick of the stage's
 * clock onFrame() compares the movie's frame with lastSeen_, raises the marks passed since then,
 * and after them the end of a clip that doesn't loop. Clips have to be added before they are
 * played.
 */
#include "game/battle/frame/cartoontarget.h"

#include "game/battle/frame/texturemanager.h"

#include <algorithm>
#include <stdexcept>

namespace zenka::battle {

const ActionPoint* CartoonMcConfig::getActionPointByFrame(int frame) const {
    const auto found = std::ranges::find(actionPoint, frame, &ActionPoint::frame);
    return found == actionPoint.end() ? nullptr : &*found;
}

CartoonTarget::CartoonTarget() : cartoonSp(addChild(make<Display>())) {
    listen(this, Display::ADDED, &CartoonTarget::onStage);
}

void CartoonTarget::onStage() {
    listen(stage()->clock, Clock::FRAME, &CartoonTarget::onFrame);
    unfreeze();
}

void CartoonTarget::addMc(const Ref<CartoonMcConfig>& config) {
    if (!mcMap_.emplace(config->mcName, config).second) throw std::runtime_error("创建了重复的动画");
}

CartoonMcConfig* CartoonTarget::getMcByName(const std::string& name) const {
    const auto found = mcMap_.find(name);
    if (found == mcMap_.end()) throw std::runtime_error("尚未创建该动画");
    return found->second;
}

void CartoonTarget::playCartoon(const std::string& name, bool mirror, bool force) {
    const std::string shown = nowCartoonStr();
    // Even force doesn't get past this, and the mirroring stays as it is too.
    if (shown == "die") return;

    if (force || name != shown) {
        freeze();
        cartoonSp->removeChildren();
        // Noted before the lookup, which throws for an unknown name: the name then stays here, and
        // the next onFrame() tells its end.
        missing_ = name;
        now_ = getMcByName(name);
        missing_.clear();
        lastSeen_ = 0;
        ended_ = false;
        if (!now_->movie) return TextureManager::tellMissing(name);
        now_->movie->rate = static_cast<float>(rate_);
        now_->movie->setFrame(0);
        cartoonSp->addChild(now_->movie);
        unfreeze();
    } else if (!cartoonSp->children().empty()) {
        now_->movie->setFrame(1);
    }
    // Comes after the new movie is added, because the shift depends on the width of what cartoonSp
    // holds.
    setMirror(mirror);
}

void CartoonTarget::setFPS(int rate) {
    rate_ = rate;
    if (now_ && now_->movie) now_->movie->rate = static_cast<float>(rate);
}

// The flipped picture covers the same place as the other one.
void CartoonTarget::setMirror(bool mirror) {
    mirror_ = mirror;
    cartoonSp->setScaleX(mirror ? -1 : 1);
    // Scaling by -1 flips a picture lying from 0 to 80 onto -80 to 0; moving it by 80 brings it
    // back.
    cartoonSp->setX(mirror ? cartoonSp->width() : 0);
}

void CartoonTarget::freeze() {
    if (now_ && now_->movie) now_->movie->stop();
}

void CartoonTarget::unfreeze() {
    // Off stage there is no clock to play on; onStage() calls this again.
    if (stage() && now_ && now_->movie) now_->movie->playOn(stage()->clock);
}

void CartoonTarget::onFrame() {
    if (!stage()) return;
    if (!missing_.empty()) raise(BaseGpuEvent::PLAYATLASTFRAME, std::exchange(missing_, {}));
    if (cartoonSp->children().empty()) return;

    // Whoever hears of a mark may play another clip.
    const Ref<CartoonMcConfig> clip = now_;
    const int frame = clip->movie->frame(), last = clip->movie->count() - 1;
    // Stored before any mark is raised, so that the 0 set by a listener's playCartoon() isn't
    // overwritten.
    const int seen = std::exchange(lastSeen_, frame);
    if (frame > seen) {
        pass(seen + 1, frame);
    } else if (frame < seen) {
        // The movie went back, as at the end of a loop. With ten frames, 8 seen and now at 1, this
        // passes 0 and 1, the next call 9.
        pass(0, frame);
        pass(seen + 1, last);
    }
    if (now_.get() != clip.get() || frame != last || clip->loop || (tellsItsEndOnce && ended_)) return;
    // Set before the event, since a listener that plays another clip clears it for that one.
    ended_ = true;
    raise(BaseGpuEvent::PLAYATLASTFRAME, clip->mcName);
}

void CartoonTarget::pass(int from, int to) {
    // Holds the clip while listeners run; once one of them changes now_, the remaining marks are
    // dropped.
    const Ref<CartoonMcConfig> clip = now_;
    for (int frame = from; frame <= to && now_.get() == clip.get(); ++frame)
        if (const ActionPoint* const mark = clip->getActionPointByFrame(frame))
            raise(BaseCartoonEvent::ActionPointArrival, *mark);
}

void CartoonTarget::onDispose() {
    // Only the clip being shown is a child of cartoonSp, so the movies of the others have to be
    // disposed here.
    for (const auto& [name, config] : mcMap_)
        if (config->movie) std::exchange(config->movie, nullptr)->dispose();
}

}   // namespace zenka::battle
