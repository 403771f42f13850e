#include "game/events/openserverview.h"

#include "game/campaign/huntingpointmodel.h"
#include "game/events/openserverevent.h"
#include "game/resources/htmltext.h"
#include "game/resources/timeformat.h"
#include "game/tables/places.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/featurewindows.h"

namespace zenka {

class WorldMapViewNew;

namespace {

constexpr const char* OPEN_SERVER_ATLAS = "new_openServer_gpu";
constexpr std::size_t PLACES_SHOWN = 3;
constexpr float FIRST_ROW = 86, ROW_PITCH = 124;

std::string timeLine(int activity) {
    const OpenServerInfo* const row = StaticInfoManager::getInstance()->getOpenServerInfoByActiveId(activity);
    if (!row) return "";
    const auto date = [](const std::string& text) { return TimeFormat::stringToDate(text, "y/m/d h:mi:s", "/ :"); };
    return "活动时间：" + TimeFormat::dateFormat(date(row->start_time), "YYYY年MM月DD日 hh:mm:ss") + "  -  " +
           TimeFormat::dateFormat(date(row->end_time), "YYYY年MM月DD日");
}

// What the place at this number got from the server; nothing if nobody holds it.
const Value& entryAt(const Value& list, std::size_t place) {
    static const Value nobody;
    return place < list.list().size() ? list.list()[place] : nobody;
}

using namespace layout;

constexpr TextStyle HEAD{.size = 22, .colour = 0xffe6a8, .align = Align::CENTER, .outline = 1},
    FIELD{.size = 20, .align = Align::CENTER, .outline = 1};

// A table's frame: its time, and its heads over the columns.
struct Column {
    const char* head;
    float x, width;
};
void addFrame(Display* view, int activity, std::initializer_list<Column> columns) {
    const Layout frame{
        OPEN_SERVER_ATLAS,
        {text(timeLine(activity), {0, 8, 752}, {.size = 18, .align = Align::CENTER}), image("rankBar", {4, 38})}};
    frame.build(view);
    for (const Column& column : columns) {
        const Layout head{{text(column.head, {column.x, 48, column.width}, HEAD)}};
        head.build(view);
    }
}

float rowAt(std::size_t place) { return FIRST_ROW + ROW_PITCH * static_cast<float>(place); }

void addGifts(Display* view, const OpenServerRewards& rewards, std::size_t place, float x) {
    if (place >= rewards.size()) return;
    GiftIcons* const gifts = view->addChild(make<GiftIcons>());
    gifts->show(rewards[place]->gifts());
    gifts->moveTo(x, rowAt(place) + 18);
}

}   // namespace

// On the road

// clang-format off
const Layout RankFBView::LAYOUT{OPEN_SERVER_ATLAS, {
    button("btnGoto", {594, 462}).as(&RankFBView::btnGoto),
}};
// clang-format on

RankFBView::RankFBView(const RushRankVo& data, const HuntingPointModel& stages) {
    constexpr const char* NAMES[] = {"第一名", "第二名", "第三名"};
    addFrame(this, OpenServerModel::HUNT_RANK, {{"排名", 20, 320}, {"奖励", 420, 280}});
    for (std::size_t place = 0; place < PLACES_SHOWN; ++place) {
        const float y = rowAt(place);
        const Value& who = entryAt(data.huntList, place);
        std::string name = NAMES[place];
        if (who.has()) {
            const HuntingPointVo* const stage = stages.getHuntingPointVoById(who["huntId"].asInt());
            name += " " + HtmlText::format(HtmlText::plain(who["userName"].asText()) + "（" +
                                               (stage ? HtmlText::plain(stage->levelMapName()) : "") + "）",
                                           HtmlText::White, 20);
        }
        const Layout row{
            OPEN_SERVER_ATLAS,
            {image("rankItemBg", {4, y}), image("imgRank" + std::to_string(place + 1), {16, y + 25}),
             label({96, y + (who.has() ? 48.f : 24.f), 310}, {.size = 20, .colour = 0xffe6a8, .outline = 1})
                 .named("name")}};
        const Ref<Display> group = addChild(make<Display>());
        row.build(group.get());
        static_cast<Label*>(group->child("name"))->setMarkup(name);
        if (!who.has()) {
            const Layout nobody{OPEN_SERVER_ATLAS, {image("tagNull", {96, y + 60})}};
            nobody.build(this);
        }
        addGifts(this, data.huntRewardList, place, 420);
    }
    LAYOUT.build(this);
}

// The first winners of elite stages

RankJYView::RankJYView(const RushRankVo& data) {
    addFrame(this, OpenServerModel::FIRST_KILLS, {{"关卡", 10, 190}, {"奖励", 210, 290}, {"首次击杀者", 530, 200}});
    for (std::size_t place = 0; place < PLACES_SHOWN; ++place) {
        const float y = rowAt(place);
        const TopFightVO* const stage =
            place < data.pvcRewardList.size()
                ? StaticInfoManager::getInstance()->getTopFightVoByPointId(data.pvcRewardList[place]->need_value)
                : nullptr;
        const Value& who = entryAt(data.pvcList, place);
        const Layout row{
            OPEN_SERVER_ATLAS,
            {image("rankItemBg", {4, y}).alpha(place % 2 == 0 ? 1.f : 0.f),
             text(stage ? stage->chapter_name + "-\n" + stage->point_name : "", {10, y + 38, 190}, FIELD),
             who.has() ? text(who["userName"].asText(), {530, y + 48, 200}, FIELD) : image("tagNull", {568, y + 42})}};
        row.build(this);
        addGifts(this, data.pvcRewardList, place, 210);
    }
}

// In level

RankLVView::RankLVView(const RushRankVo& data) {
    addFrame(this, OpenServerModel::LEVEL_RANK,
             {{"排名", 10, 80}, {"名字", 100, 190}, {"等级", 300, 90}, {"奖励", 420, 290}});
    for (std::size_t place = 0; place < PLACES_SHOWN; ++place) {
        const float y = rowAt(place);
        const Value& who = entryAt(data.LvList, place);
        const Layout row{
            OPEN_SERVER_ATLAS,
            {image("rankItemBg", {4, y}).alpha(place % 2 == 0 ? 1.f : 0.f),
             text(std::to_string(place + 1), {10, y + 46, 80}, HEAD),
             who.has() ? text(who["userName"].asText(), {100, y + 48, 190}, FIELD) : image("tagNull", {133, y + 42}),
             text(who.has() ? who["userLv"].asText() : "", {300, y + 48, 90}, FIELD)}};
        row.build(this);
        addGifts(this, data.lvRewardList, place, 420);
    }
}

// The window

// clang-format off
const Layout OpenServerView::LAYOUT{OPEN_SERVER_ATLAS, {
    button("btnRankFB", {24, 28}).as(&OpenServerView::btnRankFB),
    button("btnRankJY", {24, 126}).as(&OpenServerView::btnRankJY),
    button("btnRankLV", {24, 224}).as(&OpenServerView::btnRankLV),
    button("btnChargeGift", {24, 322}).as(&OpenServerView::btnChargeGift),
    button("btnFirstCharge", {24, 420}).as(&OpenServerView::btnChargeFirst),
    group({189, 22}, {}).as(&OpenServerView::holder_),
}};
// clang-format on

void OpenServerView::$createChildren() {
    build(LAYOUT);
    btnGroup->addItems({btnRankFB, btnRankJY, btnRankLV, btnChargeGift, btnChargeFirst});
    btnGroup->setSelectedItemByIndex(true, 0);
}

void OpenServerView::setData(const RushRankVo& data, const HuntingPointModel& stages) {
    const auto road = make<RankFBView>(data, stages);
    listen(road->btnGoto, GpuReelButton::MOUSE_CLICK, &OpenServerView::onGo);
    tabs_ = {road, make<RankJYView>(data), make<RankLVView>(data), make<ChargeGiftView>(), make<ChargeFirstView>()};
    btnGroup->onSwitch = bind(&OpenServerView::onSwitch);
    showUI(btnGroup->selectedItemIndex());
}

void OpenServerView::onSwitch(GpuReelButton* before, GpuReelButton* now) {
    if (before != now) showUI(btnGroup->getIndexOf(now));
}

void OpenServerView::showUI(int index) {
    holder_->removeChildren();
    holder_->addChild(tabs_.at(static_cast<std::size_t>(index)));
}

void OpenServerMediator::onResourceLoaded() {
    listen(everywhere, OpenServerEvent::INIT_DATA_SUCCESS, &OpenServerMediator::show,
           {.sameClass = true, .once = true});
    listen(view, OpenServerView::GO, &OpenServerMediator::onGo);
    model->initData();
}

void OpenServerMediator::show() { view->setData(*model->rushRankData(), *stages); }

void OpenServerMediator::onGo() {
    view->showOut();
    FeatureWindows::getInstance()->open<WorldMapViewNew>();
}

void OpenServerStartCommand::run() {
    FeatureWindows::getInstance()->add<OpenServerView>();
    context->mediate<OpenServerMediator>();
    context->mediate<ChargeGiftMediator>();
    context->mediate<ChargeGiftItemMediator>();
    context->mediate<ChargeFirstMediator>();
}

}   // namespace zenka
