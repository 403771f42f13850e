#include "game/campaign/herosoulview.h"

#include "game/common/gameclock.h"
#include "game/player/backpackmodel.h"
#include "game/player/imageguidermodel.h"
#include "game/player/usermodel.h"
#include "game/player/uservo.h"
#include "game/resources/htmltext.h"
#include "game/resources/paster.h"
#include "game/tables/tables.h"
#include "game/ui/efficttool.h"
#include "game/ui/moviehelper.h"
#include "game/ui/pointoutfloatflash.h"
#include "runtime/display/motion.h"

namespace zenka {

using namespace layout;

namespace {

constexpr const char* FORMATION_ATLAS = "new_battleformation_gpu";
constexpr int LIT = 0, DIM = 2;   // frames of a ball
constexpr int STARS_IN_STAGE = 9;
constexpr float FIRST_BALL = 66, BALL_PITCH = 105, BALL_ROW = 92;
constexpr float FIRST_STAR = 218, STAR_PITCH = 110, STAR_ROW = 221;
constexpr Rect STRIP{163, 166, 330, 110};   // three stars are seen
constexpr unsigned ORANGE = 0xff6600, PLAIN = 0xffffff;
constexpr double UNTIL_NEXT = 0.5, STRIP_SLIDES = 0.3, EFFECT = 1;   // seconds

struct Total {
    const char *name, *attribute;
};
constexpr Total ALL_TOTALS[] = {{"力量", "strength"}, {"机敏", "agile"},    {"幸运", "wisdom"},
                                {"神勇", "brave"},    {"体质", "physique"}, {"速度", "attack_speed"}};

void centre(Display& what, float x, float y) { what.moveTo(x - what.width() / 2, y - what.height() / 2); }
std::string lastLetter(const std::string& text) {
    std::size_t from = text.size();
    while (from > 0 && (static_cast<unsigned char>(text[--from]) & 0xc0) == 0x80) {}
    return text.substr(from);
}
float stripAt(int middle) { return STRIP.width / 2 - STAR_PITCH * static_cast<float>(middle); }

}   // namespace

// ---- a stage

HeroSoulBall::HeroSoulBall(int number) {
    name = "soul" + std::to_string(number);
    ball = addChild(
        make<MouseIntractiveReel>(LayoutPictures(FORMATION_ATLAS).textures("soulMc" + std::to_string(number))));
    centre(*ball, 0, 0);
    listen(ball, MouseIntractiveReel::ONMOUSECLICK, &HeroSoulBall::onTap);
    txtLv = addChild(make<Label>("", TextStyle{.size = 18, .align = Align::CENTER, .outline = 1}));
    txtLv->setLineWidth(BALL_PITCH);
    txtLv->moveTo(-BALL_PITCH / 2, -70);
}

void HeroSoulBall::show(int stage, bool lit, bool answers) {
    curStage = stage;
    const auto souls = tables().getSoulArrByStageId(stage);
    txtLv->setText(souls.empty() ? "" : "LV" + lastLetter(souls.front()->name));
    ball->setFrame(lit ? LIT : DIM);
    ball->setTouchable(answers && !souls.empty());
}

// ---- the page

// clang-format off
const Layout HeroSoulView::LAYOUT{FORMATION_ATLAS, {
    image("soulBg1", {}),
    image("soulBg2", {163, 160}),
    group({STRIP.x, STRIP.y}, {
        group({}, {}).as(&HeroSoulView::strip_),
    }).as(&HeroSoulView::window_).untouchable(),
    image("soulLabelProp", {162, 284}),
    image("soulLabelProp", {272, 284}),
    image("soulLabelProp", {382, 284}),
    label({163, 328, 330}, {.size = 18, .align = Align::CENTER, .outline = 1}).as(&HeroSoulView::tip_),
    group({170, 370}, {
        text("消耗：", {0, 8}, {.outline = 1}),
        label({56, 8}, {.outline = 1}).as(&HeroSoulView::price_),
        image("soulIconImage", {92, 0}),
    }).as(&HeroSoulView::cost_),
    button("btnActivate", {318, 364}).as(&HeroSoulView::btnActivate),
    image("soulIconImage", {500, 370}),
    label({550, 378}, {.outline = 1}).as(&HeroSoulView::stock_),
    clip("soulEff1", {}).from("base_effect_gpu").as(&HeroSoulView::marker_).untouchable(),
}};
// clang-format on

HeroSoulView::HeroSoulView() {
    LAYOUT.build(this);
    window_->setClip({0, 0, STRIP.width, STRIP.height});
    marker_->rate = 12;
    for (std::size_t i = 0; i < BALLS; ++i) {
        souls_[i] = addChild(make<HeroSoulBall>(static_cast<int>(i) + 1));
        souls_[i]->moveTo(FIRST_BALL + BALL_PITCH * static_cast<float>(i), BALL_ROW);
        listen(souls_[i], HeroSoulBall::CHOSEN, &HeroSoulView::onBall);
    }
    for (std::size_t i = 0; i < PLACES; ++i) {
        bonuses_[i] =
            addChild(make<Label>("", TextStyle{.size = 17, .align = Align::CENTER, .wraps = false, .outline = 1}));
        bonuses_[i]->setLineWidth(STAR_PITCH);
        bonuses_[i]->moveTo(FIRST_STAR + STAR_PITCH * (static_cast<float>(i) - 0.5f), 288);
    }
    for (std::size_t i = 0; i < TOTALS; ++i) {
        totals_[i] = addChild(make<Label>("", TextStyle{.size = 19, .outline = 1}));
        totals_[i]->moveTo(96 + 190 * static_cast<float>(i % 3), 439 + 34 * static_cast<float>(i / 3));
    }
}

void HeroSoulView::setItem(unsigned stock) { EffictTool::textEffict(stock_, Paster::parseBigNumber(stock)); }

void HeroSoulView::setHeroData(HeroVo* hero, Occasion occasion) {
    if (!hero) return;
    heroVo = hero;
    hasVo = hero->heroFightSoulInfo ? hero->heroFightSoulInfo : tables().getSoulInfoById(0);
    vo = tables().getSoulInfoById(hasVo->soul_level + 1);
    isFull = !vo;
    if (isFull) vo = hasVo;
    showBig();
    if (occasion == ACTIVATED && !isFull) celebrate();
    else showRect(*vo);
    showTotalProps();
}

void HeroSoulView::showBig() {
    const int first = vo->stage_level - vo->icon_stage + 1;
    for (int i = 0; i < static_cast<int>(BALLS); ++i) {
        HeroSoulBall& ball = *souls_[static_cast<std::size_t>(i)];
        const int stage = first + i;
        ball.show(stage, isFull || stage < vo->stage_level, isFull || stage <= vo->stage_level);
        if (isFull ? ball.curStage == first + static_cast<int>(BALLS) - 1 : stage == vo->stage_level) mark(ball);
    }
}

void HeroSoulView::mark(const HeroSoulBall& ball) { centre(*marker_, ball.x(), ball.y()); }

void HeroSoulView::onBall(const HeroSoulBall& ball) {
    mark(ball);
    if (const FightSoulVo* const last = tables().getMaxSoulInfoByStage(ball.curStage)) showRect(*last);
}

// The stage with the next star shows what that costs; earlier ones are done.
void HeroSoulView::showRect(const FightSoulVo& shown) {
    const bool next = !isFull && shown.stage_level >= vo->stage_level;
    const int middle = next ? vo->star_level : STARS_IN_STAGE;
    showStars(shown, middle);
    strip_->setX(stripAt(middle));
    cost_->setVisible(next);
    btnActivate->setVisible(next);
    if (next) {
        const std::string bonus = vo->attributeText();
        showBonuses(middle == 1 ? "" : bonus, bonus, bonus);
        tip_->setMarkup(HtmlText::format("激活", PLAIN, 18) +
                        HtmlText::format(std::to_string(STARS_IN_STAGE + 1 - middle) + "颗", ORANGE, 22) +
                        HtmlText::format("魂球后升级", PLAIN, 18));
        price_->setText(std::to_string(vo->soul_count));
    } else {
        showBonuses(shown.attributeText(), shown.attributeText(), "");
        tip_->setMarkup(HtmlText::format("已全部激活", ORANGE, 18));
    }
}

void HeroSoulView::showStars(const FightSoulVo& shown, int middle) {
    strip_->removeChildren();
    const std::string picture = "soulMc" + std::to_string(std::max(shown.icon_stage, 1));
    const bool goesOn = !isFull && shown.stage_level >= vo->stage_level;
    for (const FightSoulVo* const soul : tables().getSoulArrByStageId(shown.stage_level)) {
        FrameClip* const star = strip_->addChild(make<FrameClip>(LayoutPictures(FORMATION_ATLAS).textures(picture)));
        star->setFrame(goesOn && soul->star_level >= middle ? DIM : LIT);
        centre(*star, STAR_PITCH * static_cast<float>(soul->star_level), STAR_ROW - STRIP.y);
    }
}

void HeroSoulView::showBonuses(const std::string& left, const std::string& middle, const std::string& right) {
    bonuses_[0]->setText(left);
    bonuses_[1]->setText(middle);
    bonuses_[2]->setText(right);
}

// The star in the middle bursts into light; then the next one takes its place.
void HeroSoulView::celebrate() {
    btnActivate->setEnabled(false);
    const auto burst = make<FrameClip>(LayoutPictures("base_effect_gpu").textures("soulActiveEff"), false);
    burst->setScale(2);
    burst->setTouchable(false);
    MovieHelper::getInstance()->playMovie(burst, this, FIRST_STAR + STAR_PITCH - burst->width() / 2,
                                          STAR_ROW - burst->height() / 2);
    gameClock()->after(UNTIL_NEXT, bind(&HeroSoulView::moveOn));
    gameClock()->after(EFFECT, bind(&HeroSoulView::endEffect));
}

void HeroSoulView::moveOn() {
    const float before = strip_->x();
    showRect(*vo);
    if (vo->star_level == 1) return;   // another stage
    const float after = strip_->x();
    strip_->setX(before);
    gameClock()->tween(strip_, STRIP_SLIDES, {toX(after)}, {.takeOver = true});
}

void HeroSoulView::showTotalProps() {
    for (std::size_t i = 0; i < TOTALS; ++i) {
        const int total = tables().getSoulTotalAttributeByName(hasVo, ALL_TOTALS[i].attribute);
        totals_[i]->setMarkup(std::string(ALL_TOTALS[i].name) + "  <font color='#CCFF00'>+" + std::to_string(total) +
                              "</font>");
    }
}

// ---- its mediator

HeroSoulMediator::HeroSoulMediator() {
    listen(view->btnActivate, GpuReelButton::MOUSE_CLICK, &HeroSoulMediator::onActivate);
    listen(everywhere, InfSoulEvent::ADD_FIGHT_SOUL_SUCCESS, &HeroSoulMediator::onActivated);
    showStock();
    imageGuiderModel->startGuider(view->imageGuiderID());
}

void HeroSoulMediator::showStock() {
    view->setItem(backpackModel->getBagItemCountByItemId(InfSoulModel::FIGHT_SOUL_ITEM));
}

void HeroSoulMediator::onActivate() {
    if (!view->heroVo) return;
    const FightSoulVo& next = *view->vo;
    if (userModel->userVo()->infFightWaveId < next.waveId)
        return tell("继续激活需要通关无尽副本第" + std::to_string(next.waveId) + "波");
    if (static_cast<int>(backpackModel->getBagItemCountByItemId(InfSoulModel::FIGHT_SOUL_ITEM)) < next.soul_count)
        return tell("战魂不足！");
    model->addFightSoul(next.soul_level, view->heroVo);
}

void HeroSoulMediator::onActivated() {
    showStock();
    if (view->heroVo == model->heroVo) view->setHeroData(model->heroVo, HeroSoulView::ACTIVATED);
}

}   // namespace zenka
