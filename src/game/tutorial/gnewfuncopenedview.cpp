#include "game/tutorial/gnewfuncopenedview.h"

#include "game/common/functiontype.h"
#include "game/common/maingroundevent.h"
#include "game/common/zenkastage.h"
#include "game/player/guidermodel.h"
#include "game/tables/guide.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/apps.h"
#include "game/ui/layout.h"
#include "runtime/base/errors.h"
#include "runtime/display/motion.h"

namespace zenka {

using namespace layout;

namespace {

constexpr int BUILDING = 1;
constexpr float DARK = 0.5f, BRIGHT = 0.8f;
constexpr double APPEARS = 0.5, FLIES = 0.8;   // seconds

// Around the middle of the screen.
// clang-format off
const Layout BANNER{{
    image("NewFunctionOpenBG0000", {-380, -105}),
    clip("OpenNewFunctionMC", {-330, -150}).from("base_effect2_gpu"),
    still("OneFuncOpenIcon", {-224, -44}),
    still("NewFuncOpenName", {-60, -26}),
}};
// clang-format on
const Layout ICON{{still("OneFuncOpenIcon", {})}};

int numberOf(const OpenListInfo& row) { return toInt(readNumber(row.id)); }

// It asks the bars for their button once it is made, and is gone when it has arrived there.
class FlyingIcon : public Display {
public:
    void fly(Object* everywhere, int button) {
        listen(everywhere, FirstGuiderEvent::RETURN_FUNCTION_BUTTON_POS, &FlyingIcon::onPlace, {.once = true});
        everywhere->raise(FirstGuiderEvent::FIND_FUNCTION_BUTTON_POS, button);
        if (!flies_) removeFromParent();   // no bar has it
    }

private:
    void onPlace(Point place) {
        flies_ = true;
        stage()->clock->tween(this, FLIES, {toX(place.x), toY(place.y)},
                              {.ease = Ease::QUAD_OUT, .then = bind(&FlyingIcon::removeFromParent)});
    }

    bool flies_ = false;
};

}   // namespace

GNewFuncOpenedView::GNewFuncOpenedView() {
    const auto width = screenWidth(), height = screenHeight();
    name = "GNewFuncOpenedView";
    addChild(make<Quad>(width, height))->setAlpha(DARK);
    container_ = addChild(make<Display>());
    container_->moveTo(width / 2, height / 2);
    container_->setAlpha(0);
    BANNER.build(this, container_);
    icon_ = dynamic_cast<FrameClip*>(container_->child("OneFuncOpenIcon"));
    name_ = dynamic_cast<FrameClip*>(container_->child("NewFuncOpenName"));
}

void GNewFuncOpenedView::setOpenedFunctionId(int id) {
    const int frame = FunctionType::IDToFrame(id);
    icon_->setFrame(frame);
    name_->setFrame(frame);
    Core::stage()->stage()->clock->tween(container_, APPEARS, {toAlpha(BRIGHT)});
}

void GNewFuncOpenedViewMediator::onTouch(const Touch& touch) {
    if (touch.phase != Touch::Phase::ENDED || touch.lost) return;
    const Ref<GNewFuncOpenedView> seen = view;
    const Ref<GNewFuncOpenedViewMediator> self = this;
    AddOpenMovieCommand::openMovie = nullptr;
    seen->removeFromParent();
    GuiderModel::nextFlag();
    guiderModel->checkGuiderPoint();

    const OpenListInfo& row = *seen->data();
    if (row.type == BUILDING) everywhere->raise(MainGroundEvent::MOVE_GROUND_POSITION, {.openListInfo = &row});
    else sendToButton(row);
}

void GNewFuncOpenedViewMediator::sendToButton(const OpenListInfo& row) {
    const int button = row.belongs != 0 ? row.belongs : numberOf(row);
    const auto icon = make<FlyingIcon>();
    ICON.build(icon.get());
    dynamic_cast<FrameClip&>(*icon->child("OneFuncOpenIcon")).setFrame(FunctionType::IDToFrame(button));
    icon->setTouchable(false);
    icon->moveTo((screenWidth() - icon->width()) / 2, (screenHeight() - icon->height()) / 2);
    Core::stage()->addChild(icon)->fly(everywhere, button);
}

void AddOpenMovieCommand::run(const Value& request) {
    const int id = request["id"].asInt();
    const OpenListInfo* const row = StaticInfoManager::getInstance()->openListInfoDic[std::to_string(id)];
    if (!row) return writeTrace("no feature has the id " + std::to_string(id));
    if (openMovie.get()) return;

    const auto banner = make<GNewFuncOpenedView>();
    banner->setData(row);
    openMovie = banner.get();
    apps->LAYER_GUIDER->addChild(banner)->setOpenedFunctionId(id);
}

}   // namespace zenka
