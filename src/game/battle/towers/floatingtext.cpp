/*
 * Shows one short-lived effect on the field: a damage number, a healing, a lost life, a miss or
 * the clip of a hit. The mediator reads the request its view carries and picks a builder by the
 * flag; the builder adds a figure to the view and starts it on the stage's clock. Numbers, hearts
 * and misses end their tween in stay(), which waits and then calls hides(), while a clip gets
 * there by its END event. hides() ends the view and then the request.
 */
#include "game/battle/towers/floatingtext.h"

#include "game/battle/frame/texturemanager.h"
#include "game/common/zenkaconfig.h"
#include "runtime/display/motion.h"
#include "runtime/text/label.h"

namespace zenka::battle {

namespace {

constexpr float OVERLAP = 5;                              // of two digits, in pixels
constexpr float RISE = 30, POPPED = 1.2f, BURST = 0.7f;   // a burst would hide whom it hits

Ref<Image> pictureOf(const std::string& name) {
    return TextureManager::getInstance()->getSigleImageByResourceLinkName("common1", name);
}

// With the pivot in the middle, a picture's position means its centre, so the burst and its
// backing need no knowledge of their own size.
template <class Picture> void centre(const Ref<Picture>& picture) {
    picture->setPivot(picture->width() / 2, picture->height() / 2);
}

}   // namespace

NumberBitmapData::NumberBitmapData(int number) {
    for (const char digit : std::to_string(number)) {
        const auto picture = pictureOf("NormalAttackNumber" + std::string(1, digit));
        if (!picture) continue;
        // The width before the new digit is added is the right edge so far. With digits 20 wide,
        // the first stands at 0, the second at 15 and the third at 30. A digit without a picture
        // is skipped and leaves no gap.
        if (!children().empty()) picture->setX(width() - OVERLAP);
        addChild(picture);
    }
}

NumberBaoJiBitmapData::NumberBaoJiBitmapData(int number)
    : burst_(TextureManager::getInstance()->getSigleMcByResourceLinkName("common1", "EffectFont_MonsterState_Baoji",
                                                                         false)) {
    if (burst_) {
        centre(burst_);
        burst_->setY(-10);
        addChild(burst_);
        // The clip needs the stage's clock, which is out of reach while the constructor runs, so
        // it starts when the number is added.
        listen(this, Display::ADDED, &NumberBaoJiBitmapData::burst);
    }
    if (const auto back = pictureOf("BaoJiEffect")) {
        centre(back);
        back->setY(10);
        addChild(back);
    }
    // A negative number is shown as 0, so no minus sign is looked up among the digit pictures.
    const std::string digits = std::to_string(std::max(0, number));
    for (std::size_t i = 0; i < digits.size(); ++i) {
        const auto picture = pictureOf("BaoJiAttackNumber" + digits.substr(i, 1));
        if (!picture) continue;
        // Spreads the digits around x = 0, where the burst is centred. Three digits 25 wide stand
        // at -1.5, -0.5 and 0.5 times 20, which is -30, -10 and 10.
        picture->setX((static_cast<float>(i) - static_cast<float>(digits.size()) / 2) * (picture->width() - OVERLAP));
        addChild(picture);
    }
}

void NumberBaoJiBitmapData::burst() { burst_->playOn(stage()->clock); }

// The request ends with the view, not the other way round.
void CommonEffectCarttonMediator::onVoImport() {
    // Flags without a builder of their own fall through to the last branch, where the flag itself
    // names the clip to load.
    const CommonEffectDataVo& effect = *view->getCommonEffectCarttonDataVo();
    if (effect.carttonFlag == EffectCartoonFlag::EffectFont_MonsterState_NormalAttack) createNormalAttack(effect);
    else if (effect.carttonFlag == EffectCartoonFlag::EffectFont_MonsterState_BaoJi) createBaoJiAttack(effect);
    else if (effect.carttonFlag == EffectCartoonFlag::EffectFont_MonsterState_Heal) createHeal(effect);
    else if (effect.carttonFlag == EffectCartoonFlag::LIFE_LOST) createLifeLost();
    else if (effect.carttonFlag == EffectCartoonFlag::EffectFont_MonsterState_Miss) createMissAttack(effect);
    else creatCartoonStatic(effect);
}

void CommonEffectCarttonMediator::createNormalAttack(const CommonEffectDataVo& effect) {
    rise(make<NumberBitmapData>(toInt(effect.count)));
}

void CommonEffectCarttonMediator::createHeal(const CommonEffectDataVo& effect) {
    rise(make<Label>("+" + std::to_string(toInt(effect.count)),
                     TextStyle{.size = 20, .colour = 0x8dff6a, .outline = 2, .outlineColour = 0x12400c}));
}

// The heart of the upper bar
void CommonEffectCarttonMediator::createLifeLost() {
    const auto lost = make<Display>();
    if (const auto heart = ZenkaTextureManager::getInstance()->getImageByName("base_ui2_gpu", "lifeIcon"))
        lost->addChild(heart);
    lost->addChild(make<Label>("-1", TextStyle{.size = 32, .outline = 2, .outlineColour = 0x6a0c0c}))->moveTo(46, 0);
    rise(lost);
}

// Shared by normal damage, healing and lost lives. The text climbs 30 pixels in 0.6 seconds, say
// from y 200 to 170, and stays for another 0.3, so the view lives about 0.9 seconds.
void CommonEffectCarttonMediator::rise(const Ref<Display>& text) {
    const Point place = view->getCommonEffectCarttonDataVo()->position;
    view->addChild(text)->moveTo(place.x - 100, place.y);
    view->stage()->clock->tween(text, 0.6, {toY(place.y - RISE)},
                                {.ease = Ease::QUAD_OUT, .then = bind(&CommonEffectCarttonMediator::stay, 0.3)});
}

void CommonEffectCarttonMediator::createBaoJiAttack(const CommonEffectDataVo& effect) {
    Display* const number = view->addChild(make<NumberBaoJiBitmapData>(toInt(effect.count)));
    // Set at its final height at once, since this tween changes the scale and not the place. It
    // grows from nothing to 0.7 in 0.2 seconds.
    number->moveTo(effect.position.x - 70, effect.position.y - RISE);
    number->setScale(0);
    view->stage()->clock->tween(number, 0.2, {toScale(BURST)},
                                {.ease = Ease::BACK_OUT, .then = bind(&CommonEffectCarttonMediator::stay, 0.6)});
}

void CommonEffectCarttonMediator::createMissAttack(const CommonEffectDataVo& effect) {
    Display* const miss = view->addChild(make<Display>());
    if (const auto clip = TextureManager::getInstance()->getSigleMcByResourceLinkName("common1", "MissEffect"))
        miss->addChild(clip);
    // Starts at the monster's height and climbs while it grows, as both goals belong to one tween.
    miss->moveTo(effect.position.x - 100, effect.position.y);
    miss->setScale(0);
    view->stage()->clock->tween(miss, 0.2, {toScale(POPPED), toY(effect.position.y - RISE)},
                                {.ease = Ease::BACK_OUT, .then = bind(&CommonEffectCarttonMediator::stay, 0.3)});
}

void CommonEffectCarttonMediator::creatCartoonStatic(const CommonEffectDataVo& effect) {
    const auto clip = TextureManager::getInstance()->getMCByPrefix1(effect.resourceLinkName, effect.carttonFlag, false);
    if (!clip) return TextureManager::tellMissing(effect.carttonFlag);
    clip->moveTo(effect.position.x, effect.position.y);
    // The clip has no tween or timer, so its END event is what removes the view. The listener is
    // set before the clip starts.
    listen(clip, FrameClip::END, &CommonEffectCarttonMediator::hides);
    view->addChild(clip)->playOn(view->stage()->clock);
    if (!ZenkaConfig::getInstance()->showPositionQuad) return;
    constexpr float SIZE = 10;
    const auto mark = view->addChild(make<Quad>(SIZE, SIZE));
    // Marks the real position with a square centred on it: for x = 300 it reaches from 295 to 305.
    mark->moveTo(effect.realPosition.x - SIZE / 2, effect.realPosition.y - SIZE / 2);
}

void CommonEffectCarttonMediator::stay(double seconds) {
    view->stage()->clock->after(seconds, bind(&CommonEffectCarttonMediator::hides));
}

void CommonEffectCarttonMediator::hides() {
    // The reference is taken before the view goes, so the request is still there to be disposed of
    // afterwards.
    const Ref<BaseVo> effect = view->vo();
    view->dispose();
    effect->dispose();
}

}   // namespace zenka::battle
