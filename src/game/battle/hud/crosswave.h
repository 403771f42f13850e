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
    StrokeLabel* txtInfo = nullptr;

private:
    Quad* fill_ = nullptr;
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
    const Value& data() const { return data_; }

    GpuReelButton* btnClose = nullptr;
    MouseIntractiveSprite* backMovie = nullptr;
    Display* heroes = nullptr;
    Display* awards = nullptr;

protected:
    WaveWonView(Value reply, const Kind& kind);

private:
    void addHeroes(const HeroModel& own);
    void addAward(const std::string& picture, const std::string& count);
    void onLeaving() { removeGuiderMC(); }

    const Value data_;
    const Kind& kind_;
};

class CrossWaveUIView : public WaveWonView {
public:
    explicit CrossWaveUIView(Value reply);
};

class HeroCrossWaveUIView : public WaveWonView {
public:
    explicit HeroCrossWaveUIView(Value reply);
};

// So long the last taps of a fight, meant for a skill, don't close its result.
constexpr double RESULT_IS_READ = 0.8;   // seconds

class CrossWaveUIMediator : public Mediator<WaveWonView> {   // of both
public:
    CrossWaveUIMediator();

private:
    void onBegin() { view->dispose(); }
    void checkStamina();
    void onTip();
    void onBeside();
    void onOk();

    const double since_ = view->stage()->clock->now();
    Inject<UserDataModel> userDataModel;
    Inject<UserModel> userModel;
    Inject<HeroModel> heroModel;
    Inject<GuiderModel> guiderModel;
};

}   // namespace zenka::battle
