// The way into the campaign: a painted map of fourteen regions, open as far as the player has come. A region shows its
// stage points, a point opens the window of its stages, and from there the battles start. Opened from the town's gate, by
// jump links, and again after a battle.
#pragma once

#include "game/campaign/huntingpointmodel.h"
#include "game/ui/basepopuppanel.h"
#include "game/ui/guirdstarbutton.h"
#include "game/ui/layout.h"
#include "game/ui/modulemediator.h"
#include "game/ui/mouseintractive.h"

namespace zenka {

class GuiderModel;
class HuntingGroundModel;
class MapPointDetailWindow;
class SmallMapPoint;
class SmallMapView;

// A panel of the size of the screen, which fades in and out.
class NewHuntingFullScreenPopupPanelForOpenScreen : public BasePopupPanelForOpenScreen, public GuideHost {
public:
    static constexpr float gap = 16;   // from the screen's corner

    NewHuntingFullScreenPopupPanelForOpenScreen();

    virtual void onLoadComplete();
    void showOut() override;
    float getViewWidth() const override;
    float getViewHeight() const override;

protected:
    virtual void onHideComplete() { onShowOuted(); }

    Display* containerSprite = nullptr;   // none until the resources are there

private:
    void onLeaving() { removeGuiderMC(); }

    bool leaving_ = false;
};

class WorldMapPointNew : public Display {   // a region on the map
public:
    static constexpr EventName<int> CHOSEN{"worldMapPointChosen"};   // its number; goes up

    enum State { PASSED, CURRENT, LOCKED };

    explicit WorldMapPointNew(int region);
    void setState(State state);

    const int index;   // 1 to 14

private:
    void onDown() { mapBg->setFrame(1); }
    void onUp() { mapBg->setFrame(0); }
    void onChosen() { raiseUp(CHOSEN, int(index)); }

    FrameClip *mapBg, *mapName;   // the picture is seen under a finger alone
    Image* statusIcon;
    FrameClip* marker_;
    MouseIntractiveSprite* hitAreaMC;
};

class WorldMapUINew : public MouseIntractiveSprite {   // the map, which the player drags
public:
    static constexpr int REGIONS = 14;

    WorldMapUINew();
    void fit(float screenWidth, float screenHeight);   // covers the screen, and stays within its picture
    WorldMapPointNew* mapBut(int region) const { return points_[static_cast<std::size_t>(region - 1)]; }
    void showRegions(bool isShown) const;   // their names, badges and the marker

    bool guidering = false;   // the guide points at something: the map stands still

protected:
    void onMouseMoveFar() override;
    void onMouseMove() override;

private:
    void keepWithin();

    std::array<WorldMapPointNew*, REGIONS> points_{};
    Point dragged_;   // where the finger was last
    float screenWidth_ = 0, screenHeight_ = 0;
};

class WorldMapViewNew : public NewHuntingFullScreenPopupPanelForOpenScreen {
public:
    static constexpr EventName<> CLOSEBUTTONCLICK{"CLOSEBUTTONCLICK"};   // back, while no region is open

    void onLoadComplete() override;

    // A region that was opened by the last battle is shown off; otherwise the one that the caller asked for opens.
    void setButState(int current, bool isFindNewMap);
    void showWorldMapView();
    void showSmallMapView(int region);
    void showMapPointDetailWindow(int region, int point, const HuntingPointModel::Points& stages);
    void clear();   // closes the window of the stages
    void showKaiQiEffect();
    void setGuidering(bool guidering) { ui->guidering = guidering; }

    WorldMapUINew* ui = nullptr;
    SmallMapView* smallMapview = nullptr;   // these two are made when they are first needed
    MapPointDetailWindow* mapPointDetailWindow = nullptr;
    GpuReelButton* btnClose = nullptr;

private:
    static const Layout LAYOUT;
    void onResize() override;
    void onReturn();
    void onPoint(const SmallMapPoint& point);

    NineSlice* frame_ = nullptr;
};

class WorldMapMediatorNew : public BaseModuleMediator<WorldMapViewNew> {
public:
    WorldMapMediatorNew() { load({.group = "huntingGround", .name = "猎场", .atlas = "ui_huntingGround_gpu"}); }

private:
    void onResourceLoaded() override;
    void onRegion(int region);
    void close();
    void onDispose() override;

    Inject<HuntingGroundModel> huntingGroundModel;
    Inject<GuiderModel> guiderModel;
};

}   // namespace zenka
