#include "game/battle/hud/battleguilderview.h"

#include "game/battle/hud/lessonart.h"
#include "game/common/sys.h"
#include "game/common/zenkastage.h"
#include "game/resources/zenkatexturemanager.h"
#include "runtime/device/program.h"

namespace zenka::battle {

namespace {

constexpr float FIRST_BUTTON_X = 60, BUTTON_PITCH = 90, BUTTON_UP = 40;   // of the skills' row, at the screen's foot
constexpr float HIT = 100, STRIKE_HOLE = 200, PAINT_HOLE = 300;           // sides of squares
constexpr float ABOVE_BUTTONS = 180;   // a stroke here, from the screen's foot, covers none of them
constexpr float ABOVE = 30;            // from the arrow to what it points at

Rect around(Point middle, float side) { return {middle.x - side / 2, middle.y - side / 2, side, side}; }

}   // namespace

Ref<Display> lessonClip(const std::string& name) {
    auto* const pictures = ZenkaTextureManager::getInstance();
    Ref<FrameClip> clip;
    for (const char* atlas : {"fight_reels", "ui_fight_first_new_gpu", "common_Nirvana_33"})
        if (!clip) clip = pictures->getMCByPrefix1(atlas, name);
    if (!clip) return make<Display>();
    clip->setPivot(clip->width() / 2, clip->height() / 2);
    clip->playOn(SYS::OSTAGE->clock);
    return clip;
}

BattleGuilderView* BattleGuilderView::getInstance() { return program()->only<BattleGuilderView>(); }

BattleGuilderView::BattleGuilderView() {
    mask_->setAlpha(0);
    hit_->setAlpha(0);
    hit_->setVisible(false);
    hit_->name = "LessonHit";
    art_->setTouchable(false);
    listen(hit_, Touch::EVENT, &BattleGuilderView::onHit);
    listen(this, Touch::EVENT, &BattleGuilderView::onPressed);
    listen(presentation_, PresentationEvent::THE_PLOT_COMPLETE, &BattleGuilderView::onPlotOver);
}

// ---- what the HUD asks for

void BattleGuilderView::showDialog1(const UserVo* player, const Callback<>& done) {
    player_ = player;
    show(done);
    play("99", {});
}

void BattleGuilderView::showDialog2(const BattleLesson& lesson, const Callback<>& done) {
    show(done);
    program()->loop->game->stop(this);
    play("100", lesson);
}

void BattleGuilderView::showDialog3(const BattleLesson& lesson, const Callback<>& done) {
    show(done);
    program()->loop->game->stop(this);
    play("101", lesson);
}

void BattleGuilderView::teach(const BattleLesson& lesson, const Callback<>& done) {
    show(done);
    program()->loop->game->stop(this);
    lesson_ = lesson;
    select();
}

void BattleGuilderView::show(const Callback<>& done) {
    done_ = done;
    setScale(static_cast<float>(Core::stage()->scale()));
    SYS::OSTAGE->addChild(this);
    mask_->reSizeMaskBack(screenWidth(), screenHeight());
    addChild(presentation_);   // on top
}

void BattleGuilderView::play(const char* plot, const BattleLesson& lesson) {
    lesson_ = lesson;
    presentation_->startThePlot(plot, player_);
}

void BattleGuilderView::onPlotOver() {
    if (lesson_.place < 0) finish();
    else select();
}

// ---- a lesson: the skill's button, then each of its targets

void BattleGuilderView::select() {
    const Point button{FIRST_BUTTON_X + BUTTON_PITCH * static_cast<float>(lesson_.place), screenHeight() - BUTTON_UP};
    aimed_ = 0;
    step_ = Step::SELECT;
    pointAt(button, HIT, HIT);
    put("XuanZeJinengTishi", {button.x + 110, button.y - 105});
    put("JianTouTishi", {button.x, button.y - HIT / 2 - ABOVE});
}

void BattleGuilderView::aim() {
    const Point target = lesson_.targets[aimed_];
    step_ = Step::AIM;
    if (lesson_.isPainted) {
        pointAt(target, PAINT_HOLE, PAINT_HOLE);
        return put("Dazhao6TipMC",
                   {target.x, std::min(target.y, screenHeight() - ABOVE_BUTTONS)});   // which says what to do
    }
    pointAt(target, STRIKE_HOLE, HIT);
    if (aimed_ > 0) put("Nirvana_33_Leidianqiu", lesson_.targets[aimed_ - 1]);
    put("SkillCastingTipSkin", target);
    put("JianTouTishi", {target.x, target.y - ABOVE - 40});
    const auto width = screenWidth();
    constexpr float HALF_CAPTION = 56, BESIDE = STRIKE_HOLE / 2 + HALF_CAPTION;
    const bool hasRoom = target.x + BESIDE + HALF_CAPTION <= width;
    put("JiNengShiFaTishi", {target.x + (hasRoom ? BESIDE : -BESIDE), target.y});
}

void BattleGuilderView::pointAt(Point middle, float hole, float hit) {
    art_->removeChildren();
    mask_->reSizeMaskBack(screenWidth(), screenHeight(), around(middle, hole));
    const Rect square = around(middle, hit);
    hit_->setSize(hit, hit);
    hit_->moveTo(square.x, square.y);
    hit_->setVisible(true);
}

void BattleGuilderView::put(const char* clip, Point place) {
    art_->addChild(lessonClip(clip))->moveTo(place.x, place.y);
}

void BattleGuilderView::onHit(const Touch& touch) {
    if (!tap_.follow(touch) || step_ == Step::NONE || (lesson_.isPainted && step_ == Step::AIM)) return;
    if (step_ == Step::AIM) ++aimed_;
    if (aimed_ == lesson_.targets.size()) finish();
    else aim();
}

// Painting begins with the press, wherever it lands.
void BattleGuilderView::onPressed(const Touch& touch) {
    if (touch.phase == Touch::Phase::BEGAN && lesson_.isPainted && step_ == Step::AIM) finish();
}

void BattleGuilderView::finish() {
    const Ref<BattleGuilderView> self = this;
    step_ = Step::NONE;
    lesson_ = {};
    art_->removeChildren();
    hit_->setVisible(false);
    removeFromParent();
    program()->loop->game->goOn(this);
    std::exchange(done_, {})();
}

}   // namespace zenka::battle
