#include "runtime/device/desktopchannel.h"

#include "runtime/base/number.h"
#include "runtime/device/program.h"
#include "runtime/device/settings.h"
#include "runtime/files/json.h"
#include "runtime/files/secrets.h"

#include <openssl/rand.h>
#include <stdexcept>

namespace zenka {

namespace {

constexpr const char *TICKET = "channelTicket", *ACCOUNTS = "channelAccounts";
constexpr std::size_t TICKET_SIZE = 32;

Secrets secrets() { return Secrets(program()->dataFolder + "secrets"); }

// All that were ever left, one after the other. The one that comes first was left longest ago.
std::string accounts() { return secrets().get(ACCOUNTS); }

bool moveToTheEnd(const std::string& ticket) {
    std::string all = accounts();
    if (const auto at = all.find(ticket); at != std::string::npos) all.erase(at, ticket.size());
    return secrets().set(ACCOUNTS, all + ticket);
}

std::string newTicket() {
    unsigned char bytes[16];
    if (RAND_bytes(bytes, sizeof bytes) != 1) throw std::runtime_error("the device has no random numbers");
    std::string ticket;
    for (const unsigned char byte : bytes)
        ticket += "0123456789abcdef"[byte >> 4], ticket += "0123456789abcdef"[byte & 15];
    return ticket;
}

}   // namespace

void DesktopChannel::login(bool, const std::string&) {
    const std::size_t known = accounts().size() / TICKET_SIZE;
    if (const std::string file = secrets().unreadable(); !file.empty())
        return refuse("读不到账号文件，请检查权限后重试：" + file);
    if (!sid().empty()) report({Kind::LOGIN, SUCCESS});
    else if (known == 0) enter(newTicket());
    else ask(Kind::LOGIN, "登录", "用哪个账号登录？", {known == 1 ? "原来的账号" : "另一个账号", "新账号"});
}

void DesktopChannel::enter(const std::string& ticket) {
    if (secrets().set(TICKET, ticket)) report({Kind::LOGIN, SUCCESS});
    else refuse("账号无法保存，请检查磁盘空间后重试");
}

// The game answers a failure by another login at once, so the player has a say before that.
void DesktopChannel::refuse(const std::string& why) {
    dialog_ = make<DeviceDialog>("登录", why, std::vector<std::string>{"重试"});
    listen(dialog_, DeviceDialog::ANSWER, &DesktopChannel::onRefused);
    program()->loop->overlay->addChild(dialog_);
}

void DesktopChannel::onRefused() {
    dialog_ = nullptr;
    report({Kind::LOGIN, FAILED});
}

std::string DesktopChannel::sid() { return secrets().get(TICKET); }

void DesktopChannel::logout() {
    report({Kind::LOGOUT, moveToTheEnd(sid()) && secrets().set(TICKET, "") ? SUCCESS : FAILED});
}

bool DesktopChannel::beginAnew() { return moveToTheEnd(sid()) && secrets().set(TICKET, newTicket()); }

void DesktopChannel::pay(const Payment& payment) {
    if (dialog_) return;
    payment_ = payment;
    ask(Kind::PAY, "支付", "支付 " + Value(payment.amount).asText() + " 元？", {"支付", "取消"});
}

// Whatever else is being asked waits below, and so does a fight.
void DesktopChannel::exit() {
    if (leaving_) return;
    leaving_ = make<DeviceDialog>("离开", "要离开游戏吗？", std::vector<std::string>{"离开", "再玩一会儿"});
    listen(leaving_, DeviceDialog::ANSWER, &DesktopChannel::onLeave);
    program()->loop->game->stop(leaving_);
    program()->loop->overlay->addChild(leaving_);
}

void DesktopChannel::onLeave(int button) {
    program()->loop->game->goOn(leaving_);
    leaving_ = nullptr;
    tell(Kind::EXIT, button == 0 ? EXIT_CONFIRMED : PLAYS_ON);
}

void DesktopChannel::ask(Kind kind, const std::string& title, const std::string& message,
                         const std::vector<std::string>& buttons) {
    if (dialog_) return;   // one is open already
    asked_ = kind;
    dialog_ = make<DeviceDialog>(title, message, buttons);
    dialog_->escapes = kind != Kind::LOGIN;   // each of its buttons leads into the town
    listen(dialog_, DeviceDialog::ANSWER, &DesktopChannel::onAnswer);
    program()->loop->overlay->addChild(dialog_);
}

void DesktopChannel::onAnswer(int button) {
    dialog_ = nullptr;
    const bool yes = button == 0;
    if (asked_ == Kind::LOGIN) enter(yes ? accounts().substr(0, TICKET_SIZE) : newTicket());
    else if (asked_ == Kind::PAY && yes && hasSetting("paymentServer"))
        paying_ = program()->http->send(
            {.url = setting("paymentServer").asText(),
             .headers = {"Content-Type: application/json"},
             .body = writeJson({{"ticket", sid()}, {"custom", payment_.custom}, {"amount", payment_.amount}})},
            bind(&DesktopChannel::onPaid));
    else tell(Kind::PAY, yes ? SUCCESS : FAILED);
}

void DesktopChannel::onPaid(HttpReply& reply) {
    const bool paid = reply.error.empty(), refused = reply.status >= 400;   // or else the answer may have been lost
    if (!paid)
        program()->loop->overlay->addChild(make<DeviceDialog>(
            "支付", refused ? "支付没有成功，请检查网络后再试" : "没有等到答复，请先看看元宝有没有到账",
            std::vector<std::string>{"确定"}));
    tell(Kind::PAY, paid ? SUCCESS : FAILED);
}

void DesktopChannel::report(const Report& report) {
    program()->loop->timers->after(0, bind(&DesktopChannel::tell, report.kind, report.status));
}

}   // namespace zenka
