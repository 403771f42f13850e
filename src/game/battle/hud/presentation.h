// What the first battles tell, above the game and whether or not that stands still: story plots, line by line, and guides
// that have the player tap one place after another.
#pragma once

#include "game/player/uservo.h"
#include "game/ui/goesonmark.h"
#include "game/ui/miniloader.h"
#include "runtime/display/image.h"
#include "runtime/display/touch.h"
#include "runtime/text/label.h"

namespace zenka::battle {

struct PresentationEvent {   // on the FlashPresentation
    static constexpr EventName<> THE_PLOT_COMPLETE{"the_plot_complete"};
    static constexpr EventName<> SKILL_GUIDE_COMPLETE{"skill_guide"};
};

// A box at the lower left and one at the lower right take turns.
class DialogPanel : public Display {
public:
    DialogPanel();
    void update(int step, const std::string& name, const std::string& markup, const std::string& portrait);

    struct Box {
        Display* box = nullptr;
        Label* name_txt = nullptr;
        Label* dialog_txt = nullptr;
    };
    Box left, right;

private:
    const Ref<MiniLoader> portrait_ = make<MiniLoader>();
    const Ref<Display> goesOn_ = make<GoesOnMark>();
};

class ThePlotTool : public Display {
public:
    static constexpr EventName<> COMPLETE{"complete"};

    ThePlotTool();
    void start(const std::string& plot, const UserVo* player);   // the table's "dialog" has the lines

private:
    void createDialog();   // the line of this step; where there is none, the plot ends
    void onTouch(const Touch& touch);

    DialogPanel* panel_;
    std::string plot_;
    Ref<const UserVo> player_;
    int step_ = 0;
    Tap tap_{this, taps::AXIS_15};
};

class SkillGuideTool : public Display {
public:
    static constexpr EventName<> COMPLETE{"complete"};

    SkillGuideTool();
    void start(Point from, Point to, unsigned skillType);

private:
    void onTouch(const Touch& touch);

    Point to_;
    bool atEnd_ = false;
    Display *range_ = nullptr, *hint_ = nullptr;
    Tap tap_{this, taps::AXIS_15};
};

class FlashPresentation : public Display {
public:
    void startThePlot(const std::string& plot, const UserVo* player);

    void startSkillGuide(Point from, Point to, unsigned skillType, bool queued = false);
    // One after the other, and one event at the end. Lists of different lengths are an error.
    void startSkillGuideQueue(std::vector<Point> from, std::vector<Point> to, std::vector<unsigned> skillTypes = {});

private:
    void onPlotOver();
    void onGuideOver();
    void nextGuide();

    Ref<ThePlotTool> plot_;
    Ref<SkillGuideTool> guide_;
    std::vector<Point> from_, to_;
    std::vector<unsigned> skillTypes_;
    std::size_t next_ = 0;
    bool queued_ = false;
};

}   // namespace zenka::battle
