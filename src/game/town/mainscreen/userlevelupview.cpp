/*
 * Shows a board with one row for each value that changed, the old number left of an arrow and the
 * new one right of it. The mediator loads the pictures first; when they are there initUi builds
 * the board, and if loading is given up the view is disposed of. The rows have to be handed over
 * with setData before initUi runs, as it reads them once.
 */
#include "game/town/mainscreen/userlevelupview.h"

#include "game/resources/moduleresourceloader.h"
#include "game/ui/strokelabel.h"

namespace zenka {

using namespace layout;

namespace {

constexpr float WIDTH = 490, HEIGHT = 472;   // of the board with the star above it
constexpr float FIRST_ROW = 220, ROW = 54;

Part value(const Rect& place) {
    return control<StrokeLabel>({place.x, place.y}, TextStyle{.size = 18}, place.width, 30.f);
}

}   // namespace

// clang-format off
const Layout UserLevelUpView::LAYOUT{"new_userLevelUp_gpu", {
    image("ResStar", {0, 0}),
    slice("fullscreenRedBackImage", {10, 148, 470, 314}),
    slice("fullscreenBorderImage", {0, 138, 490, 334}),
    image("ResTitle", {55, 106}),
    image("ResMan", {-136, 206}),
    group({WIDTH + 136, 206}, {image("ResMan", {0, 0})}).named("mirrored"),
    text("点一下，继续", {0, 419, WIDTH}, {.size = 18, .colour = 0xffd890, .align = Align::CENTER, .outline = 2}),
}};
// clang-format on

class UserLevelUpView::Item : public Display {
public:
    // The layout fills the three label pointers, so it has to be built before any text is set.
    explicit Item(const Row& row) {
        LAYOUT.build(this);
        nameTxt->setText(row.name);
        prevTxt->setText(std::to_string(row.before));
        nextTxt->setText(std::to_string(row.now));
    }

private:
    static const Layout LAYOUT;
    StrokeLabel *nameTxt = nullptr, *prevTxt = nullptr, *nextTxt = nullptr;
};

// clang-format off
const Layout UserLevelUpView::Item::LAYOUT{"new_userLevelUp_gpu", {
    value({0, 0, 137}).as(&Item::nameTxt),
    value({182, 0, 50}).as(&Item::prevTxt),
    image("ResTrangle", {242, -3}),
    value({306, 0, 50}).as(&Item::nextTxt),
}};
// clang-format on

void UserLevelUpView::initUi() {
    build(LAYOUT);
    // Flips the group around its own origin at 490 + 136 = 626. The left figure starts at -136 and
    // reaches to the right, so the two stand symmetrically about the middle of the board, 245.
    contentContainer->child("mirrored")->setScaleX(-1);
    // Rows stand at 220, 274, 328 and so on. Without rows the board comes up with none.
    for (std::size_t i = 0; i < rows_.size(); ++i)
        contentContainer->addChild(make<Item>(rows_[i]))->moveTo(70, FIRST_ROW + ROW * static_cast<float>(i));
    onResize();
    contentContainer->setTouchable(false);   // a tap on the board closes it, too
}

void UserLevelUpView::onResize() {
    // Centred by the fixed size of the board, so the figures that stand out beyond its sides do
    // not count.
    centre(WIDTH, HEIGHT);
    showFromRight();
}

UserLevelUpMediator::UserLevelUpMediator() {
    ModuleResourceLoader::loadByModule("userLevelUp", bind(&UserLevelUpMediator::onLoaded), "战队升级", true,
                                       bind(&UserLevelUpMediator::onGivenUp));
}

}   // namespace zenka
