// What a won wave has brought. After the last one, closing the panel ends the battle. Hero dungeons have one without
// heroes.
#pragma once

#include "game/battle/core/userdatamodel.h"
#include "game/ui/guirdstarbutton.h"
#include "game/ui/itemicon.h"
#include "runtime/display/image.h"

namespace zenka {
class GuiderModel;
class UserModel;
}   // namespace zenka

namespace zenka::battle {

struct FailureHandlerEvent : BaseEvent {
    static constexpr EventName<> FAILURE_SHOW{"failureShow"};   // everywhere: waves no longer start by themselves
};

class CrossHeroItemUI : public HeroQualityIcon {
public:
    CrossHeroItemUI();
    void showGain(unsigned gained, const HeroVo& hero, bool rose);   // his experience, after he has got it
    void fill(double delay);                                         // his bar, from where it was
    StrokeLabel* txtInfo = nullptr;

private:
    Quad* fill_ = nullptr;
    float share_ = 0;   // of the bar that is full in the end
    StrokeLabel* rose_ = nullptr;
};

// Both panels; they differ in what this says.
class WaveWonView : public Display, public GuideHost {
public:
    struct Kind {
        bool heroes;
        const char *gold, *drops;   // fields of the reply
        bool emptyDrops;            // drops of nothing are shown, too
    };

    void reInitData(const HeroModel& heroes);   // after they have got their experience
    void arrive();                              // one thing after the other, the button last
    const Value& data() const { return data_; }

    GpuReelButton* btnClose = nullptr;
    MouseIntractiveSprite* backMovie = nullptr;
    Display* board = nullptr;
    Display* heroes = nullptr;
    Display* awards = nullptr;

protected:
    WaveWonView(Value reply, const Kind& kind);

private:
    void addHeroes(const HeroModel& own);
    void addAward(const std::string& picture, int count);
    void showButton();
    float counted() const { return counted_; }
    void setCounted(float share);   // the awards' numbers count up
    void onLeaving() { removeGuiderMC(); }

    const Value data_;
    const Kind& kind_;
    std::vector<int> counts_;   // of the awards
    float counted_ = 1;
};

class CrossWaveUIView : public WaveWonView {
public:
    explicit CrossWaveUIView(Value reply);
};

class HeroCrossWaveUIView : public WaveWonView {
public:
    explicit HeroCrossWaveUIView(Value reply);
};

// A tap closes the panel only after so long a rest: the last ones of a fight are meant for a skill.
constexpr double RESULT_IS_READ = 2, BUTTON_IS_MEANT = 0.6;   // seconds; beside the panel, and on its button

class CrossWaveUIMediator : public Mediator<WaveWonView> {   // of both
public:
    CrossWaveUIMediator();

private:
    void onBegin() { view->dispose(); }
    void checkStamina();
    void onTip();
    void onButton() { closeAfter(BUTTON_IS_MEANT); }
    void onBeside() { closeAfter(RESULT_IS_READ); }
    void onTouch(const Touch& touch);
    void closeAfter(double rest);
    void onOk();

    double since_ = view->stage()->clock->now();   // of the last touch
    Inject<UserDataModel> userDataModel;
    Inject<UserModel> userModel;
    Inject<HeroModel> heroModel;
    Inject<GuiderModel> guiderModel;
};

}   // namespace zenka::battle
