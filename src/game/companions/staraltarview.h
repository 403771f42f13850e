// The star altar as a constellation: the player lights its ten points one after another with star stones, and then the next
// constellation comes. Opened from the altar in the town and by jump links.
#pragma once

#include "game/common/imageguiderevent.h"
#include "game/companions/totemmodel.h"
#include "game/ui/modulemediator.h"
#include "game/ui/mouseintractive.h"

namespace zenka {

class GuiderModel;
class ImageGuiderModel;

struct StarAltarEvent {                                                // go up to the view
    static constexpr EventName<int> UP_LEVEL{"star_altar_up_level"};   // the point that is asked for, 1 to 10
    static constexpr EventName<> UPGRADE{"star_altar_upgrade"};        // the next grade
};

class StarAltarPoint : public MouseIntractiveSprite {
public:
    explicit StarAltarPoint(int index);
    void update(bool isLit, bool animated = false);

protected:
    void onMouseClick() override;

private:
    static const Layout LAYOUT;
    void onLit();

    const int index_;
    bool isLit_ = false;
    FrameClip *icon = nullptr, *lighting = nullptr, *shining = nullptr;
};

class StarAltarMView : public Display {   // one constellation
public:
    static constexpr int POINTS = 10;

    StarAltarMView();
    void setCurrentPoint(int index);   // all up to this one are lit; -1: none
    StarAltarPoint* getPoint(int index) const { return points_[static_cast<std::size_t>(index)]; }

private:
    std::array<StarAltarPoint*, POINTS> points_{};
    int last_ = 0;
};

class NewStarAltarView : public UltimateEditionBaseView {
public:
    int imageGuiderID() const override { return ImageGuiderModuleConst::XXJT; }

    struct State {
        int litIndex;            // the last lit point; -1: none
        const TotemInfo* next;   // none when everything is lit
        int nextIndex;           // its point
        std::string condition;   // what it takes, as markup
        int stones;
    };
    void update(const State& state);
    void showTotals(const TotemInfo& totals);
    void gradeUp(const Callback<>& done);   // the next constellation slides in
    bool isGrading() const { return grading_; }

    GpuReelButton* activatedButton = nullptr;

private:
    static const Layout LAYOUT;
    void $createChildren() override;
    void onSlid(const Callback<>& done);
    void placeHint(int index);

    Display *sky_ = nullptr, *slide_ = nullptr, *hint_ = nullptr;
    Image* hintLine_ = nullptr;
    Label *stones_ = nullptr, *top = nullptr, *below = nullptr, *names_ = nullptr, *totals_ = nullptr;
    StarAltarMView* current_ = nullptr;
    bool grading_ = false;
};

class NewStarAltarViewMadiater : public UltimateEditionBaseMediator<NewStarAltarView> {
public:
    NewStarAltarViewMadiater() { load({.group = "starAltar", .name = "星象图腾", .atlas = "ui_starAltar_gpu"}); }

private:
    void onResourceLoaded() override;
    void show();
    void draw(bool wasLit);
    void onLit() { draw(true); }
    void onGrade();
    void slide();
    void onActivate();
    void lightPoint(int point);
    void upgrade();
    bool isAffordable(const TotemInfo& next);
    void onRefused(const Value& reply);
    void onClose();

    const TotemVo* altar() const;
    const TotemInfo* next() const;
    int stones() const;

    Inject<TotemModel> totemModel;
    Inject<BackpackModel> bagModel;
    Inject<GuiderModel> guiderModel;
    Inject<ImageGuiderModel> imageGuiderModel;
};

// Runs once when the main module starts.
class NewStarAltarStartCommand : public Command {
public:
    void run();
};

}   // namespace zenka
