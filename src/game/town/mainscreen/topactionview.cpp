/*
 * Places feature icons in rows of eight, from right to left and then downwards. The mediator first
 * sets which icons are visible, by asking CheckModel about each id, and then has the view place
 * them in the order of ORDER.
 */
#include "game/town/mainscreen/topactionview.h"

#include "game/common/functiontype.h"
#include "game/common/zenkastage.h"
#include "game/player/checkmodel.h"

namespace zenka {

namespace {

constexpr int ORDER[] = {FunctionType::DIAO_YU, FunctionType::HUO_DONG_DA_TING, FunctionType::ZAI_XIAN_LI_BAO,
                         FunctionType::DENG_LU_CHOU_JIANG, FunctionType::LEI_CHONG_JIANG_LI};

// Icon 0 stands at -90, 0, icon 7 at -720, 0, and icon 8 starts the second row at -90, 90.
Point placeOf(int icon) {
    constexpr int ROW = TopActionView::widthNum;
    return {-static_cast<float>(icon % ROW + 1) * TopActionView::icoWidth,
            static_cast<float>(icon / ROW) * TopActionView::icoHeigt};
}

}   // namespace

TopActionView::TopActionView() { moveTo(screenWidth() - width(), 10); }

void TopActionView::showActionArrIcon() {
    icoViewCount = 0;
    for (const int id : ORDER) {
        const auto icon = list.find(std::to_string(id));
        // A missing or hidden icon uses up no place, so the row has no gaps.
        if (icon == list.end() || !icon->second->visible()) continue;
        const Point place = placeOf(icoViewCount++);
        icon->second->moveTo(place.x, place.y);
    }
    reSetLastIcoPoint(icoViewCount);
}

void TopActionView::reSetLastIcoPoint(int count) { lastIcoPoint = placeOf(count); }

void TopActionMediator::userLoginOver() {
    for (const auto& [id, icon] : view->list) icon->setVisible(checkModel->checkFunctionOpen(id));
    view->showActionArrIcon();
}

}   // namespace zenka
