#include "game/shell/zenkamainmediator.h"

#include "game/common/guiderevent.h"
#include "game/common/initevent.h"
#include "game/common/stagemessageevent.h"
#include "game/player/checkmodel.h"
#include "game/player/guidermodel.h"
#include "game/resources/htmltext.h"
#include "game/resources/languagemanager.h"
#include "game/resources/soundmanager.h"
#include "game/tables/initparse.h"
#include "game/tables/staticinfomanager.h"
#include "game/town/sceneview.h"
#include "game/ui/alertmodule.h"
#include "game/ui/featurewindows.h"
#include "game/ui/pointoutfloatflash.h"
#include "game/ui/remoteserviceloadview.h"
#include "game/ui/screendriver.h"
#include "runtime/display/texture.h"

namespace zenka {

class RechargeView;

namespace {

void alert(const std::string& text) {
    AlertModule::getInstance()->showAlert(text, {.labels = {_lang("button_label_ok")}});
}

}   // namespace

ZenkaMainMediator::ZenkaMainMediator() {
    listen(everywhere, InitEvent::INIT_LOGIN_OK, &ZenkaMainMediator::onLoginOk);
    listen(everywhere, GuiderEvent::SELECTHEROSUCCED, &ZenkaMainMediator::showMainScreen);
    listen(everywhere, InitEvent::INIT_USER_LOGIN_LOST, &ZenkaMainMediator::onLoginRefused);
    listen(everywhere, InitParse::FAILED, &ZenkaMainMediator::onTablesBroken);
    listen(everywhere, NetMEvent::SYS_NET_REMOTE_ASKED, &ZenkaMainMediator::onCall);
    listen(everywhere, NetMEvent::SYS_NET_REMOTE_LOST, &ZenkaMainMediator::onSessionLost);
    listen(everywhere, UserMEvent::RemoteServiceLoadViewSHOWEVENT, &ZenkaMainMediator::onPagePays);

    listen(everywhere, UserMEvent::ERROR_SERVER, &ZenkaMainMediator::onError);
    listen(everywhere, UserMEvent::GET_ITEM, &ZenkaMainMediator::onItems);
    listen(everywhere, StageMessageEvent::SEND_MESSAGE, &ZenkaMainMediator::onMessage);
    listen(everywhere, UserMEvent::SHOW_ALERT, &ZenkaMainMediator::onAlert);
    listen(everywhere, UserMEvent::RECHARGE_INIT_START, &ZenkaMainMediator::onRecharge);
    listen(everywhere, UserMEvent::BugBackUIViewSHOWEVENT, &ZenkaMainMediator::onReport);
    hostBattles();
}

// A new player sees the town only when he has made his character.
void ZenkaMainMediator::onLoginOk() {
    constexpr int LAST_ROW_WITHOUT_TOWN = 2;   // of the guide
    guiderModel->startGuider(checkModel);
    if (GuiderModel::flag() > LAST_ROW_WITHOUT_TOWN) showMainScreen();
}

void ZenkaMainMediator::showMainScreen() {
    const auto& shown = view->LAYER_MAIN->children();
    if (std::ranges::none_of(shown, [](const auto& one) { return dynamic_cast<SceneView*>(one.get()); }))
        view->LAYER_MAIN->addChild(make<SceneView>());
}

void ZenkaMainMediator::onLoginRefused() { alert(_lang("login_lost_ts")); }

void ZenkaMainMediator::onTablesBroken(const std::string& where) { alert(_lang("tables_broken", {{"where", where}})); }

void ZenkaMainMediator::onCall(ActionVo& action) {
    if (action.options.ifModal) RemoteServiceLoadView::await(Ref(&action));
}

void ZenkaMainMediator::onPagePays() { RemoteServiceLoadView::await(BUSINESS_PAY); }

// The server takes no more calls from this session, so the queue stays as it is.
void ZenkaMainMediator::onSessionLost(const Value& reply) {
    if (refusedFor(reply, Refusal::SESSION_OVER)) alert(_lang("login_guoqi_ts"));
    if (refusedFor(reply, Refusal::BADLY_SIGNED)) alert(_lang("send_erorr_ts"));
}

void ZenkaMainMediator::onError(const Value& code) {
    const std::string id = "SYS_ERROR_" + code.asText(), text = _lang(id);
    tell(text.empty() ? id : text);
}

void ZenkaMainMediator::onItems(const std::vector<GotItem>& items) {
    constexpr unsigned GOT = 0xCC00, NAME = 0xFFFFFF, COUNT = 0xFFFF00;
    constexpr int SIZE = 22;
    for (const GotItem& item : items)
        tell(HtmlText::format("获得 ", GOT, SIZE) + HtmlText::format(item.name, NAME, SIZE) +
             HtmlText::format("+" + item.count.asText(), COUNT, SIZE));
    SoundManager::getInstance()->playSound("get_item");
}

void ZenkaMainMediator::onMessage(const std::string& text) { tell(text); }

// Asked for in any window; a small one would lie over the offers.
void ZenkaMainMediator::onRecharge() {
    for (const Ref<Display>& each : std::vector(view->children()))
        if (auto* const window = dynamic_cast<MyWindowEffect*>(each.get())) window->hideView();
    FeatureWindows::getInstance()->open<RechargeView>();
}

// What the player sees, for his report. The town reaches beyond the screen; that is cut off.
void ZenkaMainMediator::onReport() {
    Stage* const screen = ScreenDriver::getInstance()->stage();
    const auto width = static_cast<float>(screen->pixelWidth), height = static_cast<float>(screen->pixelHeight);
    const Rect all = screen->bounds(), seen = all.common({0, 0, width, height});
    Texture::Part part = screen->picture()->parts[0];
    const auto pixels = [sharp = static_cast<float>(part.width) / part.place.width](float length) {
        return static_cast<std::uint16_t>(length * sharp);
    };
    part = {part.page, seen, pixels(seen.x - all.x), pixels(seen.y - all.y), pixels(seen.width), pixels(seen.height)};
    StaticInfoManager::getInstance()->bugBackBitMapData = make<Texture>(width, height, std::vector{part});
}

void ZenkaMainMediator::onAlert(const AlertRequest& request) {
    AlertModule::getInstance()->showAlert(
        request.msg, {.labels = {"确定", "取消"}, .onOk = request.okCallBack, .onCancel = request.cancelCallBack});
}

}   // namespace zenka
