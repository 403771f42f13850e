/*
 * Holds the friend list and sends what the player does with it to the server. Each action is a
 * request with a handler that changes the local records only after the server has agreed, and then
 * raises a FriendEvent. The list, the ids of those who got stamina today and the suggestions are
 * shared by these handlers, so an added friend, for example, touches all three. A new day resets
 * the daily gifts without asking the server.
 */
#include "game/friends/friendmodel.h"

#include "game/common/activityevent.h"
#include "game/common/initevent.h"
#include "game/common/itemconsumetype.h"
#include "game/player/checkmodel.h"
#include "game/player/usermodel.h"
#include "runtime/device/program.h"

namespace zenka {

namespace {

constexpr int GAVE_FLOWER = 37;   // for the day's activity

// Only differences between two readings are used, for the wait until a friend can be invited
// again.
double now() { return program()->loop->times->steady(); }

bool isSet(const Value& flag) { return flag == 1; }

}   // namespace

// ---- One friend

void FriendVo::setWei(bool hungry) {
    // The event goes out only when the state really changes, and after it is stored, so a listener
    // reads the new one.
    if (std::exchange(wei_, hungry) != hungry) raise(WEI_CHANGE);
}

// With a wait of 60 seconds read at 100, he is ready from 160 on. A wait of 0 makes him ready at
// once.
bool FriendVo::isReady() const { return now() - tempDate_ >= inviteTime_; }

void FriendVo::updateStatus(const Value& status) {
    kong = isSet(status["idle"]);
    zhan = isSet(status["hold"]);
    // Set through setWei and not directly, so that whoever watches the record hears of it.
    setWei(isSet(status["feed"]));
    zhu = isSet(status["help"]);
    qiandai = isSet(status["money"]);
}

void FriendVo::readRow(const Value& row) {
    friendID = row["friendId"].asText();
    friendName = row["friendName"].asText();
    isFlatFriend = row["isFlatFriend"].asInt();
    friendLevel = row["friendLevel"].asInt();
    friendHeadPic = row["avatarImage"].asText();
    canBeEmploy = !row["employerId"].asFlag();
    // Level 5 gives 25. A negative level counts as 0 and gives 20; without the max, -30 would turn
    // into a huge unsigned number.
    friendBuildPower = static_cast<unsigned>(std::max(0, friendLevel) + 20);
    friendWave = row["huntInfo"].asInt();
    flowerValue = row["flowerValue"].has() ? row["flowerValue"].asNumber() : 0;
    inviteTime_ = row["inviteTime"].has() ? row["inviteTime"].asNumber() : 0;
    // The wait counts from the moment the row was read, so this has to be renewed together with
    // inviteTime_.
    tempDate_ = now();
    setWei(row["feed"].asInt() > 0);
    // The badge fields may be missing; the record then keeps what it had.
    if (row["isYearGlint"].has()) isYearGlint = row["isYearGlint"].asInt();
    if (row["isGlint"].has()) isGlint = row["isGlint"].asInt(), glintLevel = row["glintLevel"].asInt();
}

// ---- All of them

FriendModel::FriendModel() { listen(everywhere, InitEvent::NEW_DAY, &FriendModel::newDay); }

bool FriendModel::refused(const Value& reply) {
    const Value* const code = refusal(reply);
    // For handlers whose failure is told by ERROR_SERVER. onFriends and onFed call refusal
    // directly because they answer in another way.
    if (code) everywhere->raise(FriendEvent::ERROR_SERVER, code->asText());
    return code;
}

void FriendModel::newDay() {
    canGiveFlower_ = true;
    // The ids and the flags in the records say the same thing, so both are cleared; otherwise the
    // gifts left and the single friends would disagree.
    hasSendPyFriendsIdList_.clear();
    for (const auto& each : friends_) {
        each->hasSendPhy = false;
        each->setWei(true);
    }
    everywhere->raise(FriendEvent::UPDATE_FRIENDINFO);
}

FriendVo* FriendModel::getFriendVo(const std::string& id) const {
    const auto found = std::ranges::find(friends_, id, &FriendVo::friendID);
    // The pointer is borrowed from the list, which is rebuilt by onFriends. Whoever needs the
    // record for longer should hold a Ref.
    return found == friends_.end() ? nullptr : found->get();
}

void FriendModel::addFriendVoToTemp(const Ref<FriendVo>& who, bool tells) {
    // Nothing checks whether he is in the list already, so the caller must not add him twice. A
    // null adds nobody, but the event is still raised if asked for.
    if (who) friends_.push_back(who);
    if (tells) everywhere->raise(FriendEvent::UPDATE_FRIENDINFO);
}

void FriendModel::freshFriendInfo() { netCall(RemoteList::USER_FRIEND, bind(&FriendModel::onFriends)); }

void FriendModel::onFriends(const Value& reply) {
    // On refusal the old list stays and known_ is not touched, yet the event below still goes out.
    if (!refusal(reply)) {
        known_ = true;
        hasSendPyFriendsIdList_.clear();
        // The ids are read before the rows, because each new record takes its hasSendPhy from
        // them.
        for (const Value& id : reply["psIdList"].list()) hasSendPyFriendsIdList_.push_back(id.asText());
        friends_.clear();
        for (const Value& row : reply["friendList"].list()) {
            friends_.push_back(make<FriendVo>());
            friends_.back()->readRow(row);
            friends_.back()->hasSendPhy = std::ranges::count(hasSendPyFriendsIdList_, friends_.back()->friendID);
        }
    }
    everywhere->raise(FriendEvent::UPDATE_FRIENDINFO);
}

// ---- Adding and deleting

void FriendModel::addFriend(AddWay way, const std::string& name, int id, const std::string& ids) {
    const Value params{{"addWay", static_cast<int>(way)}, {"isChat", isSendMsg}};
    // Only what was given is sent: an empty name, an id of 0 and empty ids are left out.
    if (!name.empty()) params.set("friendName", name);
    if (id != 0) params.set("friendId", id);
    if (!ids.empty()) params.set("friendIds", ids);
    netCall(RemoteList::FRIEND_ADD_FRIEND, bind(&FriendModel::onAdded), params);
}

void FriendModel::onAdded(const Value& reply) {
    if (refused(reply)) return;
    for (const Value& row : reply["userFriendList"].list()) {
        const auto added = make<FriendVo>();
        added->readRow(row);
        added->isNew = true;
        added->hasSendPhy = std::ranges::count(hasSendPyFriendsIdList_, added->friendID);
        // Each one goes to the front, so the rows A, B end up as B, A before the older friends.
        friends_.insert(friends_.begin(), added);
        everywhere->raise(FriendEvent::UPDATE_FRIENDINFO);
        // Whoever has become a friend is no longer proposed.
        std::erase_if(suggestions_, [&](const auto& one) { return one->userId == added->friendID; });
    }
    everywhere->raise(FriendEvent::ADD_FRIEND_SUCCESS);
}

void FriendModel::deleteFriend(FriendVo* who) {
    netCall(RemoteList::FRIEND_DELETE_FRIEND, bind(&FriendModel::onDeleted), {{"friendId", who->friendID}});
}

void FriendModel::onDeleted(const Value& reply) {
    if (refused(reply)) return;
    const std::string id = reply["friendId"].asText();
    const auto gone = std::ranges::find(friends_, id, &FriendVo::friendID);
    // If he is gone from the list already, nothing is erased, but the success is still told.
    if (gone != friends_.end()) friends_.erase(gone);
    everywhere->raise(FriendEvent::DELETE_FRIEND_SUCCESS, id);
}

void FriendModel::deleteBatchFriend(const std::string& ids) {
    netCall(RemoteList::FRIEND_BATCH_DELETE, bind(&FriendModel::onBatchDeleted), {{"friendIds", ids}});
}

void FriendModel::onBatchDeleted(const Value& reply) {
    if (refused(reply)) return;
    for (const Value& id : reply["idList"].list())
        std::erase_if(friends_, [&](const auto& one) { return one->friendID == id.asText(); });
    // The empty id tells listeners that several may have gone, so they can't look for a single
    // one.
    everywhere->raise(FriendEvent::DELETE_FRIEND_SUCCESS, "");
}

void FriendModel::operateFastFriend(FriendVo* who, int moveWay) {
    // The record goes along with the request, so onFastFriend needs no search when the reply
    // comes.
    netCall(RemoteList::FRIEND_ADD_OR_REMOVE_FAST_FRIEND, bind(&FriendModel::onFastFriend, who),
            {{"moveWay", moveWay}, {"friendId", who->friendID}});
}

void FriendModel::onFastFriend(const Ref<FriendVo>& who, const Value& reply) {
    if (refused(reply)) return;
    if (const int flag = reply["isFlatFriend"].asInt()) who->isFlatFriend = flag;
    everywhere->raise(FriendEvent::OPERATE_FAST_FRIEND_SUCCESS);
}

void FriendModel::suggestFriend() { netCall(RemoteList::FRIEND_SUGGEST_FRIEND, bind(&FriendModel::onSuggestions)); }

void FriendModel::onSuggestions(const Value& reply) {
    if (refused(reply)) return;
    suggestions_ = readList<FriendSuggestVo>(reply["tuiList"]);
    everywhere->raise(FriendEvent::SUGGEST_FRIEND_SUCCESS);
}

// ---- Gifts. What they bring is booked even if nobody looks any more.

void FriendModel::giveFlower(FriendVo* who, const FlowerVo& flower) {
    const Value params{{"userId", userModel->userVo()->userId}, {"friendId", who->friendID}, {"type", flower.id}};
    // A free flower is sent at once. Any other goes through useIngot with the number of flowers it
    // takes, and sendFlower is the step that follows.
    if (flower.consumeType == FlowerVo::FREE) return sendFlower(who, params);
    useIngot(FLOWER_ITEM, ItemConsumeType::sendFlowers, params, bind(&FriendModel::sendFlower, who),
             toInt(flower.consumeNum));
}

void FriendModel::sendFlower(const Ref<FriendVo>& who, const Value& params) {
    netCall(RemoteList::FRIEND_GIVE_FLOWER, bindToTheEnd(&FriendModel::onFlower, who), params);
}

void FriendModel::onFlower(const Ref<FriendVo>& who, const Value& reply) {
    if (refused(reply)) return;
    const int fame = reply["userAddPrestige"].asInt();
    // The reply gives the money spent as an amount, so it is booked with its sign turned: 50
    // becomes -50.
    updateAsset(-reply["consumMoney"].asInt());
    takePayment(reply);
    updateFame(fame);
    who->flowerValue += reply["friendGetNum"].asInt();
    // The server decides whether another flower may be given; newDay allows it again.
    canGiveFlower_ = reply["isGiveFlower"].asFlag();
    everywhere->raise(FriendEvent::GIVE_FLOWER_SUCCESS, fame);
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, GAVE_FLOWER, 1);
}

int FriendModel::getSendPhyLastTime() const {
    // The size is unsigned, so it is cast before the subtraction. With 3 ids 7 gifts are left;
    // with 12 the result is 0 and not -2.
    return std::max(0, GIFTS_A_DAY - static_cast<int>(hasSendPyFriendsIdList_.size()));
}

void FriendModel::sendPhythong(const std::string& id) {
    netCall(RemoteList::FRIEND_SEND_PHYTHONG, bindToTheEnd(&FriendModel::onStamina, id), {{"friendId", id}});
}

void FriendModel::onStamina(const std::string& id, const Value& reply) {
    if (refused(reply)) return;
    // He may have been deleted while the request was under way. The id is noted all the same,
    // since the gift counts towards the day's 10.
    if (FriendVo* const who = getFriendVo(id)) who->hasSendPhy = true;
    hasSendPyFriendsIdList_.push_back(id);
    everywhere->raise(FriendEvent::GIVE_PHYTHONG_SUCCESS, id);
}

void FriendModel::feedPet(const std::string& id) {
    netCall(RemoteList::SYS_FEED_PET, bindToTheEnd(&FriendModel::onFed, id), {{"friendId", id}});
}

void FriendModel::onFed(const std::string& id, const Value& reply) {
    // Set before the test for refusal, so that the error event carries the id too.
    reply.set("friendId", id);
    if (refusal(reply)) return everywhere->raise(FriendEvent::FEED_CAT_ERROR, reply);

    // The cat is marked as fed before the success is told, so listeners find the record up to
    // date; the reward is handed to the bag last.
    if (FriendVo* const who = getFriendVo(id)) who->setWei(false);
    everywhere->raise(FriendEvent::FEED_CAT_SUCCESS, reply);
    checkModel->insertItemToBag({{"reputation", reply["reputation"]}, {"money", reply["reward"]}});
}

}   // namespace zenka
