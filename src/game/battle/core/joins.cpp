#include "game/battle/core/loadbattleresoucecommand.h"
#include "game/battle/core/mainmediator.h"
#include "game/battle/core/selecttowerdata.h"
#include "game/battle/core/steploadermanager.h"
#include "game/battle/core/userdatamodel.h"
#include "game/battle/core/wiring.h"

namespace zenka::battle {

namespace {

class CreatUserDataCommand : public Command {
public:
    void run(BattleDataVo& battle) {
        userDataModel->tryToEnter([&] {
            const auto session = userDataModel->creatUserDataVoByCreatObj(battle);
            userDataModel->setUserDataVo(session);
        });
    }

private:
    Inject<UserDataModel> userDataModel;
};

class BeginBattleCommand : public Command {
public:
    void run() { userDataModel->beginWave(); }

private:
    Inject<UserDataModel> userDataModel;
};

}   // namespace

void joinCore(Wiring& battle) {
    battle.model<BattleHeroDataModel>(Turn::BattleHeroDataModel);
    battle.model<UserDataModel>(Turn::UserDataModel);
    battle.model<SelectTowerDataModel>(Turn::SelectTowerDataModel);
    battle.model<LoadBattleResouceCommand>(Turn::LoadBattleResouceCommand);

    battle.context->map<StepLoaderManager>();
    battle.context->mediate<MainMediator>();
    battle.context->command<CreatUserDataCommand>(battle.here, MainContextEvent::ENTERTOBATTLEFIELD);
    battle.context->command<BeginBattleCommand>(battle.here, MainContextEvent::BEGINBATTLE);
}

}   // namespace zenka::battle
