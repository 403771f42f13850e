// A row of buttons of which one is selected: the tabs of a window.
//   tabs_->addItems({btnWorld, btnPerson, btnTeam});
//   tabs_->onSwitch = bind(&ChatView::onTab);   // onTab(GpuReelButton* before, GpuReelButton* now)
//   tabs_->setSelectedItemByIndex(true, 0);
#pragma once

#include "game/ui/gpureelbutton.h"

namespace zenka {

class DisplayGroup : public Object {
public:
    Callback<GpuReelButton*, GpuReelButton*> onSwitch;   // the one selected before, or none; the one just tapped
    bool selectedFilters = true;                         // false: a tap only reports, and changes no selection

    void addItem(GpuReelButton* button);
    void addItems(const std::vector<GpuReelButton*>& buttons);
    void removeItem(GpuReelButton* button);   // it is no longer selected
    void removeAllItems();                    // selections stay
    void clear(bool forgetsSwitch = false);   // selections go

    std::size_t numItems() const { return items_.size(); }
    const std::vector<Ref<GpuReelButton>>& itemsArray() const { return items_; }
    int getIndexOf(const GpuReelButton* button) const;   // -1: not here
    GpuReelButton* selectedItem() const;
    int selectedItemIndex() const { return getIndexOf(selectedItem()); }

    void setSelectedItem(bool selected, GpuReelButton* button);   // as if it were tapped
    void setSelectedItemByIndex(bool selected, int index);        // tells nobody, and leaves the others as they are

private:
    void onClick(const Event& event);
    void onRemoved(const Event& event);
    void forget(const Ref<GpuReelButton>& button);

    std::vector<Ref<GpuReelButton>> items_;
};

}   // namespace zenka
