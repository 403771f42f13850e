// The happy jar: a tap draws a prize, which appears when the jar has been shaken. Each sixth one comes in two halves.
// Opened from the activity hub and by jump links.
#pragma once

#include "game/events/happybreakjarmodel.h"
#include "game/ui/itemicon.h"
#include "game/ui/mywindoweffect.h"
#include "runtime/controls/button.h"

namespace zenka {

class BreakJarRewardItem : public Display {   // one prize, with its name below it
public:
    BreakJarRewardItem();
    void setData(const BreakJarAwardVO& prize, double count);

private:
    static const Layout LAYOUT;
    ItemIcon* icon = nullptr;
    Label* name_ = nullptr;
};

class BreakJarShows : public BaseSmallPopupPanel {   // what the jar may hold
public:
    explicit BreakJarShows(std::span<const Ref<const BreakJarAwardVO>> prizes);
};

class BreakJarView : public BaseSmallPopupPanel {
public:
    BreakJarView();

    // From a tap on the jar to the prize, and back.
    void wait(int draws);
    void shake(const Callback<>& done);   // the game takes no touches meanwhile
    void reveal(int draws);
    void setPrize(const BreakJarAwardVO& prize, bool isDouble);   // its cells appear with reveal()
    void setRollingName(const std::string& markup) { awardItemName->setMarkup(markup); }

    Button* jar = nullptr;
    GpuReelButton *btnOk = nullptr, *btnViewReward = nullptr;

private:
    static const Layout LAYOUT;
    void setWorshipTimes(int draws);

    Image* wish = nullptr;
    Display *worshipX2 = nullptr, *time = nullptr, *tip = nullptr, *timeFill = nullptr;
    Label* awardItemName = nullptr;
    BreakJarRewardItem *first = nullptr, *second = nullptr;
    int cells_ = 0;   // that the prize fills
};

class BreakJarMediator : public Mediator<BreakJarView> {
public:
    BreakJarMediator();

private:
    void draw();
    void onStart();
    void onPrize();
    void onShaken();
    void roll();
    void onOk() { view->wait(model->breakJarTimes); }
    void showPrizes();

    std::vector<std::string> names_;   // as markup
    std::size_t rolled_ = 0;
    std::string notice_;

    Inject<HappyBreakJarModel> model;
    Inject<BackpackModel> bagModel;
};

// Runs once when the main module starts.
class BreakJarStartCommand : public Command {
public:
    void run();
};

}   // namespace zenka
