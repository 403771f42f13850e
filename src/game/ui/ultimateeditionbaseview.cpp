#include "game/ui/ultimateeditionbaseview.h"

#include "game/ui/purses.h"

namespace zenka {

using namespace layout;

// clang-format off
const Layout UltimateEditionBaseView::TOP_ROW{{
    button("returnButton", {10, 10}).as(&UltimateEditionBaseView::closeButton),
    control<JinBiListComponent>({340, 13}).as(&UltimateEditionBaseView::jinbiList),
    control<TiLiListComponent>({680, 13}).as(&UltimateEditionBaseView::tiliList),
}};
// clang-format on

void UltimateEditionBaseView::onLoadComplete() {
    BaseFullScreenPopupPanelForOpenScreenNew::onLoadComplete();
    if (middleContainer && !closeButton) TOP_ROW.build(this, middleContainer);
}

}   // namespace zenka
