// The tutorial: does what the rows of the guide ask for, and tells the player what a finished task or a stage that he has
// passed for the first time opens.
#pragma once

#include "game/common/huntinggroundevent.h"
#include "game/common/usermevent.h"
#include "game/tables/guide.h"
#include "game/ui/apps.h"
#include "runtime/module/module.h"

namespace zenka {

class CheckModel;
class ChooseRoleView;
class GuiderModel;
class HuntingPointModel;

class GuiderLayerMediator : public Mediator<GuiderLayer> {
public:
    GuiderLayerMediator();

private:
    void onBattleLoaded();
    void tellStory();
    void onStagePassed(const HuntingPointVo& stage);
    void onBack();
    void onTaskFinished(const std::string& taskId);
    void open(const OpenListInfo& feature);
    bool startGuideOf(const OpenListInfo& feature);
    void onLevelUp(const UserVo& user);
    void speak(int dialogId, bool wasFree);
    bool isTownFree() const;

    std::string level_id;   // the stage that the battle passed for the first time
    Inject<Apps> apps;
    Inject<GuiderModel> guiderModel;
};

class PlayGuMovieCommand : public Command {
public:
    void run();

private:
    Inject<GuiderModel> guiderModel;
};

class CheckFunctionOpenCommand : public Command {
public:
    void run(const Value& row);

private:
    Inject<Apps> apps;
    Inject<GuiderModel> guiderModel;
    Inject<CheckModel> checkModel;
};

class ShowRoleViewCommand : public Command {
public:
    static inline Weak<ChooseRoleView> roleView;

    void run();
};

// The scripted first battle
class StartUpHuaLiZhanDou : public Command {
public:
    void run();

private:
    Inject<HuntingPointModel> huntingPointModel;
};
class GuiderLoadFirstBattleCommand : public Command {
public:
    void run();
};

// Hints that a window shows itself
class DispDragHeroGCommand : public Command {
public:
    void run();
};
class SkillDragCommand : public Command {
public:
    void run();
};

// Runs once when the main module starts.
class FirstGuideStartCommand : public Command {
public:
    void run();

private:
    Inject<Apps> apps;
};

}   // namespace zenka
