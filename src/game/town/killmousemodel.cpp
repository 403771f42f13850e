#include "game/town/killmousemodel.h"

#include "game/common/itemconsumetype.h"
#include "game/player/backpackmodel.h"
#include "game/player/usermodel.h"
#include "game/spending/itemconusmermodel.h"

namespace zenka {

namespace {
constexpr int MOST_GAMES = 3, SECONDS = 40;
constexpr const char *NO_GAME_LEFT = "3013", ENOUGH_GAMES[] = "3011";
}   // namespace

KillMouseModel::KillMouseModel() {
    paidReplies->answer(ItemConsumeType::killMouseBuy, bind(&KillMouseModel::onBought));
}

bool KillMouseModel::refused(const Value& reply) {
    const Value* const code = refusal(reply);
    if (code) everywhere->raise(KillMouseEvent::ERROR_SERVER, *code);
    return code;
}

void KillMouseModel::ReqOpen() { netCall(RemoteList::KILL_MOUSE_OPEN, bind(&KillMouseModel::onOpen)); }

void KillMouseModel::onOpen(const Value& reply) {
    if (refused(reply)) return;
    SurplusNum = reply["surplusNum"].asInt();
    everywhere->raise(KillMouseEvent::KILL_MOUSE_INIT, reply);
}

void KillMouseModel::ReqStart() {
    if (SurplusNum == 0) return everywhere->raise(KillMouseEvent::ERROR_SERVER, NO_GAME_LEFT);
    AllTime = SECONDS;
    netCall(RemoteList::KILL_MOUSE_START, bindToTheEnd(&KillMouseModel::onStart));
}

void KillMouseModel::onStart(const Value& reply) {
    if (refused(reply)) return;
    SurplusNum = reply["surplusNum"].asInt();
    setHitCount(0);
    everywhere->raise(KillMouseEvent::KILL_MOUSE_START, reply);
}

void KillMouseModel::ReqEnd() {
    netCall(RemoteList::KILL_MOUSE_END, bindToTheEnd(&KillMouseModel::onEnd), {{"hitCount", HitCount()}});
}

// What does not come now comes by mail.
void KillMouseModel::onEnd(const Value& reply) {
    if (refused(reply)) return;
    if (reply["sendMail"] == 0) {
        userModel->updateMenoy(std::max(0.0, reply["addMoney"].asNumber()));
        backpackModel->autoInsert(reply["itembonus"]);
    }
    everywhere->raise(KillMouseEvent::KILL_MOUSE_END, reply);
}

void KillMouseModel::ReqBuy() {
    if (SurplusNum == MOST_GAMES) return everywhere->raise(KillMouseEvent::ERROR_SERVER, ENOUGH_GAMES);
    useIngot(KillMouseType::KILL_MOUSE_ID, ItemConsumeType::killMouseBuy, {{"userId", userModel->userVo()->userId}},
             bind(&KillMouseModel::sendBuy));
}

void KillMouseModel::sendBuy(const Value& params) {
    remote->load(RemoteList::KILL_MOUSE_BUY_TIMES, params, bindToTheEnd(&KillMouseModel::onBought));
}

void KillMouseModel::onBought(const Value& reply) {
    if (refused(reply)) return;
    SurplusNum = reply["surplusNum"].asInt();
    takePayment(reply);
    everywhere->raise(KillMouseEvent::BUY_TIMES, reply);
}

}   // namespace zenka
