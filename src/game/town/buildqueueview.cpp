/*
 * Shows the build queues in a grid of slots and turns taps into requests to the model. The
 * mediator hands the model's queues to the view, which gives each slot the queue with its id.
 * Slots hold the model's own objects, so a second's countdown only needs checkStatus(), while
 * updateData hands the queues out again. Ids start at 0, but slots are asked for by numbers from
 * 1.
 */
#include "game/town/buildqueueview.h"

#include "game/common/gameclock.h"
#include "game/resources/htmltext.h"
#include "game/resources/languagemanager.h"
#include "game/resources/timeformat.h"
#include "game/tables/staticinfomanager.h"
#include "game/tables/town.h"
#include "game/town/buildqueuemodel.h"

namespace zenka {

using namespace layout;

namespace {
constexpr unsigned BUSY = 0xFF4D00, FREE = 0x6CFF00, TO_OPEN = 0xFDFF65;
constexpr float PITCH = 435, LINE = 54;
}   // namespace

// clang-format off
const Layout OneQueueView::LAYOUT{"new_lifetree_gpu", {
    label({0, 12, 300}, {.size = 20, .wraps = false}).as(&OneQueueView::txtTime_).untouchable(),
    button("JiaSuButton", {310, 0}).as(&OneQueueView::btnSpeedUp),
    button("OpenNewQueueBtn", {310, 0}).as(&OneQueueView::mcOpenQueue),
}};
// clang-format on

OneQueueView::OneQueueView() { LAYOUT.build(this); }

void OneQueueView::importData(OneQueueVo* queue) {
    vo = queue;
    checkStatus();
}

// The two buttons' conditions are exact opposites, so one of them is visible at a time. While the
// queue cools down, speeding up is enabled; when it is idle and usable, that button stays but is
// disabled; when it is idle and lapsed, the opening button takes its place.
void OneQueueView::checkStatus() {
    if (!vo) return;
    const bool over = !vo->isFreeQueue() && vo->openTime() <= 0, works = vo->time() > 0;
    btnSpeedUp->setVisible(works || !over);
    btnSpeedUp->setEnabled(works);
    mcOpenQueue->setVisible(!works && over);
    if (!works && over) return txtTime_->setMarkup(HtmlText::format("开启新的建筑队列", TO_OPEN, 20));

    const std::string text =
        works ? _lang("QUEUE_LAN_1") + TimeConversion::msToNormativeString(TimeConversion::secToMs(toInt(vo->time())))
              : _lang("QUEUE_LAN_2");
    // An idle queue can still be drawn in the busy colour if it is locked.
    txtTime_->setMarkup(HtmlText::format(text, vo->isLock() || over ? BUSY : FREE, 20));
}

BuildQueueView::BuildQueueView() {
    for (int i = 0; i < QUEUES; ++i) {
        const auto slot = make<OneQueueView>();
        slot->name = "queue" + std::to_string(i + 1);
        // Two columns, filled row by row: i = 3 goes to column 1 and row 1, at 435 and 54.
        slot->moveTo(PITCH * static_cast<float>(i % 2), LINE * static_cast<float>(i / 2));
        slots_.push_back(addChild(slot));
    }
}

void BuildQueueView::showUI(const std::vector<Ref<OneQueueVo>>& queues) {
    for (int id = 0; id < QUEUES; ++id) {
        const auto found = std::ranges::find(queues, id, [](const Ref<OneQueueVo>& queue) { return queue->id; });
        // An id the model does not have gets an empty queue of its own, so that the slot still has
        // something to draw. It is not added to the model.
        Ref<OneQueueVo> queue = found == queues.end() ? make<OneQueueVo>() : *found;
        queue->id = id;
        slots_[static_cast<std::size_t>(id)]->importData(queue);
    }
}

// Number 1 is the slot of queue 0. A number out of range gives null.
OneQueueView* BuildQueueView::getOneQueueViewByIndex(int number) const {
    return number >= 1 && number <= QUEUES ? slots_[static_cast<std::size_t>(number - 1)] : nullptr;
}

// ---- Between the panel and the queues

BuildQueueMediator::BuildQueueMediator() {
    for (int id = 0; id < BuildQueueView::QUEUES; ++id) {
        const OneQueueView& slot = *view->getOneQueueViewByIndex(id + 1);
        // The id is bound here because the click itself does not tell which slot it came from.
        listenWith(slot.btnSpeedUp, GpuReelButton::MOUSE_CLICK, boundFor<>(bind(&BuildQueueMediator::onSpeedUp, id)),
                   false, {});
        listen(slot.mcOpenQueue, GpuReelButton::MOUSE_CLICK, &BuildQueueMediator::onOpen);
    }
    listen(everywhere, BuildQueueDataEvent::updateData, &BuildQueueMediator::show);
    gameClock()->every(1, bind(&BuildQueueMediator::onSecond));
    // The queues may have arrived before this mediator was made, so it does not wait for the next
    // event.
    show();
}

void BuildQueueMediator::show() { view->showUI(buildQueueModel->queueVec()); }

// Only the texts and buttons are set again; the queues themselves stay with their slots.
void BuildQueueMediator::onSecond() {
    for (int number = 1; number <= BuildQueueView::QUEUES; ++number)
        view->getOneQueueViewByIndex(number)->checkStatus();
}

void BuildQueueMediator::onSpeedUp(int id) {
    buildQueueModel->sendClearTime(
        {{"queueId", id}, {"itemCount", 1}, {"itemID", BuildQueueConfig::speedUpNeedItemId}});
}

// They are opened one after the other, whichever button is tapped.
void BuildQueueMediator::onOpen() {
    // Starts at 1 and stops at the first queue that is absent or has lapsed. If 1 is paid for and
    // 2 was never opened, 2 is bought; if 1 has lapsed, it comes first even when 2 still runs.
    int id = 1;
    for (const OneQueueVo* queue; (queue = buildQueueModel->getQueueById(id)) && queue->openTime() > 0;) ++id;
    const auto& prices = StaticInfoManager::getInstance()->buildQueueOpenDic;
    // Without a price for this id nothing is sent, which ends the opening once all are in use.
    if (const auto* const price = prices[id].get())
        buildQueueModel->sendOpenQueue({{"itemId", price->item_id}, {"itemCount", price->item_count}});
}

}   // namespace zenka
