#include "game/shops/mallview.h"

#include "game/common/heroqualityflag.h"
#include "game/common/zenkaconfig.h"
#include "game/tables/items.h"
#include "game/ui/zenkascroller.h"

#include <algorithm>

namespace zenka {

namespace {

constexpr const char* MALL_ATLAS = "new_mall_gpu";
constexpr float CELL_WIDTH = 440, CELL_HEIGHT = 157, GAP = 10, TITLE_HEIGHT = 40;

}   // namespace

using namespace layout;

// clang-format off
const Layout MallItem::LAYOUT{MALL_ATLAS, {
    image("mallItemBg", {}),
    control<ItemIcon>({20, 52}).as(&MallItem::pic),
    label({20, 10, 400}, {.size = 20, .outline = 1}).as(&MallItem::txtName),
    text("价格：", {130, 56}, {.size = 20, .outline = 1}),
    still("mcPrice", {190, 50}).as(&MallItem::mcPrice),
    label({234, 56, 180}, {.size = 20, .colour = 0xffe6a8, .outline = 1}).as(&MallItem::txtPrice),
    button("btnBuy", {190, 92}).as(&MallItem::btnBuy),
}};
// clang-format on

MallItem::MallItem(MallItemVo* goods) : vo(goods) {
    LAYOUT.build(this);
    txtName->setText(goods->name());
    mcPrice->setFrame(goods->isForGold() ? 0 : 1);
    txtPrice->setText(std::to_string(goods->isForGold() ? goods->new_price() : goods->new_oprice()));
    btnBuy->record = vo;
    const BaseItemInfo* const item = goods->baseInfo.get();
    if (!item) return;
    const auto colour = static_cast<std::size_t>(std::max(0, item->quality_colour + 1));
    txtName->setColour(HeroQualityFlag::COLCORARR[std::min(colour, HeroQualityFlag::COLCORARR.size() - 1)]);
    pic->setBase(item);
    pic->loadPic(imageUrl(item->item_pic));
}

void MallView::$createChildren() {
    build({MALL_ATLAS, {control<ZenkaScroller>({32, 30}, 896.f, 3 * (CELL_HEIGHT + GAP)).as(&MallView::scroller_)}});
}

void MallView::createList(const std::vector<Section>& sections) {
    const auto list = make<BaseScrollPanel>();
    float y = 0;
    for (const auto& [title, goods] : sections) {
        const Layout line{
            MALL_ATLAS,
            {image("mallLine", {0, y}), text(title, {0, y + 7, 885}, {.align = Align::CENTER, .outline = 1})}};
        line.build(list.get());
        y += TITLE_HEIGHT + GAP;
        for (std::size_t i = 0; i < goods.size(); ++i) {
            MallItem* const cell = list->addChild(make<MallItem>(goods[i].get()));
            cell->moveTo(i % 2 == 0 ? 0 : CELL_WIDTH + 5, y + static_cast<float>(i / 2) * (CELL_HEIGHT + GAP));
            listen(cell->btnBuy, GpuReelButton::MOUSE_CLICK, &MallView::onBuy);
        }
        y += static_cast<float>((goods.size() + 1) / 2) * (CELL_HEIGHT + GAP);
    }
    scroller_->setSrc(list);
}

void MallView::onBuy(const Event& event) {
    raise(MALL_CLICK_BUY, dynamic_cast<MallItemVo&>(*dynamic_cast<GpuReelButton&>(event.source).record));
}

}   // namespace zenka
