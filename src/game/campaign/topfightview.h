// The elite stages, a chapter a page: which ones can be fought today, what each brings, and the sweep of a whole chapter.
// Opened from the dungeon hub and by jump links. It stays open under the battles that start here.
#pragma once

#include "game/campaign/topfightmodel.h"
#include "game/ui/modulemediator.h"
#include "game/ui/mouseintractive.h"
#include "game/ui/mywindoweffect.h"
#include "game/ui/zenkacheckbox.h"

namespace zenka {

class BackpackModel;
class HuntingPointModel;
class ImageGuiderModel;
class MiniLoader;

class TopFightItem : public MouseIntractiveSprite {   // a stage
public:
    static constexpr float WIDTH = 208, HEIGHT = 200;

    explicit TopFightItem(TopFightVO* stage);
    void setState();   // as its stage is now

    const Ref<TopFightVO> vo;

private:
    static const Layout LAYOUT;

    Image *normal_ = nullptr, *passed_ = nullptr, *disabled_ = nullptr, *parent_ = nullptr;
    MiniLoader* pic = nullptr;
    Label* txtName = nullptr;
};

class TopFightDetail : public MyWindowEffect {   // what a stage brings, and the way into it
public:
    TopFightDetail();
    void setVO(const TopFightVO& stage);

    GpuReelButton* chanageButton = nullptr;

private:
    static const Layout LAYOUT;
    void loadMap();
    void onHideComplete() override;

    int mapId_ = 0;
    MiniLoader* map_ = nullptr;
    Label *gold_ = nullptr, *exp_ = nullptr, *stamina_ = nullptr;
    Display* drops_ = nullptr;
};

namespace elite {

class SaoDangSelectorView : public MyWindowEffect {   // names the stages that a sweep will cover
public:
    SaoDangSelectorView();
    void injectData(TopFightListVO* chapter);

    Ref<TopFightListVO> topFightListVO;
    GpuReelButton* startSaoDangButton = nullptr;
    ZenkaCheckBox* chuShouCheck = nullptr;   // sells what is found

private:
    static const Layout LAYOUT;
    void onHideComplete() override { setVisible(false); }   // it comes again

    Display* saodangList = nullptr;
};

}   // namespace elite

class TopFightView : public UltimateEditionBaseView {
public:
    int imageGuiderID() const override;
    void showChapter(TopFightListVO* chapter);
    void showStates();                // of the cells, and whether there is something to sweep
    void pointAt(std::size_t cell);   // a link has led here
    void hideArrow();

    Ref<TopFightListVO> topFightListVO;
    GpuReelButton *topFightPreButton = nullptr, *topFightNextButton = nullptr, *btnClear = nullptr;

private:
    static const Layout LAYOUT;
    void $createChildren() override;

    Label* txtCurrentScene = nullptr;
    Display* list = nullptr;
    FrameClip* arrow_ = nullptr;
};

class TopFightItemMediator : public Mediator<TopFightItem> {
public:
    TopFightItemMediator() { listen(view, TopFightItem::ONMOUSECLICK, &TopFightItemMediator::onTap); }

private:
    void onTap();
    void onChallenge();
    void onDispose() override;

    Ref<TopFightDetail> top;
    Inject<BackpackModel> backpackModel;
    Inject<HuntingPointModel> huntingPointModel;
    Inject<UserModel> userModel;
};

class TopFightMediator : public UltimateEditionBaseMediator<TopFightView> {
public:
    TopFightMediator();
    void resetChapter();   // the one that is shown, for its price; no button asks for it

private:
    void onResourceLoaded() override;
    void goTo(int page);
    void onPrevious() { goTo(currentPage - 1); }
    void onNext() { goTo(currentPage + 1); }
    void showAgain();

    void onWon(int mapId);
    void onReset(const Value& reply);

    void onClear();
    void onSweep();
    void onSwept(const Value& reply);
    void onDispose() override;

    int currentPage = -1;
    Ref<elite::SaoDangSelectorView> saodangWindow;

    Inject<TopFightModel> topFightModel;
    Inject<BackpackModel> backpackModel;
    Inject<ImageGuiderModel> imageGuiderModel;
};

// Runs once when the main module starts.
class TopFightStartCommand : public Command {
public:
    void run();
};

}   // namespace zenka
