#include "game/spending/jsandas.h"

#include "game/common/feedevent.h"
#include "game/common/initevent.h"
#include "game/common/usermevent.h"
#include "game/common/zenkaconfig.h"
#include "game/player/usermodel.h"
#include "game/remote/actionvo.h"
#include "game/spending/itemconusmermodel.h"
#include "game/tables/shops.h"
#include "game/tables/staticinfomanager.h"
#include "runtime/device/hostpage.h"
#include "runtime/device/program.h"
#include "runtime/files/json.h"

#include <algorithm>

namespace zenka {

namespace {

constexpr double LOGIN_CHECK_SECONDS = 5401;

void callPage(const std::string& function, const Value::List& arguments = {}) {
    if (HostPage* const page = hostPage()) page->call(function, arguments);
}

Value argument(const Value& arguments, std::size_t place) {
    return place < arguments.list().size() ? arguments.list()[place] : Value();
}

void fill(std::string& text, const std::string& placeholder, const std::string& value) {
    for (auto at = text.find(placeholder); at != std::string::npos; at = text.find(placeholder, at + value.size()))
        text.replace(at, placeholder.size(), value);
}

// Month and day without anything between them, as the stores have always had it.
std::string today() {
    const Times& times = *program()->loop->times;
    const std::tm date = times.date(times.server());
    return std::to_string(date.tm_mon) + std::to_string(date.tm_mday);
}

void payWith(const Value& params, int cost) {
    params.set("newMoneyType", "11");
    params.set("omoney", cost);
}

}   // namespace

JsAndAs::JsAndAs() {
    listen(everywhere, InitEvent::INIT_LOGIN_OK, &JsAndAs::setJsFun, {.once = true});
    listen(everywhere, InitEvent::INIT_UPDATASERVER_TIMER, &JsAndAs::initShareObj);
}

// ---- buying premium currency

void JsAndAs::AsToJsDeltaFun(double price) {
    if (StaticInfoManager::getInstance()->isPalvane()) callPage("buyOmoney", {ZenkaConfig::getInstance()->userId});
    else if (price == 0) norvikDeposit();
    else askForRecharge(price);
}

void JsAndAs::askForRecharge(double price) {
    everywhere->raise(UserMEvent::SHOW_ALERT, {.msg = "元宝不足\n该操作需要消耗" + numberText(price) + "元宝,是否充值",
                                               .okCallBack = bind(&JsAndAs::norvikDeposit)});
}

void JsAndAs::norvikDeposit() {
    const ZenkaConfig* const config = ZenkaConfig::getInstance();
    // A portal's page knows its players by what it has handed over. All others buy in the game.
    if (config->norvik_gid == 0) return everywhere->raise(UserMEvent::RECHARGE_INIT_START);

    std::string address = config->norvikPayURL;
    fill(address, "%qid%", config->qid);
    fill(address, "%gid%", std::to_string(config->norvik_gid));
    fill(address, "%serverId%", config->norvik_serverId);
    openAddress(address);
}

void JsAndAs::DeltaFuccessFun(double total, int vip, double bought) {
    const UserVo* const user = userModel->userVo();
    if (user->userZMenoy == total) return;

    userModel->updateZMenoy(toInt(total), UserModel::SET);
    if (vip >= 0 && vip != user->vip) {
        everywhere->raise(UserMEvent::Game_UPDATE_USER_VIP, vip);
        userModel->updateVip(vip);
    }
    if (bought != 0) userModel->updateBuyOZmoney(user->buyOZmoney + bought);
}

// ---- paying for an action

void JsAndAs::CousumerItemFun(int zone, int consumeType, int cost, const Value& params,
                              const Callback<const Value&>& complete) {
    const StaticInfoManager* const store = StaticInfoManager::getInstance();
    if (store->isNorvik()) return norvikYuanBaoPayDirect(params, cost, consumeType, complete);
    if (!store->isPalvane() || !hostPage()) return;

    const ZenkaConfig* const config = ZenkaConfig::getInstance();
    if (!params["loginSession"].has()) params.set("loginSession", config->loginSession);
    if (!params["userId"].has()) params.set("userId", config->userId);
    callPage("businessPay", {zone, consumeType, cost, writeJson(params)});
    testLoading();
}

void JsAndAs::norvikYuanBaoPayDirect(const Value& params, int cost, int consumeType,
                                     const Callback<const Value&>& complete) {
    if (userModel->userVo()->userZMenoy < cost) return askForRecharge(cost);

    payWith(params, cost);
    remote->load("921210" + std::to_string(consumeType), params, complete);
}

void JsAndAs::norvikYuanBaoPay(const Value& params, int cost, const Callback<const Value&>& send) {
    payWith(params, cost);
    send(params);
}

void JsAndAs::setCousumerItemFun(int consumeType, const Value& reply) {
    itemConusmerModel->CounsmerItemBackFun(consumeType, reply);
    closeLoading();
}

void JsAndAs::testLoading() { everywhere->raise(UserMEvent::RemoteServiceLoadViewSHOWEVENT); }
void JsAndAs::closeLoading() { everywhere->raise(NetMEvent::SYS_NET_REMOTE_OVER, BUSINESS_PAY); }

// ---- the hosting page

void JsAndAs::setJsFun() {
    if (HostPage* const page = hostPage()) {
        page->offer("bugBackFun", bind(&JsAndAs::bugBackFun));
        page->offer("DeltaFuccessFun", bind(&JsAndAs::pageRecharged));
        page->offer("setCousumerItemFun", bind(&JsAndAs::pagePaid));
        page->offer("DeltaErrorFun", bind(&JsAndAs::DeltaErrorFun));
        page->offer("sendFeedBack", bind(&JsAndAs::pageShared));
        page->offer("inviteFriendBack", bind(&JsAndAs::pageInvited));
    }
    initShareObj();
    program()->loop->timers->every(LOGIN_CHECK_SECONDS, bind(&JsAndAs::chenkLogin));
}

void JsAndAs::pageRecharged(const Value& arguments) {
    DeltaFuccessFun(argument(arguments, 0).asNumber(), argument(arguments, 1).asInt(),
                    argument(arguments, 2).asNumber());
}
void JsAndAs::pagePaid(const Value& arguments) {
    setCousumerItemFun(argument(arguments, 0).asInt(), argument(arguments, 1));
}
void JsAndAs::pageShared(const Value& arguments) { sendFeedBack(argument(arguments, 0).asText()); }
void JsAndAs::pageInvited(const Value& arguments) { inviteFriendBack(argument(arguments, 0).asInt()); }

void JsAndAs::chenkLogin() { callPage("checkLogin"); }
void JsAndAs::bugBackFun() { everywhere->raise(UserMEvent::BugBackUIViewSHOWEVENT); }
void JsAndAs::openBugBack(const std::string& text) { callPage("checkBugFun", {text}); }
void JsAndAs::reloadWindow() { callPage("reloadWindow"); }

void JsAndAs::kaitongFun() { openAddress(StaticInfoManager::getInstance()->glintCofing->openglintUrl); }
void JsAndAs::xufeiFun() { openAddress(StaticInfoManager::getInstance()->glintCofing->xufeiglintUrl); }
void JsAndAs::yalerkaitongFun() { openAddress(StaticInfoManager::getInstance()->glintCofing->openYaerglintUrl); }

void JsAndAs::inviteFriend(const Callback<int>& callback) {
    if (!hostPage()) return;
    invited_ = callback;
    callPage("showPopupInvite");
}
void JsAndAs::inviteFriendBack(int count) {
    if (count > 0) std::exchange(invited_, {})(count);
}

// ---- feeds

void JsAndAs::initShareObj() {
    feeds_.emplace(program()->dataFolder, "zenka" + ZenkaConfig::getInstance()->userId);
    if ((*feeds_)["feedData"].kind() == Value::LIST && (*feeds_)["version"] == today()) return;

    feeds_->set("version", today());
    feeds_->set("feedData", Value::List());
    (void)feeds_->save();   // at worst, a feed is offered again
}

bool JsAndAs::sharedToday(const std::string& feedId) const {
    if (!feeds_) return false;
    const Value shared = (*feeds_)["feedData"];
    return std::ranges::count(shared.list(), Value(feedId)) > 0;
}

void JsAndAs::sendFeed(const std::string& feedId) {
    const FeedVo* const feed = StaticInfoManager::getInstance()->feedInfoDic[feedId];
    if (!feed || (feed->multiple != 1 && sharedToday(feedId))) return;

    const ZenkaConfig* const config = ZenkaConfig::getInstance();
    callPage("showPopupShare", {config->userId, feed->feed_id, feed->title, imageUrl(feed->img), feed->msg});
}

void JsAndAs::sendFeedBack(const std::string& feedId) {
    const FeedVo* const feed = StaticInfoManager::getInstance()->feedInfoDic[feedId];
    if (!feed) return;

    userModel->updateMenoy(feed->money);
    everywhere->raise(FeedEvent::FEED_SEND_OK, feed->money);
    if (!feeds_ || sharedToday(feedId)) return;
    (*feeds_)["feedData"].add(feedId);
    (void)feeds_->save();
}

}   // namespace zenka
