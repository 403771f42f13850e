#include "game/campaign/fubenview.h"

#include "game/common/functiontype.h"
#include "game/player/checkmodel.h"
#include "game/ui/featurewindows.h"
#include "game/ui/pointoutfloatflash.h"

namespace zenka {

class EndlessMainView;
class HerofubenView;
class TopFightView;

namespace {

constexpr float CARD_PITCH = 307;
constexpr Rect KINDS{51, 44, 857, 505};

struct Dungeon {
    int index;
    int function;   // has to be open
    void (*open)();
};
template <class Window> void window() { FeatureWindows::getInstance()->open<Window>(); }
constexpr Dungeon DUNGEONS[] = {{1, FunctionType::JING_YING_FU_BEN, window<TopFightView>},
                                {3, FunctionType::WU_JIN_FU_BEN, window<EndlessMainView>},
                                {4, FunctionType::YING_XIONG_FU_BEN, window<HerofubenView>}};

}   // namespace

FubenListCell::FubenListCell(int index) : index(index) {
    const std::string picture = "fubenBackMovie" + std::to_string(index + 1);
    picture_ = addChild(make<FrameClip>(LayoutPictures("ui_fuben_gpu").textures(picture)));
    name = picture;
}

FubenListView::FubenListView() {
    for (const Dungeon& dungeon : DUNGEONS) {
        FubenListCell* const cell = addChild(make<FubenListCell>(dungeon.index));
        cell->setX(CARD_PITCH * static_cast<float>(children().size() - 1));
        listen(cell, FubenListCell::ONMOUSECLICK, &FubenListView::onCell);
    }
}

void FubenListView::onCell(const Event& tap) {
    selectedCell = static_cast<FubenListCell*>(&tap.source);
    raise(ONSELECTED, int(selectedCell->index));
}

void FubenView::$createChildren() {
    ZenkaScroller* const scroller = containerSprite->addChild(make<ZenkaScroller>(KINDS.width, KINDS.height));
    scroller->moveTo(KINDS.x, KINDS.y);
    scroller->hScrollEnabled = true;
    scroller->vScrollEnabled = false;
    const auto cards = make<FubenListView>();
    list = cards;
    scroller->setSrc(cards);
}

void FubenViewMediator::onSelected(int index) {
    const Dungeon& dungeon = *std::ranges::find(DUNGEONS, index, &Dungeon::index);
    const std::string function = std::to_string(dungeon.function);
    if (checkModel->checkFunctionOpen(function)) dungeon.open();
    else tell(checkModel->getOpenConditionDes(function));
}

void FubenStartCommand::run() {
    FeatureWindows::getInstance()->add<FubenView>();
    context->mediate<FubenViewMediator>();
}

}   // namespace zenka
