#include "game/chat/bubbletips.h"

#include "game/challenges/worldbossmodel.h"
#include "game/chat/chatmodel.h"
#include "game/chat/iguild.h"
#include "game/common/gameclock.h"
#include "game/common/guildevent.h"
#include "game/common/sys.h"
#include "game/common/usermevent.h"
#include "game/common/zenkastage.h"
#include "game/masters/mastermodel.h"
#include "game/player/usermodel.h"
#include "game/resources/htmltext.h"
#include "game/resources/languagemanager.h"
#include "game/ui/apps.h"
#include "game/ui/featurewindows.h"
#include "game/ui/pointoutfloatflash.h"
#include "runtime/display/motion.h"

namespace zenka {

class MailView;

using namespace layout;

namespace {

constexpr float FROM_RIGHT = BubbleTipsUI::WIDTH + 10, FROM_BOTTOM = 232;
constexpr double SLIDE = 1, FADE = 0.5;   // seconds
constexpr int TEXT_SIZE = 20;

std::vector<std::string> fieldsOf(const std::string& message) {
    std::vector<std::string> fields;
    std::size_t start = 0;
    for (std::size_t end; (end = message.find(',', start)) != std::string::npos; start = end + 1)
        fields.push_back(message.substr(start, end - start));
    fields.push_back(message.substr(start));
    fields.resize(std::max<std::size_t>(fields.size(), 8));
    return fields;
}

std::string coloured(const std::string& name, const std::string& sex) {
    return HtmlText::format(HtmlText::plain(name), ChatModel::getSexColor(Value(sex).asInt()), TEXT_SIZE);
}

}   // namespace

// clang-format off
const Layout BubbleTipsUI::LAYOUT{"base_ui2_gpu", {
    slice("fullscreenRedBackImage", {8, 8, WIDTH - 16, HEIGHT - 16}),
    slice("fullscreenBorderImage", {0, 0, WIDTH, HEIGHT}).untouchable(),
    label({28, 24, WIDTH - 56}, {.size = TEXT_SIZE}).as(&BubbleTipsUI::_Msg),
    control<CommomButton>({150, 78}, std::string("确定")).named("sure").as(&BubbleTipsUI::_SureBtn),
    control<CommomButton>({280, 78}, std::string("取消")).named("cancel").as(&BubbleTipsUI::_CancelBtn),
}};
// clang-format on

BubbleTipsUI::BubbleTipsUI() { LAYOUT.build(this); }

void BubbleTipsView::create() {
    ui = addChild(make<BubbleTipsUI>());
    moveTo(screenWidth() - FROM_RIGHT, screenHeight() - FROM_BOTTOM);
    ui->setY(FROM_BOTTOM);
    ui->setVisible(false);
    changeMouseEnable(false);
}

void BubbleTipsView::setBtnLabel(const std::string& sure, const std::string& cancel) {
    ui->_SureBtn->setLabel(sure);
    ui->_CancelBtn->setLabel(cancel);
}

void BubbleTipsView::slide(bool up, Callback<> then) {
    ui->setVisible(true);
    changeMouseEnable(up);
    gameClock()->tween(ui, SLIDE, {toY(up ? 0 : FROM_BOTTOM)}, {.takeOver = true, .then = then});
}

BubbleTipsViewMediator::BubbleTipsViewMediator() {
    listen(everywhere, ZenkaChatEvent::SYSTEM_TIPS_SHOW, &BubbleTipsViewMediator::onTip);
    listen(everywhere, UserMEvent::SHOW_ALERT_2, &BubbleTipsViewMediator::onDone);
    listen(everywhere, MasterEvent::ERROR_SERVER, &BubbleTipsViewMediator::onRefused);
}

void BubbleTipsViewMediator::onTip(const std::string& message) {
    const std::vector<std::string> fields = fieldsOf(message);
    const std::string &kind = fields[0], &first = fields[1], &second = fields[2], &third = fields[3];

    if (kind == "sealDemon") return onSealed(fields);
    if (kind == "kickUnion") return tell("您已被移出公会");   // a window of the guild has just closed
    if (kind == "jiebiao" && Value(second).asNumber() > 0) {
        const std::string award = _lang("help_friend_take_bible_award", {{"awardcoin", second}, {"awardfame", third}});
        return show({.text = _lang("help_friend_take_bible_success",
                                   {{"name", HtmlText::plain(first)}, {"award", award}, {"awardfame", third}}),
                     .action = bind(&BubbleTipsViewMediator::openMail)});
    }
    if (kind == "jiebiao")
        return show({.text = _lang("help_friend_take_bible_failed", {{"name", HtmlText::plain(first)}})});
    if (kind == "yaoqing")
        return show({.text = _lang("bible_invite_friend_chat_tips", {{"name", coloured(second, third)}})});
    if (kind == "takeDisciple") {
        const std::string name = coloured(second, third);
        show({.text = _lang("chat_shoutu_tips", {{"name", name}}),
              .action = bind(&BubbleTipsViewMediator::becomeDisciple, Value(first).asInt(), name),
              .sure = "接受",
              .cancel = "拒绝"});
    }
}

// A demon sealed with the guild brings fame, contribution, and experience for a building. Only once a day: then it was help.
void BubbleTipsViewMediator::onSealed(const std::vector<std::string>& fields) {
    const auto number = [&](std::size_t at) { return Value(fields[at]).asInt(); };
    guild->updateBuildData(number(6), number(3), number(4));
    everywhere->raise(GuildEvent::Guild_Fengmo_Success);
    const int fame = number(1), contribution = number(2);
    if (fame <= 0) return tell(_lang("guild_help_fengmo_success"));
    userModel->updateUserFame(fame);
    userModel->updateFactionContribution(contribution);
    tell(_lang("guild_fengmo_success", {{"reputation", fame}, {"contribution", contribution}}));
}

void BubbleTipsViewMediator::show(const Tip& tip) {
    if (!view->ui) {
        view->create();
        listen(view->ui->_SureBtn, CommomButton::MOUSE_CLICK, &BubbleTipsViewMediator::onSure);
        listen(view->ui->_CancelBtn, CommomButton::MOUSE_CLICK, &BubbleTipsViewMediator::onCancel);
    }
    tips_.push_back(tip);
    if (tips_.size() == 1) showNext();
}

void BubbleTipsViewMediator::showNext() {
    if (tips_.empty()) return view->ui->setVisible(false);
    const Tip& tip = tips_.front();
    view->setText(tip.text);
    view->setBtnLabel(tip.sure, tip.cancel);
    view->slide(true);
}

void BubbleTipsViewMediator::onSure() {
    const Callback<> action = tips_.empty() ? Callback<>() : tips_.front().action;
    onCancel();
    action();
}

void BubbleTipsViewMediator::onCancel() {
    if (!tips_.empty()) tips_.pop_front();
    view->slide(false, bind(&BubbleTipsViewMediator::showNext));
}

void BubbleTipsViewMediator::onDone(const std::string& markup) { tell(markup); }

void BubbleTipsViewMediator::onRefused(const std::string& code) { tell(_lang("SYS_ERROR_" + code)); }

void BubbleTipsViewMediator::openMail() { FeatureWindows::getInstance()->open<MailView>(); }

void BubbleTipsViewMediator::becomeDisciple(int masterId, const std::string& name) {
    masterModel->takeDiscipleConfirm(masterId, name);
}

void ShowTipsCommand::run() { SYS::apps->LAYER_OPRATE->addChild(make<BubbleTipsView>()); }

// ---- The world boss

// clang-format off
const Layout ChatWorldBossTipsUI::LAYOUT{"base_ui3_gpu", {
    image("floatBg", {0, 0, 220, 100}).alpha(0.7f),
    label({10, 10, 200}, {.size = 20, .colour = 0xFFFF00, .align = Align::CENTER}).as(&ChatWorldBossTipsUI::_Name),
    button("btnOk", {35, 38}).as(&ChatWorldBossTipsUI::_Link),
}};
// clang-format on

ChatWorldBossTipsUI::ChatWorldBossTipsUI() { LAYOUT.build(this); }

ChatWorldBossTipsView::ChatWorldBossTipsView() : ui(addChild(make<ChatWorldBossTipsUI>())) {
    setAlpha(0);
    changeMouseEnabled(false);
}

void ChatWorldBossTipsView::reposition(float x, float y) {
    if (visible()) moveTo(x - 230, y - 271);
}

ChatWorldBossTipsViewMediator::ChatWorldBossTipsViewMediator() {
    listen(everywhere, ZenkaChatEvent::WORLD_BOSS_IS_READY, &ChatWorldBossTipsViewMediator::onBoss);
    listen(everywhere, WorldBossBattleEvent::Enter_World_Boss_Data_Back, &ChatWorldBossTipsViewMediator::onEntered);
    listen(everywhere, WorldBossBattleEvent::Request_World_Boss_Data_Error, &ChatWorldBossTipsViewMediator::onRefused);
    listen(everywhere, WorldBossBattleEvent::Use_Doll_Success_Data_Back, &ChatWorldBossTipsViewMediator::onDoll);
    listen(view->ui->_Link, GpuReelButton::MOUSE_CLICK, &ChatWorldBossTipsViewMediator::enter);
}

void ChatWorldBossTipsViewMediator::fade(float alpha, Callback<> then) {
    view->changeMouseEnabled(alpha > 0);
    gameClock()->tween(view, FADE, {toAlpha(alpha)}, {.takeOver = true, .then = then});
}

void ChatWorldBossTipsViewMediator::onBoss(const Value& boss) {
    if (boss["bossEnd"] == 1) return fade(0, bind(&ChatWorldBossTipsViewMediator::hide));
    activityId_ = boss["activityId"].asInt();
    view->ui->_Name->setText(boss["bossName"].asText());
    view->setVisible(true);
    fade(1);
}

void ChatWorldBossTipsViewMediator::enter() { worldBossModel->enter_world_boss(activityId_); }

void ChatWorldBossTipsViewMediator::onEntered() { PopupManager::getInstance()->hideAllPanel(); }

void ChatWorldBossTipsViewMediator::onRefused(const Value& code) {
    if (view->alpha() > 0) tell(_lang("SYS_ERROR_" + code.asText()));
}

}   // namespace zenka
