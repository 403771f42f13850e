#include "game/companions/staraltarview.h"

#include "game/common/feedevent.h"
#include "game/common/gameclock.h"
#include "game/common/totemdataevent.h"
#include "game/player/backpackmodel.h"
#include "game/player/guidermodel.h"
#include "game/player/imageguidermodel.h"
#include "game/player/usermodel.h"
#include "game/resources/languagemanager.h"
#include "game/tables/items.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/featurewindows.h"
#include "game/ui/pointoutfloatflash.h"
#include "runtime/display/motion.h"

namespace zenka {

namespace {

constexpr const char* FEED = "12";

constexpr Rect SKY{10, 10, 940, 550};
constexpr float LINES_TOP = 112, SLIDE = 938;
constexpr double SLIDE_SECONDS = 1;
constexpr float POINT = 60, HINT = 130;   // a point's side; the room for the words beside the next one
const TextStyle HINT_STYLE{.size = 19, .align = Align::CENTER, .outline = 1};

// They match the lines of the picture. The hint stands so far to the right, or to the left, where no line goes.
struct Star {
    Point at;
    float hint;
};
constexpr Star STARS[] = {{{44, 216}, 165},  {{135, 135}, 105}, {{223, 5}, 195},   {{331, 64}, 165},
                          {{311, 209}, 165}, {{399, 324}, -90}, {{561, 276}, 165}, {{595, 139}, -105},
                          {{719, 88}, 115},  {{827, 213}, -165}};

struct Gain {
    const char *attribute, *name;   // its column, and its language text
};
// The hint names the last one of these that a point gives.
constexpr Gain HINTS[] = {{"strength", "BAG_LAN_16"},  {"agile", "BAG_LAN_17"},        {"wisdom", "BAG_LAN_18"},
                          {"brave", "BAG_LAN_19"},     {"physique", "BAG_LAN_20"},     {"attack", "BAG_LAN_21"},
                          {"hit", "BAG_LAN_22"},       {"crit", "BAG_LAN_23"},         {"slay", "BAG_LAN_24"},
                          {"armor", "BAG_LAN_25"},     {"attack_speed", "BAG_LAN_26"}, {"attack_range", "BAG_LAN_27"},
                          {"defense", "BAG_LAN_28"},   {"m_defense", "BAG_LAN_34"},    {"dodge", "BAG_LAN_29"},
                          {"toughness", "BAG_LAN_30"}, {"parry", "BAG_LAN_31"},        {"life", "BAG_LAN_32"},
                          {"move_speed", "BAG_LAN_33"}};
constexpr Gain TOTALS[] = {{"life", "BAG_LAN_32"},     {"strength", "BAG_LAN_16"}, {"agile", "BAG_LAN_17"},
                           {"physique", "BAG_LAN_20"}, {"wisdom", "BAG_LAN_18"},   {"brave", "BAG_LAN_19"}};

constexpr const char *ENOUGH = "<font color='#ffffff'>", *TOO_LITTLE = "<font color='#ff0000'>";

std::string gain(const TotemInfo& step) {
    std::string text;
    for (const auto& [attribute, name] : HINTS)
        if (const int value = step.get(attribute).asInt(); value > 0) text = _lang(name) + " +" + std::to_string(value);
    return text;
}

std::string stoneName() { return StaticInfoManager::getInstance()->getBaseItemInfo(TotemConfig::itemId)->item_name; }

std::string altarName(int number) {
    return number > 0 && number < std::ssize(TotemConfig::totemNameArr) ? TotemConfig::totemNameArr[number] : "";
}

}   // namespace

using namespace layout;

// ---- a point

// clang-format off
const Layout StarAltarPoint::LAYOUT{"ui_starAltar_gpu", {
    still("point", {}).as(&StarAltarPoint::icon),
    still("activateAnimation", {}).as(&StarAltarPoint::lighting).hidden().untouchable(),
    still("activatedAnimation", {}).as(&StarAltarPoint::shining).hidden().untouchable(),
}};
// clang-format on

StarAltarPoint::StarAltarPoint(int index) : index_(index) {
    LAYOUT.build(this);
    lighting->loop = false;
    listen(lighting, FrameClip::END, &StarAltarPoint::onLit);
}

void StarAltarPoint::update(bool isLit, bool animated) {
    if (isLit == isLit_) return;
    isLit_ = isLit;
    icon->setFrame(isLit ? 1 : 0);
    icon->setTouchable(!isLit);
    for (FrameClip* clip : {lighting, shining}) {
        clip->stop();
        clip->setVisible(false);
    }
    if (!isLit) return;
    FrameClip* const clip = animated ? lighting : shining;
    clip->setFrame(0);
    clip->setVisible(true);
    clip->playOn(gameClock());
}

void StarAltarPoint::onLit() {
    lighting->stop();
    lighting->setVisible(false);
    shining->setVisible(true);
    shining->playOn(gameClock());
}

void StarAltarPoint::onMouseClick() {
    if (!isLit_) raiseUp(StarAltarEvent::UP_LEVEL, index_ + 1);
}

// ---- a constellation

StarAltarMView::StarAltarMView() {
    if (const auto lines = ZenkaTextureManager::getInstance()->getImageByName("ui_starAltar_gpu", "lineLayer"))
        addChild(lines);
    for (int i = 0; i < POINTS; ++i) {
        StarAltarPoint* const point = addChild(make<StarAltarPoint>(i));
        point->moveTo(STARS[i].at.x, STARS[i].at.y);
        points_[static_cast<std::size_t>(i)] = point;
    }
}

void StarAltarMView::setCurrentPoint(int index) {
    for (int i = 0; i < POINTS; ++i) getPoint(i)->update(i <= index, i > last_);
    last_ = index;
}

// ---- the screen

// clang-format off
const Layout NewStarAltarView::LAYOUT{"ui_starAltar_gpu", {
    group({SKY.x, SKY.y}, {
        image("background0000", {}),
        group({0, LINES_TOP}, {
            control<StarAltarMView>({}).as(&NewStarAltarView::current_),
            control<StarAltarMView>({SLIDE, 0}),
            group({}, {
                image("tipLine0000", {0, 26}).as(&NewStarAltarView::hintLine_),
                label({0, 2, HINT}, HINT_STYLE).as(&NewStarAltarView::top),
                label({0, 38, HINT}, HINT_STYLE).as(&NewStarAltarView::below),
            }).as(&NewStarAltarView::hint_).untouchable(),
        }).as(&NewStarAltarView::slide_),
        image("ball0000", {26, 18}),
        text("0", {80, 28, 200}, {.size = 26, .outline = 1}).as(&NewStarAltarView::stones_),
        text("[ 已激活属性 ]", {762, 16, 140}, {.size = 18, .colour = 0xffd890, .align = Align::CENTER, .outline = 1}),
        label({782, 42, 60}, {.size = 16, .outline = 1}).as(&NewStarAltarView::names_),
        label({824, 42, 60}, {.size = 16, .colour = 0x9bf0b0, .align = Align::RIGHT, .outline = 1}).as(&NewStarAltarView::totals_),
        text("星象守护者和英雄获得此属性加成", {30, 490, 400}, {.size = 17, .colour = 0xd8e0ff, .outline = 1}),
        text("祭坛、签到和登录礼包里有星石", {30, 516, 400}, {.size = 17, .colour = 0xd8e0ff, .outline = 1}),
        button("activatedButton", {726, 470}).as(&NewStarAltarView::activatedButton),
    }).as(&NewStarAltarView::sky_),
}};
// clang-format on

void NewStarAltarView::$createChildren() {
    build(LAYOUT);
    sky_->setClip({0, 0, SKY.width, SKY.height});
}

void NewStarAltarView::update(const State& state) {
    stones_->setText(std::to_string(state.stones));
    current_->setCurrentPoint(state.litIndex);
    hint_->setVisible(state.next != nullptr);
    if (!state.next) return;

    if (const std::string text = gain(*state.next); !text.empty()) top->setText(text);
    below->setMarkup(state.condition);
    placeHint(state.nextIndex);
}

// The line leads from the point to the far end of the words.
void NewStarAltarView::placeHint(int index) {
    constexpr float RADIUS = 26, HALF = 45;
    const auto& [at, words] = STARS[index];
    hint_->moveTo(at.x + POINT / 2, at.y);
    hintLine_->setX(words > 0 ? RADIUS : words - HALF);
    hintLine_->setWidth(std::abs(words) + HALF - RADIUS);
    for (Label* text : {top, below}) text->setX(words - HINT / 2);
}

void NewStarAltarView::showTotals(const TotemInfo& totals) {
    std::string names, values;
    for (const auto& [attribute, name] : TOTALS) {
        names += _lang(name) + "\n";
        values += "+" + totals.get(attribute).asText() + "\n";
    }
    names_->setText(names);
    totals_->setText(values);
}

void NewStarAltarView::gradeUp(const Callback<>& done) {
    grading_ = true;
    hint_->setVisible(false);
    gameClock()->tween(slide_, SLIDE_SECONDS, {toX(-SLIDE)}, {.then = bind(&NewStarAltarView::onSlid, done)});
}

void NewStarAltarView::onSlid(const Callback<>& done) {
    grading_ = false;
    slide_->setX(0);
    done();
}

// ---- its mediator

void NewStarAltarViewMadiater::onResourceLoaded() {
    listen(view->closeButton, GpuReelButton::MOUSE_CLICK, &NewStarAltarViewMadiater::onClose);
    listen(view->activatedButton, GpuReelButton::MOUSE_CLICK, &NewStarAltarViewMadiater::onActivate);
    listen(view, StarAltarEvent::UP_LEVEL, &NewStarAltarViewMadiater::lightPoint);
    listen(view, StarAltarEvent::UPGRADE, &NewStarAltarViewMadiater::upgrade);
    listen(everywhere, TotemDataEvent::allDataUpdate, &NewStarAltarViewMadiater::show);
    listen(everywhere, TotemDataEvent::totemLvUp, &NewStarAltarViewMadiater::onLit);
    listen(everywhere, TotemDataEvent::totemGradeUp, &NewStarAltarViewMadiater::onGrade);
    listen(everywhere, TotemDataEvent::severReturn, &NewStarAltarViewMadiater::onRefused);
    if (totemModel->allUpdateComplete) show();
    imageGuiderModel->startGuider(view->imageGuiderID());
}

const TotemVo* NewStarAltarViewMadiater::altar() const {
    const auto found = totemModel->totemObj().find(TotemModel::SHIELD);
    return found == totemModel->totemObj().end() || !found->second->info() ? nullptr : found->second.get();
}
const TotemInfo* NewStarAltarViewMadiater::next() const {
    return altar() ? totemModel->getNearTotemInfo(altar()->id) : nullptr;
}
int NewStarAltarViewMadiater::stones() const {
    return static_cast<int>(bagModel->getBagItemCountByItemId(TotemConfig::itemId));
}

void NewStarAltarViewMadiater::show() { draw(false); }

// At the end of a grade the next constellation is shown, with no point lit; a point that was just lit is seen first.
void NewStarAltarViewMadiater::draw(bool wasLit) {
    if (!altar() || view->isGrading()) return;
    const TotemInfo &now = *altar()->info(), *const next = this->next();
    const bool endsGrade = next && next->star_level != now.star_level;

    std::string condition;
    if (next && userModel->userVo()->userLv < next->need_user_level)
        condition = TOO_LITTLE + ("需要等级" + std::to_string(next->need_user_level)) + "级</font>";
    else if (next)
        condition = (stones() < next->star_stone ? TOO_LITTLE : ENOUGH) + stoneName() +
                    std::to_string(next->star_stone) + "</font>";
    view->update({.litIndex = endsGrade && !wasLit ? -1 : now.upgrade_value - 1,
                  .next = next,
                  .nextIndex = next && !endsGrade ? next->upgrade_value - 1 : 0,
                  .condition = condition,
                  .stones = stones()});
    if (const auto totals = totemModel->totemAttributeObj().find(TotemModel::SHIELD);
        totals != totemModel->totemAttributeObj().end())
        view->showTotals(*totals->second);
    if (endsGrade && wasLit) slide();
}

void NewStarAltarViewMadiater::slide() { view->gradeUp(bind(&NewStarAltarViewMadiater::show)); }

void NewStarAltarViewMadiater::onGrade() {
    slide();
    everywhere->raise(FeedEvent::FEED_SEND, FEED);
}

void NewStarAltarViewMadiater::onActivate() {
    if (next()) lightPoint(next()->upgrade_value);
    else if (altar()) tell("星星都点亮了。");
}

void NewStarAltarViewMadiater::lightPoint(int point) {
    const TotemInfo* const next = this->next();
    if (!next || point != next->upgrade_value || view->isGrading() || !isAffordable(*next)) return;
    totemModel->sendStarUpgrade(*altar(), next->star_stone);
}

void NewStarAltarViewMadiater::upgrade() {
    const TotemInfo* const next = this->next();
    if (!next || altar()->info()->is_level != 1 || view->isGrading()) return;

    if (next->relate_star_level != 0) {
        const TotemInfo* const other =
            StaticInfoManager::getInstance()->totemInfoDic[totemModel->reached(next->relate_star_number)];
        if (!other || std::pair(other->star_level, other->upgrade_value) <
                          std::pair(next->relate_star_level, next->relate_upgrade_value))
            return tell("需要" + altarName(next->relate_star_number) + "系星象达到" +
                        std::to_string(next->relate_star_level) + "阶" + std::to_string(next->relate_upgrade_value) +
                        "级");
    }
    if (isAffordable(*next)) totemModel->sendStarUpgrade(*altar(), next->star_stone, true);
}

bool NewStarAltarViewMadiater::isAffordable(const TotemInfo& next) {
    if (userModel->userVo()->userLv < next.need_user_level) tell("需要等级" + std::to_string(next.need_user_level));
    else if (stones() < next.star_stone) tell(stoneName() + "不足");
    else return true;
    return false;
}

void NewStarAltarViewMadiater::onRefused(const Value& reply) {
    if (refusedFor(reply, Refusal::OTHER_ALTAR_FIRST))
        tell("升阶失败，需要" + altarName(reply["star_number"].asInt()) + "系星象达到" + reply["star_level"].asText() +
             "阶" + reply["upgrade_value"].asText() + "级");
}

void NewStarAltarViewMadiater::onClose() {
    everywhere->raise(TotemDataEvent::checkTotemCanClick);
    guiderModel->checkGuiderPoint();
}

void NewStarAltarStartCommand::run() {
    FeatureWindows::getInstance()->add<NewStarAltarView>();
    context->mediate<NewStarAltarViewMadiater>();
    context->command<TotemCheckCanClick>(everywhere, TotemDataEvent::checkTotemCanClick);
}

}   // namespace zenka
