// The choice among the dungeons: elite stages, the endless battle, hero dungeons. Opened from the town's right-hand bar.
#pragma once

#include "game/ui/modulemediator.h"
#include "game/ui/mouseintractive.h"
#include "game/ui/zenkascroller.h"

namespace zenka {

class CheckModel;

class FubenListCell : public MouseIntractiveSprite {   // one of them
public:
    explicit FubenListCell(int index);
    const int index;

protected:
    void onMouseOver() override { picture_->setFrame(1); }
    void onMouseMoveFar() override { picture_->setFrame(0); }
    void onMouseUp() override { picture_->setFrame(0); }

private:
    FrameClip* picture_;
};

class FubenListView : public BaseScrollPanel {
public:
    static constexpr EventName<int> ONSELECTED{"ONSELECTED"};   // its index

    FubenListView();
    FubenListCell* selectedCell = nullptr;

private:
    void onCell(const Event& tap);
};

class FubenView : public UltimateEditionBaseView {
public:
    FubenListView* list = nullptr;

private:
    void $createChildren() override;
};

class FubenViewMediator : public UltimateEditionBaseMediator<FubenView> {
public:
    FubenViewMediator() { load({.group = "fuben", .name = "副本选择", .atlas = "ui_fuben_gpu"}); }

private:
    void onResourceLoaded() override { listen(view->list, FubenListView::ONSELECTED, &FubenViewMediator::onSelected); }
    void onSelected(int index);

    Inject<CheckModel> checkModel;
};

// Runs once when the main module starts.
class FubenStartCommand : public Command {
public:
    void run();
};

}   // namespace zenka
