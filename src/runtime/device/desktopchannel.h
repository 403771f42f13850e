// The channel accounts on a desktop. The first is made at the first login: a random ticket in the protected store, by
// which the account server knows its owner again. After a logout the player chooses between another one and a new one.
// Payment is a question; whoever says yes has paid, and the game's servers are told so, as an operator would.
#pragma once

#include "runtime/device/channelsdk.h"
#include "runtime/device/devicedialog.h"
#include "runtime/net/http.h"

namespace zenka {

class DesktopChannel : public ChannelSdk {
public:
    void setOrientation(int) override {}
    void init(const Setup&) override { report({Kind::INIT, SUCCESS}); }
    void login(bool, const std::string&) override;
    std::string sid() override;
    void logout() override;
    void createFloatButton() override {}
    void showFloatButton(double, double, bool) override {}
    void pay(const Payment& payment) override;
    void submitExtendData(const std::string&, const std::string&) override {}
    void exit() override;
    void shutDown() override {}
    [[nodiscard]] bool beginAnew();   // with a new account, before the first login; the other is left as by a logout

private:
    void report(const Report& report);
    void tell(Kind kind, int status) { raise(CALLBACK, Report{kind, status}); }
    void enter(const std::string& ticket);
    void refuse(const std::string& why);
    void ask(Kind kind, const std::string& title, const std::string& message, const std::vector<std::string>& buttons);
    void onAnswer(int button);
    void onLeave(int button);
    void onRefused();
    void onPaid(HttpReply& reply);

    Kind asked_ = Kind::LOGIN;
    Ref<DeviceDialog> dialog_, leaving_;
    Payment payment_;
    Ref<Fetch> paying_;
};

}   // namespace zenka
