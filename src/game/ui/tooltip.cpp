#include "game/ui/tooltip.h"

#include "game/common/sys.h"
#include "game/common/zenkastage.h"
#include "game/ui/layout.h"
#include "runtime/device/program.h"

#include <algorithm>

namespace zenka {

ToolTip* ToolTip::getInstance() { return program()->only<ToolTip>(); }

std::vector<ToolTip::Record>::iterator ToolTip::find(const Object* target) {
    return std::ranges::find_if(records_, [&](const Record& record) { return record.target.get() == target; });
}

// An open bubble keeps what it shows.
void ToolTip::setRecord(Display* target, std::function<Ref<Display>()> make, Callout::Side side) {
    std::erase_if(records_, [](const Record& record) { return !record.target.get(); });
    auto record = find(target);
    if (record == records_.end()) record = records_.insert(record, {target, {}, side});
    record->make = std::move(make);
    record->side = side;
    listen(target, Touch::EVENT, &ToolTip::onTouch);
    listen(target, Display::REMOVED, &ToolTip::onRemoved);
}

void ToolTip::close(Record& record) {
    if (Callout* const open = record.open.get()) open->dispose();
    record.open = {};
}

void ToolTip::removeTip(Display* target) {
    const auto record = find(target);
    if (!target || record == records_.end()) return;
    Record gone = std::move(*record);
    records_.erase(record);
    unlisten(target, Touch::EVENT, &ToolTip::onTouch);
    unlisten(target, Display::REMOVED, &ToolTip::onRemoved);
    close(gone);
}

void ToolTip::hiddenAll() {
    for (Record& record : records_) close(record);
}

void ToolTip::removeAllTip() {
    for (const Record& record : std::vector(records_)) removeTip(record.target.get());
    records_.clear();
}

void ToolTip::onTouch(const Touch& touch, const Event& event) {
    const auto record = find(&event.source);
    if (record == records_.end()) return;
    if (touch.phase == Touch::Phase::AWAY) return close(*record);

    const Callout* const open = record->open.get();
    if (touch.phase != Touch::Phase::BEGAN || (open && !open->silent())) return;
    Display* const target = record->target.get();
    Display* layer = SYS::STAGE;
    if (!layer) layer = target->stage();
    record->open = Callout::show(record->make(), target, layer, record->side);
}

void ToolTip::onRemoved(const Event& event) { removeTip(static_cast<Display*>(&event.source)); }

namespace {
constexpr float TIP_BESIDE = 10, TIP_AROUND = 35;   // the text
}

GpuHtmlTootip::GpuHtmlTootip(const Data& data) {
    const auto text = make<Label>();
    text->setLineWidth(data.width);
    text->setMarkup(data.tooltip);
    text->moveTo(TIP_BESIDE, TIP_AROUND);

    NineSlice* const ground =
        addChild(make<NineSlice>(LayoutPictures("base_ui2_gpu").texture("popWindowAlphaMaskImage")));
    ground->setWidth(data.width + 2 * TIP_BESIDE);
    ground->setHeight(text->textHeight() + 2 * TIP_AROUND);
    addChild(text);
}

}   // namespace zenka
