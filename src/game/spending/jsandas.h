// How premium currency is bought and spent, which differs with the edition of the game, and all that the game and a
// hosting web page tell each other. Without such a page, that part does nothing.
#pragma once

#include "runtime/files/store.h"
#include "runtime/module/module.h"

#include <optional>

namespace zenka {

class IRemote;
class ItemConusmerModel;
class UserModel;

class JsAndAs : public Model {
public:
    JsAndAs();

    // The player wants to buy premium currency, or lacks what something costs: then he is asked first.
    void AsToJsDeltaFun(double price = 0);
    void norvikDeposit();   // the web portal's page for it, or the game's own offers

    // Pays for an action. The page does the action, too, and its reply comes by the router; the web portal's own
    // command is sent from here, and complete() gets its reply.
    void CousumerItemFun(int zone, int consumeType, int cost, const Value& params,
                         const Callback<const Value&>& complete = {});
    void norvikYuanBaoPayDirect(const Value& params, int cost, int consumeType, const Callback<const Value&>& complete);
    // Lets the feature's own command pay.
    void norvikYuanBaoPay(const Value& params, int cost, const Callback<const Value&>& send);

    // A recharge has arrived: the balance is now this.
    void DeltaFuccessFun(double total, int vip, double bought);

    // The side of the hosting page; begins after the game login.
    void setJsFun();
    void setCousumerItemFun(int consumeType, const Value& reply);
    void DeltaErrorFun() { closeLoading(); }
    void testLoading();    // the player waits for the page's payment ...
    void closeLoading();   // ... until here
    void chenkLogin();
    void bugBackFun();
    void openBugBack(const std::string& text);
    void reloadWindow();
    void kaitongFun();   // the pages on which the platform sells, renews and sells for a year its badge
    void xufeiFun();
    void yalerkaitongFun();
    void inviteFriend(const Callback<int>& callback);
    void inviteFriendBack(int count);

    // Feeds: what the player shares on the page, most of them once a day.
    void initShareObj();   // also at each change of the day
    void sendFeed(const std::string& feedId);
    void sendFeedBack(const std::string& feedId);

private:
    void askForRecharge(double price);
    bool sharedToday(const std::string& feedId) const;

    // What the page calls, with its arguments in a list.
    void pageRecharged(const Value& arguments);
    void pagePaid(const Value& arguments);
    void pageShared(const Value& arguments);
    void pageInvited(const Value& arguments);

    Inject<IRemote> remote;
    Inject<UserModel> userModel;
    Inject<ItemConusmerModel> itemConusmerModel;
    std::optional<Store> feeds_;
    Callback<int> invited_;
};

}   // namespace zenka
