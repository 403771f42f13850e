// The mediator's other half: each battle is a module of its own, made when the player enters and gone when he leaves. The
// town stays below it.
#include "game/common/battletomoduleevent.h"
#include "game/common/huntinggroundevent.h"
#include "game/common/zenkaconfig.h"
#include "game/player/battledatavo.h"
#include "game/player/guidermodel.h"
#include "game/player/guiderstatus.h"
#include "game/resources/moduleresourceloader.h"
#include "game/shell/zenkamainmediator.h"
#include "game/ui/featurewindows.h"
#include "game/ui/pointoutfloatflash.h"
#include "runtime/base/errors.h"

#include <algorithm>

namespace zenka {

class WorldMapViewNew;

struct ZenkaMainMediator::BattleKind {
    const char *group, *name;   // of its resources
    const MakeBattle& make;
    const EventName<>&created, &loaded, &left;
    void (ZenkaMainMediator::*enter)();   // hands over what the battle is about
    void (ZenkaMainMediator::*back)();    // what the player comes back to
};

const ZenkaMainMediator::BattleKind ZenkaMainMediator::BATTLE{"battleprogram",
                                                              "战斗主程序",
                                                              makeBattle,
                                                              BattleToModuleEvent::BATTLEFIELDCREATOVER,
                                                              HuntingGroundEvent::RESOURCE_LOADED_BATTLE,
                                                              BattleToModuleEvent::OUTFROMBATTLEFIELD,
                                                              &ZenkaMainMediator::enterBattle,
                                                              &ZenkaMainMediator::backFromBattle};

const ZenkaMainMediator::BattleKind ZenkaMainMediator::REPLAY{"battleprogrampvp",
                                                              "PVP战斗主程序",
                                                              makeReplay,
                                                              BattlePVPToModuleEvent::BATTLEPVPFIELDCREATOVER,
                                                              HuntingGroundEvent::RESOURCE_LOADED_BATTLE_PVP,
                                                              BattlePVPToModuleEvent::OUTFROMBATTLEPVPFIELD,
                                                              &ZenkaMainMediator::enterReplay,
                                                              &ZenkaMainMediator::backFromReplay};

void ZenkaMainMediator::hostBattles() {
    listen(everywhere, HuntingGroundEvent::ENTER_TO_BATTLE, &ZenkaMainMediator::onBattle);
    listen(everywhere, HuntingGroundEvent::ENTER_TO_BATTLE_PVP, &ZenkaMainMediator::onReplay);
}

void ZenkaMainMediator::onBattle(BattleDataVo& battle) {
    if (!host(BATTLE)) return;
    battleData_ = &battle;
    load();
    if (battle.isFirst) ModuleResourceLoader::loadByModule("battleprogramFirst");   // the battle does not wait for it
}

void ZenkaMainMediator::onReplay(const Value& fight) {
    if (!host(REPLAY)) return;
    fight_ = fight;
    load();
}

// One at a time. While its program is on its way, a second tap may come before the loading covers the button.
bool ZenkaMainMediator::host(const BattleKind& kind) {
    if (!kind.make) {
        tell("功能暂未开放");
        return false;
    }
    if (hosted_ == &kind && !battleDisplayObj_) return false;
    if (hosted_) {
        writeTrace("a battle runs already");
        return false;
    }
    hosted_ = &kind;
    return true;
}

void ZenkaMainMediator::load() {
    ModuleResourceLoader::loadByModule(hosted_->group, bind(&ZenkaMainMediator::onProgram), hosted_->name, true,
                                       bind(&ZenkaMainMediator::onNoProgram));
}

// A new player's first battle is part of the guide, which goes on without it.
void ZenkaMainMediator::onNoProgram() {
    hosted_ = nullptr;
    if (!battleData_ || !battleData_->isFirst) return;
    guiderModel->activation(GuiderStatus::LEAVE_BATTLE);
    guiderModel->checkGuiderPoint();
    showTown();
}

void ZenkaMainMediator::onProgram() {
    listen(everywhere, hosted_->loaded, &ZenkaMainMediator::onResources, {.once = true});
    battleDisplayObj_ = hosted_->make();
    Display* const layer = hosted_ == &BATTLE ? static_cast<Display*>(view->LAYER_POP) : view;
    layer->addChild(battleDisplayObj_);
    listen(battleDisplayObj_, hosted_->created, &ZenkaMainMediator::onField, {.once = true});
}

void ZenkaMainMediator::onField() {
    listen(battleDisplayObj_, hosted_->left, &ZenkaMainMediator::onLeft, {.once = true});
    (this->*hosted_->enter)();
}

void ZenkaMainMediator::enterBattle() { everywhere->raise(BattleToModuleEvent::ENTERTOBATTLEFIELD, *battleData_); }
void ZenkaMainMediator::enterReplay() { everywhere->raise(BattlePVPToModuleEvent::ENTERTOBATTLEPVPFIELD, fight_); }

void ZenkaMainMediator::onResources() {
    battleDisplayObj_->setBelow(Display::Below::IS_HIDDEN);
    view->hideChat();
}

void ZenkaMainMediator::onLeft() {
    const BattleKind& kind = *std::exchange(hosted_, nullptr);
    unlisten(everywhere, kind.loaded, &ZenkaMainMediator::onResources);   // who leaves early has not seen it
    const Ref<Display> battle = std::exchange(battleDisplayObj_, nullptr);
    battle->parent()->removeChild(battle);
    battle->dispose();
    (this->*kind.back)();
}

void ZenkaMainMediator::showTown() {
    view->setVisible(true);
    view->showChat();
}

void ZenkaMainMediator::backFromBattle() {
    guiderModel->activation(GuiderStatus::LEAVE_BATTLE);
    guiderModel->checkGuiderPoint();
    showTown();
    everywhere->raise(HuntingGroundEvent::HUNTING_BACK_TO_WORLDMAP);   // here the guide may decide for the town

    constexpr int ROWS_IN_TOWN[] = {20, 49, 71, 102};   // of the guide: it goes on there
    const int region = ZenkaConfig::getInstance()->returnToMapID;
    if (region == -1 || std::ranges::count(ROWS_IN_TOWN, GuiderModel::flag())) return;
    if (!std::exchange(GuiderModel::backToDesktop, false))
        FeatureWindows::getInstance()->open<WorldMapViewNew>({region});
}

void ZenkaMainMediator::backFromReplay() {
    showTown();
    everywhere->raise(HuntingGroundEvent::END_BATTLE_PVP);
}

}   // namespace zenka
