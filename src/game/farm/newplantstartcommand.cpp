#include "game/farm/newplantstartcommand.h"

#include "game/farm/newplantview.h"
#include "game/farm/onefieldview.h"
#include "game/farm/plantoperateboard.h"
#include "game/ui/featurewindows.h"

namespace zenka {

namespace {

class FarmCommand : public Command {
protected:
    Inject<PlantModel> plantModel;
};

class PlantCommand : public FarmCommand {
public:
    void run(const FieldAndItem& what) { plantModel->sendPlant(what.fieldId, what.itemId); }
};

class PlantFertilizeCommand : public FarmCommand {
public:
    void run(const FieldAndItem& what) { plantModel->sendFertilize(what.fieldId, what.itemId); }
};

class PlantGainCommand : public FarmCommand {
public:
    void run(int fieldId) { plantModel->sendGain(fieldId); }
};

class PlantOpenFeild : public FarmCommand {
public:
    void run(const FieldVo& field) { plantModel->sendOpenField(field); }
};

class PlantShowUICommand : public FarmCommand {
public:
    void run() {
        plantModel->joinToTimeMgr();
        if (!plantModel->isFriendHome) fuzzletModel->initPetData();
    }

private:
    Inject<FuzzletModel> fuzzletModel;
};

}   // namespace

void NewPlantStartCommand::run() {
    FeatureWindows::getInstance()->add<NewPlantView>();
    context->mediate<NewPlantMediator>();
    context->mediate<OneFieldMediator>();
    context->mediate<PlantOperateBoardMediator>();
    context->mediate<OneSeedMediator>();
    context->command<PlantFertilizeCommand>(here, PlantBoardEvent::FERTILIZE);
    context->command<PlantGainCommand>(here, PlantBoardEvent::CLICKMATUREFIELD);
    context->command<PlantCommand>(here, PlantBoardEvent::PLANT);
    context->command<PlantOpenFeild>(here, PlantBoardEvent::OPENFIELD);
    context->command<PlantShowUICommand>(here, PlantBoardEvent::SHOWUI);
    context->command<PlantShowUICommand>(here, PlantBoardEvent::UPDATE);
}

}   // namespace zenka
