#include "game/events/sevengiftmodel.h"

#include "game/common/sevengiftevent.h"
#include "game/player/checkmodel.h"
#include "game/tables/lists.h"

namespace zenka {

namespace {

constexpr int LAST_BOX = 7;

Gifts contents(const Value& box) {
    Gifts gifts;
    addAssets(gifts, box["giveAssets"].asText(), box["assetsNum"].asText());
    addItems(gifts, box["giveItemId"].asText(), box["itemNum"].asText());
    if (const int hero = box["giveHeroId"].asInt(); hero != 0)
        gifts.push_back(makeGift(GiftVo::HERO, std::to_string(hero), 1));
    return gifts;
}

}   // namespace

void SevenGiftModel::initData(const Value& status) {
    if (!status.has()) return;

    read(status);
    waiting_.emplace();
    for (const Box& box : boxes_)
        if (box.boxId <= maxBoxId_ && !std::ranges::count(claimed_, box.boxId)) waiting_->push_back(box);
    checkHasGift();
}

void SevenGiftModel::read(const Value& status) {
    maxBoxId_ = status["maxBoxId"].asInt();
    claimed_.clear();
    for (const std::string& id : splitList(status["hasBoxIds"].asText())) claimed_.push_back(toInt(readNumber(id)));
    boxes_.clear();
    for (const Value& box : status["boxList"].list()) boxes_.push_back({box["boxId"].asInt(), contents(box)});
}

void SevenGiftModel::checkHasGift() {
    if (waiting_) everywhere->raise(waiting_->empty() ? SevenGiftEvent::HAS_NO_GIFT : SevenGiftEvent::HAS_UNGET_GIFT);
}

void SevenGiftModel::getSevenGift(int boxId) {
    curBoxId_ = boxId;
    netCall(RemoteList::GET_SEVEN_GIFT, bindToTheEnd(&SevenGiftModel::onClaimed), {{"boxId", boxId}});
}

void SevenGiftModel::onClaimed(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;

    checkModel->insertItemToBag1(reply);
    claimed_.push_back(curBoxId_);
    if (waiting_) std::erase_if(*waiting_, [this](const Box& box) { return box.boxId == curBoxId_; });
    checkHasGift();
    everywhere->raise(SevenGiftEvent::GET_SEVEN_GIFT_SUCCESS);
}

void SevenGiftModel::viewSevenGift(const Callback<>& done) {
    netCall(RemoteList::VIEW_SEVEN_GIFT, bind(&SevenGiftModel::onView, done));
}

void SevenGiftModel::onView(const Callback<>& done, const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    read(reply);
    done();
}

void SevenGiftModel::refreshSevenGiftTep(const Callback<>& done) {
    if (maxBoxId_ >= LAST_BOX) return;
    ++maxBoxId_;
    done();
}

}   // namespace zenka
