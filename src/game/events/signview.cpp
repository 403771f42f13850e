#include "game/events/signview.h"

#include "game/common/initevent.h"
#include "game/common/sys.h"
#include "game/common/zenkastage.h"
#include "game/player/backpackmodel.h"
#include "game/player/usermodel.h"
#include "game/resources/languagemanager.h"
#include "game/resources/paster.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/alertmodule.h"
#include "game/ui/featurewindows.h"
#include "game/ui/gifticons.h"
#include "game/ui/pointoutfloatflash.h"
#include "runtime/device/program.h"

#include <algorithm>
#include <sstream>

namespace zenka {

namespace {

constexpr const char* SIGN_ATLAS = "new_sign_gpu";
constexpr float ACROSS = 74, DOWN = 64;
constexpr unsigned SATURDAY = 6, WEEK = 7;
constexpr int DAYS_FOR_A_BOX = 10;

std::vector<std::string> listed(const std::string& text) {
    std::vector<std::string> parts;
    std::istringstream stream(text);
    for (std::string part; std::getline(stream, part, ',');) parts.push_back(part);
    return parts;
}

// A box lists things by their ids, and money by its name.
struct Amount {
    std::string_view id;
    const char* name;
    int kind;   // of a GiftVo
};
constexpr Amount AMOUNTS[] = {
    {"money", "金币", 1}, {"oMoney", "元宝", 11}, {"coupons", "银锭", 2}, {"prestige", "声望", 5}};

Gifts giftsOf(const SignBox& box) {
    const auto ids = listed(box.ids), counts = listed(box.idCount);
    Gifts gifts;
    for (std::size_t i = 0; i < std::min(ids.size(), counts.size()); ++i) {
        const auto* const amount = std::ranges::find(AMOUNTS, ids[i], &Amount::id);
        const int kind = amount == std::end(AMOUNTS) ? int{GiftVo::ITEM} : amount->kind;
        gifts.push_back(makeGift(kind, ids[i], Value(counts[i]).asNumber()));
    }
    return gifts;
}

std::string contentsOf(const SignBox& box) {
    std::string text;
    for (const auto& gift : giftsOf(box)) {
        const auto* const amount = std::ranges::find(AMOUNTS, gift->itemId, &Amount::id);
        text +=
            "\n" +
            (amount == std::end(AMOUNTS) ? StaticInfoManager::getInstance()->itemName(gift->itemId) : amount->name) +
            "+" + Paster::parseBigNumber(gift->itemCount);
    }
    return text;
}

// What a box holds, in pictures and in words, and when it opens.
class BoxContents : public AlertPanel {
public:
    BoxContents(const std::string& text, const Gifts& gifts, int missingDays) : AlertPanel(text, {.labels = {"确定"}}) {
        constexpr float SCALE = 0.8f, TOP = 34, FOOT = 198;
        const float width = contentContainer->width();
        Label* const when = contentContainer->addChild(
            make<Label>("", TextStyle{.size = 18, .colour = 0xffe6a8, .align = Align::CENTER, .outline = 1}));
        when->setLineWidth(width);
        when->setText("再签到" + std::to_string(missingDays) + "次就能打开");
        when->moveTo(0, FOOT);
        GiftIcons* const icons = contentContainer->addChild(make<GiftIcons>());
        icons->show(gifts);
        icons->setScale(SCALE);
        icons->moveTo((width - icons->width()) / 2, TOP);
    }
};

std::chrono::year_month_day dayOf(double date) {
    const std::tm parts = program()->loop->times->date(date / 1000);
    return {std::chrono::year(parts.tm_year + 1900), std::chrono::month(static_cast<unsigned>(parts.tm_mon) + 1),
            std::chrono::day(static_cast<unsigned>(parts.tm_mday))};
}

}   // namespace

using namespace layout;

// ---- The month

// clang-format off
const Layout CalendarItem::LAYOUT{SIGN_ATLAS, {
    still("calendarItemBg", {}).as(&CalendarItem::bg),
    image("star", {}).as(&CalendarItem::star),
    label({6, 4, 40}, {.size = 18, .outline = 1}).as(&CalendarItem::txt),
}};
// clang-format on

CalendarItem::CalendarItem(int day, bool isAhead, bool isSigned) {
    LAYOUT.build(this);
    bg->setFrame(isAhead ? 1 : 0);
    star->setVisible(isSigned);
    txt->setText(std::to_string(day));
}

// clang-format off
const Layout Calendar::LAYOUT{SIGN_ATLAS, {
    label({0, 0, 518}, {.size = 22, .colour = 0xffe6a8, .align = Align::CENTER, .outline = 1}).as(&Calendar::title_),
    image("calendarTitleBar", {0, 32}),
    group({0, 72}, {}).as(&Calendar::grid_),
}};
// clang-format on

Calendar::Calendar(double today) : today_(dayOf(today)) {
    LAYOUT.build(this);
    setTouchable(false);
}

void Calendar::drawToday(const std::vector<int>& signedDays) {
    drawDateGrid(static_cast<int>(static_cast<unsigned>(today_.month())) - 1, static_cast<int>(today_.year()),
                 signedDays);
}

void Calendar::drawDateGrid(int month, int year, const std::vector<int>& signedDays) {
    using namespace std::chrono;
    const year_month shown = std::chrono::year(year) / (month + 1);
    mCount = month, yCount = year;
    mDays = static_cast<int>(static_cast<unsigned>((shown / last).day()));
    const auto names = listed(_lang("daily_gift_static2"));
    const auto place = static_cast<std::size_t>(month);
    title_->setText((place < names.size() ? names[place] : std::to_string(month + 1)) + "  " + std::to_string(year));

    missed_.clear();
    grid_->removeChildren();
    unsigned cell = (weekday(sys_days(shown / 1)).c_encoding() + WEEK - firstDayOfWeek) % WEEK;
    for (int d = 1; d <= mDays; ++d, ++cell) {
        const year_month_day day = shown / d;
        const auto index = static_cast<std::size_t>(d) - 1;
        const bool isSigned = index < signedDays.size() && signedDays[index] == 1;
        grid_->addChild(make<CalendarItem>(d, day > today_, isSigned))
            ->moveTo(ACROSS * static_cast<float>(cell % WEEK), DOWN * static_cast<float>(cell / WEEK));
        if (day == today_) toSign_ = isSigned ? -1 : d;
        else if (day < today_ && !isSigned) missed_.push_back(d);
    }
}

// ---- The board

namespace {
const TextStyle COUNT{.size = 20, .align = Align::CENTER, .outline = 1};
constexpr const char* TIP = "1.每日签到即可获得签到奖励，当累计签到达到一定次数时还可以领取累计签到奖励。<br><br>"
                            "2.每次补签将消耗少量元宝在未签到的日期进行补签。每天有一次免费补签机会<br><br>"
                            "3.补签从当月最早未签到的日期开始。";
}   // namespace

// clang-format off
const Layout SignUI::LAYOUT{SIGN_ATLAS, {
    group({30, 38}, {}).as(&SignUI::calendar),
    image("imgTitle", {566, 34}),
    image("rewardBg", {562, 88}),
    button("box1", {578, 98}).as(&SignUI::box1),
    button("box2", {694, 98}).as(&SignUI::box2),
    button("box3", {810, 98}).as(&SignUI::box3),
    label({570, 214, 120}, COUNT).as(&SignUI::txtCount1),
    label({686, 214, 120}, COUNT).as(&SignUI::txtCount2),
    label({802, 214, 120}, COUNT).as(&SignUI::txtCount3),
    text("签到说明", {566, 272, 360}, {.size = 20, .colour = 0xffe6a8, .outline = 1}),
    label({566, 302, 360}, {.size = 17}).as(&SignUI::tip_),
    button("btnSign", {566, 482}).as(&SignUI::btnSign),
    button("btnAddSign", {756, 482}).as(&SignUI::btnAddSign),
}};
// clang-format on

SignUI::SignUI() {
    LAYOUT.build(this);
    boxes = {box1, box2, box3};
    tip_->setMarkup(TIP);
    for (int days = DAYS_FOR_A_BOX; Label* const count : {txtCount1, txtCount2, txtCount3}) {
        count->setMarkup("累计<font color='#ffd76a'>" + std::to_string(days) + "</font>次");
        days += DAYS_FOR_A_BOX;
    }
}

// A box is lit as long as its day lies ahead.
void SignUI::showBoxes(const SignInfo& info, int daysOfMonth) {
    const int count = static_cast<int>(std::ranges::count(info.signDates, 1));
    for (std::size_t i = 0; i < boxes.size(); ++i) {
        missingDays[i] = std::min(DAYS_FOR_A_BOX * static_cast<int>(i + 1), daysOfMonth) - count;
        boxes[i]->setEnabled(missingDays[i] > 0);
        boxes[i]->data = i < info.rewardList.size() ? contentsOf(info.rewardList[i]) : "";
    }
}

void SignView::$createChildren() { build({SIGN_ATLAS, {control<SignUI>({}).as(&SignView::ui)}}); }

// ---- Between the window and the record

void SignMediator::onResourceLoaded() {
    SignUI* const ui = view->ui;
    listen(ui->btnSign, GpuReelButton::MOUSE_CLICK, &SignMediator::onSign);
    listen(ui->btnAddSign, GpuReelButton::MOUSE_CLICK, &SignMediator::onAddSign);
    for (GpuReelButton* const box : ui->boxes) listen(box, GpuReelButton::MOUSE_CLICK, &SignMediator::onBox);
    listen(everywhere, SignEvent::GET_SIGN_INFO_COMPLETE, &SignMediator::show);
    listen(everywhere, InitEvent::INIT_UPDATASERVER_TIMER, &SignMediator::openCalendar);
    openCalendar();
}

void SignMediator::openCalendar() {
    SignUI* const ui = view->ui;
    ui->calendar->removeChildren();
    calendar_ = ui->calendar->addChild(make<Calendar>(userModel->userVo()->userLoginTime));
    calendar_->firstDayOfWeek = SATURDAY;
    ui->btnSign->setEnabled(true), ui->btnAddSign->setEnabled(true);
    model->getSignInfo();
}

void SignMediator::show() {
    if (!model->signInfo()) return;
    const SignInfo& info = *model->signInfo();
    calendar_->drawToday(info.signDates);
    view->ui->showBoxes(info, calendar_->mDays);
    if (calendar_->canSign() == -1) view->ui->btnSign->setEnabled(false);
    if (calendar_->canAddSign() == -1) view->ui->btnAddSign->setEnabled(false);
}

void SignMediator::onSign() {
    if (calendar_->canSign() != -1) model->sign(calendar_->canSign(), bindToTheEnd(&SignMediator::onReward));
}

void SignMediator::onAddSign() {
    if (calendar_->canAddSign() != -1)
        model->addSign(calendar_->canAddSign(), calendar_->mCount + 1, bindToTheEnd(&SignMediator::onReward));
}

void SignMediator::onBox(const Event& event) {
    const std::string text = dynamic_cast<GpuReelButton&>(event.source).data.asText();
    if (text.empty()) return;
    const auto place =
        static_cast<std::size_t>(std::ranges::find(view->ui->boxes, &event.source) - view->ui->boxes.begin());
    const SignBox& box = model->signInfo()->rewardList.at(place);
    SYS::STAGE->addChild(make<BoxContents>(text, giftsOf(box), view->ui->missingDays.at(place)))->showFromRight();
}

void SignMediator::onReward(const Value& reply) {
    std::string text = "签到奖励：";
    if (reply["onceReward"].has()) text += take(reply["onceReward"]);
    if (reply["moreReward"].has()) text += "\n宝箱奖励：" + take(reply["moreReward"]);
    tell(text);
}

std::string SignMediator::take(const Value& reward) {
    std::string text;
    const auto line = [&](const std::string& name, int count) { text += "\n" + name + "+" + std::to_string(count); };
    bagModel->autoInsert(reward["items"]);
    for (const Value& item : reward["items"].list())
        line(StaticInfoManager::getInstance()->itemName(item["itemId"].asText()), item["itemCount"].asInt());
    if (const int gold = reward["gold"].asInt()) {
        userModel->updateMenoy(gold);
        line("金币", gold);
    }
    if (const int ingots = reward["oMoney"].asInt(); ingots > 0) {
        userModel->updateZMenoy(ingots);
        line("元宝", ingots);
    }
    if (const int fame = reward["reputation"].asInt(); fame > 0) {
        userModel->updateUserFame(fame);
        line("声望", fame);
    }
    if (const int coupons = reward["coupons"].asInt()) {
        userModel->updateScore(coupons);
        line("银锭", coupons);
    }
    return text;
}

void SignStartCommand::run() {
    FeatureWindows::getInstance()->add<SignView>();
    context->mediate<SignMediator>();
}

}   // namespace zenka
