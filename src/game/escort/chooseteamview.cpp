#include "game/escort/chooseteamview.h"

#include "game/common/heroqualityflag.h"
#include "game/escort/bigmove.h"
#include "game/resources/htmltext.h"
#include "game/resources/languagemanager.h"
#include "game/resources/paster.h"
#include "game/ui/pointoutfloatflash.h"
#include "game/ui/tooltip.h"

namespace zenka {

using namespace layout;

namespace {

constexpr float FIRST = 114, PITCH = 182, FLOOR = 318;   // where the dragons stand
constexpr unsigned AMOUNT = 0x66ff00;

std::string nameOf(int protection) { return _lang(TakeBibleConfig::grade(protection).name); }

std::string tipOf(const EscortGrade& grade) {
    const auto amount = [](const std::string& what, const std::string& number) {
        return HtmlText::white(what + " ") + HtmlText::format("+" + number, AMOUNT);
    };
    return HtmlText::format("【" + nameOf(grade.protection) + "】",
                            HeroQualityFlag::getColorByType(grade.protection + 1)) +
           "<br>" + HtmlText::white(_lang("bible_ready_award")) + "<br>" +
           amount(_lang("SYS_COMMON_MONEY"), Paster::parseBigNumber(grade.awardCoin)) + " " +
           amount(_lang("BAG_LAN_114"), std::to_string(grade.awardFame));
}

}   // namespace

// clang-format off
const Layout ChooseTeamUI::LAYOUT{"new_escort_gpu", {
    image("bg2", {18, 18}),
    slice("popContentShadow", {13, 352, 934, 117}).from("base_ui2_gpu").untouchable(),
    text("当前选择：", {300, 366, 110}, {.size = 20}),
    label({410, 366, 300}, {.size = 20}).as(&ChooseTeamUI::txtEscortName),
    text("护送时间：", {300, 398, 110}, {.size = 20}),
    label({410, 398, 300}, {.size = 20}).as(&ChooseTeamUI::txtEscortTime),
    text("护送奖励：", {300, 430, 110}, {.size = 20}),
    label({410, 430, 400}, {.size = 20}).as(&ChooseTeamUI::txtEscortReward),
    button("btnCall", {776, 368}).as(&ChooseTeamUI::btnCall),
    button("btnRefreshDragon", {270, 482}).as(&ChooseTeamUI::btnRefresh),
    button("btnStart", {480, 479}).as(&ChooseTeamUI::btnStart),
}};
// clang-format on

ChooseTeamUI::ChooseTeamUI() {
    LAYOUT.build(this);
    for (std::size_t i = 0; i < DRAGONS; ++i) {
        const auto& grade = TakeBibleConfig::grade(static_cast<int>(i));
        const auto clip = ZenkaTextureManager::getInstance()->getMCByPrefix1("new_escort_gpu", grade.clip);
        if (!clip) continue;
        dragons[i] = addChild(clip);
        clip->name = grade.clip;
        clip->moveTo(FIRST + PITCH * static_cast<float>(i) - grade.width / 2, FLOOR - grade.height);
    }
    ToolTip::getInstance()->setTip<GpuHtmlTootip>(btnRefresh,
                                                  {.tooltip = "刷新神龙成功会激活下一级 失败会回退一级", .width = 200});
}

void ChooseTeamView::renderEscortState(int status, int grade) {
    const bool ready = status != UNDER_WAY, canRise = ready && grade < TakeBibleConfig::Level_5;
    ui->btnCall->setVisible(canRise);
    ui->btnCall->setEnabled(canRise);
    ui->btnRefresh->setEnabled(canRise);
    ui->btnStart->setEnabled(ready);
}

void ChooseTeamMediator::onResourceLoaded() {
    listen(view->ui->btnCall, GpuReelButton::MOUSE_CLICK, &ChooseTeamMediator::onCall);
    listen(view->ui->btnRefresh, GpuReelButton::MOUSE_CLICK, &ChooseTeamMediator::onRefresh);
    listen(view->ui->btnStart, GpuReelButton::MOUSE_CLICK, &ChooseTeamMediator::onStart);
    listen(everywhere, TakeBibleEvent::TAKE_BIBLE_INFO_CALL_BACK, &ChooseTeamMediator::render);
    listen(everywhere, TakeBibleEvent::REFRESH_ANGEL_DATA_BACK, &ChooseTeamMediator::onRefreshed);
    listen(everywhere, TakeBibleEvent::START_ESCORT, &ChooseTeamMediator::onLeave);
    listen(everywhere, TakeBibleEvent::START_FRIEND_TAKE_BIBLE_BACK, &ChooseTeamMediator::onLeave);
    listen(everywhere, TakeBibleEvent::OPEN_TAKE_BIBLE_ROAD, &ChooseTeamMediator::render);
    model->get_take_bible_info();
    model->get_take_bible_road_info();   // somebody may have called the dragon god, and all dragons bring more
}

void ChooseTeamMediator::onRefresh() {
    if (refresh_.isSecond()) return;   // the next one may be worse
    had_ = model->takeBibleInfo()->canProtection;
    model->refresh_angel(false, model->takeBibleInfo()->refreshPrice);
}

void ChooseTeamMediator::onRefreshed() {
    render();
    const int has = model->takeBibleInfo()->canProtection;
    if (has <= had_) tell(_lang("bible_refresh_failed", {{"name", nameOf(has)}}));
}

void ChooseTeamMediator::render() {
    const auto& info = model->takeBibleInfo();
    if (!info) return view->renderEscortState(ChooseTeamView::UNDER_WAY, 0);

    for (const EscortGrade& grade : info->players) {
        const auto place = static_cast<std::size_t>(grade.protection);
        FrameClip* const dragon = place < ChooseTeamUI::DRAGONS ? view->ui->dragons[place] : nullptr;
        if (!dragon) continue;
        const bool isChosen = grade.protection == info->canProtection;
        dragon->setFrame(isChosen ? 0 : 1);   // the others sleep
        ToolTip::getInstance()->setTip<GpuHtmlTootip>(dragon, {.tooltip = tipOf(grade), .width = 115});
        if (!isChosen) continue;
        view->ui->txtEscortName->setText("【" + nameOf(grade.protection) + "】");
        view->ui->txtEscortTime->setText(std::to_string(grade.takeTime) + "分");
        view->ui->txtEscortReward->setText("金币+" + Paster::parseBigNumber(grade.awardCoin) + "  声望+" +
                                           std::to_string(grade.awardFame));
    }
    view->renderEscortState(ChooseTeamView::READY, info->canProtection);
}

// ---- Friends who guard

namespace {
constexpr float ROW_WIDTH = 262, ROW_HEIGHT = 46, LIST_HEIGHT = 230;
}

// clang-format off
const Layout GuardRow::LAYOUT{"base_ui2_gpu", {
    quad(0, {0, 0, ROW_WIDTH, ROW_HEIGHT - 4}).as(&GuardRow::ground_),
    label({12, 10, 150}, {.size = 18}).as(&GuardRow::name_),
    label({150, 12, 104}, {.size = 15, .align = Align::RIGHT}).as(&GuardRow::times_),
}};

const Layout SelectFriendView::LAYOUT{"base_ui2_gpu", {
    slice("fullscreenRedBackImage", {5, 5, 320, 350}),
    slice("fullscreenBorderImage", {0, 0, 330, 360}),
    control<ZenkaScroller>({34, 36}, ROW_WIDTH, LIST_HEIGHT).as(&SelectFriendView::_Container),
    button("btnOk", {90, 280}).as(&SelectFriendView::_SubmitBtn),
}};
// clang-format on

GuardRow::GuardRow(BibleFriendVO* guard) : guard(guard) {
    LAYOUT.build(this);
    setChosen(false);
    name_->setMarkup(guard->label());
    times_->setText(guard->timesDes());
}

SelectFriendView::SelectFriendView() { build(LAYOUT); }

void SelectFriendView::setFriendsData(const std::vector<Ref<BibleFriendVO>>& friends) {
    selectedFriendData = nullptr;
    rows_.clear();
    const auto list = make<List>(ROW_HEIGHT);
    for (const auto& guard : friends) {
        const auto row = make<GuardRow>(guard.get());
        listen(row.get(), Touch::EVENT, &SelectFriendView::onRow);
        rows_.push_back(row.get());
        list->add(row);
    }
    _Container->setSrc(list);
}

void SelectFriendView::onRow(const Touch& touch, const Event& event) {
    if (!dynamic_cast<GuardRow&>(event.source).tap.follow(touch)) return;
    for (GuardRow* const row : rows_) {
        row->setChosen(row == &event.source);
        if (row == &event.source) selectedFriendData = row->guard;
    }
}

SelectFriendViewMediator::SelectFriendViewMediator() {
    listen(view->_SubmitBtn, GpuReelButton::MOUSE_CLICK, &SelectFriendViewMediator::onSubmit);
    listen(everywhere, TakeBibleEvent::ALL_FRIENDS_INFO_CALL_BACK, &SelectFriendViewMediator::onFriends);
    listen(everywhere, TakeBibleEvent::START_FRIEND_TAKE_BIBLE_BACK, &SelectFriendViewMediator::onAnswer);
    model->get_all_friends_info();
}

void SelectFriendViewMediator::onSubmit() {
    PointOutFloatFlash* const notices = PointOutFloatFlash::getInstance();
    const auto& guard = view->selectedFriendData;
    if (!guard) return notices->move(_lang("bible_ready_invite_friend"));
    if (guard->remainProtectTimes <= 0) return notices->move(_lang("bible_ready_no_protect_times"));
    model->start_friend_take_bible(*guard);
}

// A refusal with a new list is told here; the model tells all others.
void SelectFriendViewMediator::onAnswer(const Value& reply) {
    view->selectedFriendData = nullptr;
    const Value* const code = refusal(reply);
    if (!code) return view->hideView();
    if (reply["friendData"].has()) tell(_lang("SYS_ERROR_" + code->asText()));
}

}   // namespace zenka
