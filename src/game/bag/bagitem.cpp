#include "game/bag/bagitem.h"

#include "game/common/zenkaconfig.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/layout.h"

namespace zenka {

using namespace layout;

namespace {
// clang-format off
const Layout PARTS{"base_ui2_gpu", {
    control<StrokeLabel>({0, 2}, TextStyle{.size = 18, .align = Align::RIGHT}, 77, 24).named("grade"),
    image("bagItemLockImage", {}).named("lock"),
}};
// clang-format on
}   // namespace

BagItem::BagItem(int bagIndex, bool isOpen) : bagIndex(bagIndex), isOpen_(isOpen) {
    name = "cell" + std::to_string(bagIndex);
    PARTS.build(this);
    grade_ = static_cast<StrokeLabel*>(child("grade"));
    lock_ = child("lock");
    lock_->moveTo((backWidth() - lock_->width()) / 2, (backHeight() - lock_->height()) / 2);
    lock_->setVisible(!isOpen_);
}

void BagItem::setData(BaseItemVo* record) {
    vo_ = record;
    isPreSelled_ = false;
    pic->setVisible(true), itemNumLabel->setVisible(true), grade_->setVisible(true);
    if (!record) {
        unloadPic();
        setItemNum("");
        grade_->setMarkup("");
        return showFrame();
    }
    const BaseItemInfo* const row = StaticInfoManager::getInstance()->findBaseItemInfo(record->itemStaticId());
    if (row) loadPic(imageUrl(row->item_pic));
    else unloadPic();
    const auto* const stack = dynamic_cast<BagItemVo*>(record);
    setItemNum(stack ? std::to_string(stack->itemCount()) : "");
    std::string grade;
    if (const auto* gem = dynamic_cast<const GemStaticInfo*>(row)) grade = "LV" + std::to_string(gem->item_level);
    const auto* const piece = dynamic_cast<const EquipmentStaticInfo*>(row);
    if (piece && piece->equipment_level > 0) grade = "+" + std::to_string(piece->equipment_level);
    grade_->setMarkup(grade);
    showFrame();
}

bool BagItem::canBeSold() const {
    const BaseItemInfo* const row =
        vo_ ? StaticInfoManager::getInstance()->findBaseItemInfo(vo_->itemStaticId()) : nullptr;
    return row && row->sell_price > 0;
}

void BagItem::setOpen(bool open) {
    isOpen_ = open;
    lock_->setVisible(!open);
    showFrame();
}

void BagItem::setSelected(bool selected) {
    selected_ = selected;
    showFrame();
}

void BagItem::showSellMode() {
    selected_ = false;
    isSellMode_ = canBeSold();
    showFrame();
}

void BagItem::hideSellMode() {
    isSellMode_ = false;
    setPreSelled(false);
    showFrame();
}

void BagItem::setPreSelled(bool inTray) {
    isPreSelled_ = inTray;
    for (Display* part : std::initializer_list<Display*>{pic, itemNumLabel, grade_}) part->setVisible(!inTray);
}

}   // namespace zenka
