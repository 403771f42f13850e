// A paid action on its way: what it costs, what the player is asked, and how the payment goes.
#pragma once

#include "game/common/itemconsumeevent.h"
#include "runtime/module/module.h"

namespace zenka {

class BackpackModel;
class JsAndAs;
class UserModel;

class ConusmerMZenkaVO : public Object {
public:
    Ref<ItemConusemrVO> itemConusemrVO;
    int ZMoney = 0;         // the cost in premium currency
    std::string noTSStr;    // beside the box that switches the question off
    std::string tsTxtStr;   // the question, with markup
};

// Runs once when the main module starts.
class ItemConsumeStartCommand : public Command {
public:
    void run();
};

class SpendCommand : public Command {
protected:
    // So many things have to be bought. Sends a player who is short to the recharge. Others are asked, unless they don't
    // want to be, and pay. Where nothing has to be bought, nobody is asked.
    void spend(ItemConusemrVO& request, int price, int count, Value texts = Value::Map());

private:
    Inject<JsAndAs> jsAndAs;
    Inject<UserModel> userModel;
};

// Any feature's action, paid for with items of the bag, and in premium currency for those that are missing there.
class ItemConsumeCommand : public SpendCommand {
public:
    void run(ItemConusemrVO& request);
};

// Goods of the mall.
class BuyItemConsumeCommand : public SpendCommand {
public:
    void run(BuyItemVO& request);
};

// Pays the way that this edition of the game does. Also what the window's OK does.
void pay(const ConusmerMZenkaVO& action, JsAndAs& jsAndAs);

}   // namespace zenka
