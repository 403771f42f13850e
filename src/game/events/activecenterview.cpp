#include "game/events/activecenterview.h"

#include "game/common/functiontype.h"
#include "game/events/cdkview.h"
#include "game/events/lvgiftview.h"
#include "game/events/monthcardview.h"
#include "game/events/sevengiftview.h"
#include "game/player/checkmodel.h"
#include "game/ui/featurewindows.h"
#include "game/ui/pointoutfloatflash.h"
#include "game/ui/zenkascroller.h"

namespace zenka {

class BreakJarView;
class EscortView;
class FishingView;
class LostTreasureView;
class SignView;

namespace {

constexpr int COMING_SOON = 999;
constexpr float PITCH = 216;

template <class Window> void window() { FeatureWindows::getInstance()->open<Window>(); }

struct Tile {
    int index;
    int function;   // that has to be open; 0: none
    void (*open)();
};
constexpr Tile TILES[] = {
    {1, FunctionType::KUAI_LE_GUAN_GUAN, window<BreakJarView>},
    {3, FunctionType::DIAO_YU, window<FishingView>},
    {4, FunctionType::ZHENG_LONG_DUO_BAO, window<EscortView>},
    {5, FunctionType::MEI_RI_QIAN_DAO, window<SignView>},
    {6, FunctionType::HA_DE_SI_SHEN_SHU, window<LostTreasureView>},
    {7, 0, window<MonthCardView>},
    {8, 0, window<CdkView>},
};

}   // namespace

ActiveItem::ActiveItem(int index) : index(index) {
    name = "bg" + std::to_string(index);
    if (const auto poster = ZenkaTextureManager::getInstance()->getMCByPrefix1("new_activeCenter_gpu", name))
        addChild(poster);
}

using namespace layout;
// clang-format off
const Layout ActiveCenterView::LAYOUT{{
    control<ZenkaScroller>({19, 19}, 922, 532).as(&ActiveCenterView::scroller),
}};
// clang-format on

void ActiveCenterView::createList() {
    const auto row = make<BaseScrollPanel>();
    float x = 5;
    const auto add = [&](int index) {
        ActiveItem* const tile = row->addChild(make<ActiveItem>(index));
        tile->moveTo(std::exchange(x, x + PITCH), 5);
        return tile;
    };
    for (const Tile& tile : TILES) listen(add(tile.index), ActiveItem::ONMOUSECLICK, &ActiveCenterView::onTile);
    add(COMING_SOON);

    scroller->vScrollEnabled = scroller->vScrollVisible = scroller->hScrollVisible = false;
    scroller->hScrollEnabled = true;
    scroller->setSrc(row);
}

void ActiveCenterView::onTile(const Event& event) {
    raise(CLICK_ACTIVE, dynamic_cast<ActiveItem&>(event.source).index);
}

void ActiveCenterMediator::onResourceLoaded() {
    listen(view, ActiveCenterView::CLICK_ACTIVE, &ActiveCenterMediator::open);
    view->createList();
}

void ActiveCenterMediator::open(int index) {
    const Tile& tile = *std::ranges::find(TILES, index, &Tile::index);
    const std::string function = std::to_string(tile.function);
    if (tile.function != 0 && !checkModel->checkFunctionOpen(function))
        return tell(checkModel->getOpenConditionDes(function));
    tile.open();
}

void ActiveCenterStartCommand::run() {
    FeatureWindows::getInstance()->add<ActiveCenterView>();
    FeatureWindows::getInstance()->add<SevenGiftView>();
    FeatureWindows::getInstance()->add<LvGiftView>();
    FeatureWindows::getInstance()->add<MonthCardView>();
    FeatureWindows::getInstance()->add<CdkView>();
    context->mediate<ActiveCenterMediator>();
    context->mediate<SevenGiftMediator>();
    context->mediate<SevenGiftItemMediator>();
    context->mediate<LvGiftMediator>();
    context->mediate<LvGiftItemMediator>();
    context->mediate<MonthCardMediator>();
    context->mediate<MonthCardUIMediator>();
    context->mediate<CdkMediator>();
}

}   // namespace zenka
