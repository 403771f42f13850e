#include "game/ui/displaygroup.h"

#include <algorithm>

namespace zenka {

void DisplayGroup::addItem(GpuReelButton* button) {
    if (!button || getIndexOf(button) >= 0) return;
    items_.emplace_back(button);
    listen(button, GpuReelButton::MOUSE_CLICK, &DisplayGroup::onClick);
    listen(button, Display::REMOVED, &DisplayGroup::onRemoved);
}

void DisplayGroup::addItems(const std::vector<GpuReelButton*>& buttons) {
    for (GpuReelButton* button : buttons) addItem(button);
}

void DisplayGroup::forget(const Ref<GpuReelButton>& button) {
    std::erase_if(items_, [&](const auto& item) { return item.get() == button.get(); });
    unlisten(button, GpuReelButton::MOUSE_CLICK, &DisplayGroup::onClick);
    unlisten(button, Display::REMOVED, &DisplayGroup::onRemoved);
}

void DisplayGroup::removeItem(GpuReelButton* button) {
    if (getIndexOf(button) < 0) return;
    forget(button);
    button->setSelected(false);
}

void DisplayGroup::removeAllItems() {
    while (!items_.empty()) forget(Ref(items_.back()));
}

void DisplayGroup::clear(bool forgetsSwitch) {
    if (forgetsSwitch) onSwitch = {};
    while (!items_.empty()) {
        const Ref<GpuReelButton> first = items_.front();
        removeItem(first);
    }
}

int DisplayGroup::getIndexOf(const GpuReelButton* button) const {
    const auto at = std::ranges::find(items_, button, &Ref<GpuReelButton>::get);
    return at == items_.end() ? -1 : static_cast<int>(at - items_.begin());
}

GpuReelButton* DisplayGroup::selectedItem() const {
    const auto selected = std::ranges::find_if(items_, [](const auto& item) { return item->selected(); });
    return selected == items_.end() ? nullptr : selected->get();
}

void DisplayGroup::setSelectedItem(bool selected, GpuReelButton* button) {
    if (selected && getIndexOf(button) >= 0) button->raise(GpuReelButton::MOUSE_CLICK);
}

void DisplayGroup::setSelectedItemByIndex(bool selected, int index) {
    if (index >= 0 && index < static_cast<int>(items_.size()))
        items_[static_cast<std::size_t>(index)]->setSelected(selected);
}

void DisplayGroup::onClick(const Event& event) {
    auto* const tapped = static_cast<GpuReelButton*>(&event.source);
    GpuReelButton* before = nullptr;
    for (const auto& button : items_) {
        if (button->selected()) before = button.get();
        if (selectedFilters) button->setSelected(button.get() == tapped);
    }
    onSwitch(before, tapped);
}

void DisplayGroup::onRemoved(const Event& event) { removeItem(static_cast<GpuReelButton*>(&event.source)); }

}   // namespace zenka
