#include "game/tutorial/firstguidestartcommand.h"

#include "game/campaign/huntingpointmodel.h"
#include "game/common/gameclock.h"
#include "game/common/guiderevent.h"
#include "game/common/maingroundevent.h"
#include "game/common/taskevents.h"
#include "game/common/zenkastage.h"
#include "game/player/checkmodel.h"
#include "game/player/guidermodel.h"
#include "game/player/uservo.h"
#include "game/resources/moduleresourceloader.h"
#include "game/tables/staticinfomanager.h"
#include "game/tutorial/asidemovie.h"
#include "game/tutorial/chooseroleview.h"
#include "game/tutorial/gnewfuncopenedview.h"
#include "game/tutorial/gudialog.h"
#include "game/tutorial/wayfinger.h"
#include "game/ui/popupmanager.h"
#include "runtime/device/program.h"
#include "runtime/display/input.h"

namespace zenka {

namespace {

constexpr double TO_STORY = 0.1;                                        // seconds, after a battle has loaded
constexpr double MOMENT = 0.5;                                          // finger and notices come back sooner
constexpr int LEVEL_REACHED = 1;                                        // type of a talk
constexpr const char* STRENGTHENING = "4004";                           // a task opens it, never a stage
constexpr int FIRST_WITH_GUIDE = 5000, BEHIND_LAST_WITH_GUIDE = 6000;   // features that have a guide of their own

}   // namespace

GuiderLayerMediator::GuiderLayerMediator() {
    listen(everywhere, HuntingGroundEvent::RESOURCE_LOADED_BATTLE, &GuiderLayerMediator::onBattleLoaded);
    listen(here, HuntingGroundEvent::HUNTING_MAP_DATA_CHANGE, &GuiderLayerMediator::onStagePassed);
    listen(everywhere, HuntingGroundEvent::HUNTING_BACK_TO_WORLDMAP, &GuiderLayerMediator::onBack);
    listen(everywhere, TaskEvent::FINISH_TASK_BUILD, &GuiderLayerMediator::onTaskFinished);
    listen(everywhere, UserMEvent::USER_LV_UP, &GuiderLayerMediator::onLevelUp);
}

// A story that waits for the battle is told over it.
void GuiderLayerMediator::onBattleLoaded() {
    view->stage()->clock->after(TO_STORY, bind(&GuiderLayerMediator::tellStory));
}

void GuiderLayerMediator::tellStory() {
    if (GuiderModel::getCurrentGuiderCode() == GuiderModel::SHOW_NEW_DIALOG) guiderModel->checkGuiderPoint();
}

void GuiderLayerMediator::onStagePassed(const HuntingPointVo& stage) { level_id = std::to_string(stage.id); }

// The player lands in the town and is told of one feature; those that open with it have their buttons, too.
void GuiderLayerMediator::onBack() {
    guiderModel->checkGuiderPoint();   // in the battle it has waited
    const std::string passed = std::exchange(level_id, "");
    if (passed.empty()) return;

    std::vector<Ref<const OpenListInfo>> opened;
    for (const auto& [id, row] : StaticInfoManager::getInstance()->openListInfoDic)
        if (std::to_string(row->levelId) == passed && row->id != STRENGTHENING) opened.push_back(row);
    if (opened.empty()) return;

    GuiderModel::backToDesktop = true;
    for (const auto& feature : opened) everywhere->raise(MainGroundEvent::SHOW_FUNCTION_ICON_TO_BAR, feature->id);
    if (!startGuideOf(*opened.front())) open(*opened.front());
}

// True for a feature that has, or could have, a guide of its own in place of the banner.
bool GuiderLayerMediator::startGuideOf(const OpenListInfo& feature) {
    const int id = toInt(readNumber(feature.id));
    if (id < FIRST_WITH_GUIDE || id >= BEHIND_LAST_WITH_GUIDE) return false;
    for (const auto& [flag, row] : StaticInfoManager::getInstance()->guiderListInfoDic) {
        if (row->function_id != feature.id) continue;
        GuiderModel::setStep(row->step);
        guiderModel->checkGuiderPoint();
        break;
    }
    return true;
}

void GuiderLayerMediator::onTaskFinished(const std::string& taskId) {
    for (const auto& [id, row] : StaticInfoManager::getInstance()->openListInfoDic) {
        if (row->taskId != taskId) continue;
        everywhere->raise(MainGroundEvent::SHOW_FUNCTION_ICON_TO_BAR, row->id);
        open(*row);
    }
}

void GuiderLayerMediator::open(const OpenListInfo& feature) {
    everywhere->raise(GuiderEvent::OPEN_NEW_FUNCTION, {{"id", feature.id}});
}

// At some levels a neighbour has something to say.
void GuiderLayerMediator::onLevelUp(const UserVo& user) {
    for (const auto& [id, row] : StaticInfoManager::getInstance()->storyTriggeInfoDic)
        if (row->type == LEVEL_REACHED && row->value.asInt() == user.userLv) return speak(row->dialogId, false);
}

// He waits until the player has had the town to himself for a moment: a story that is told over another one is lost.
void GuiderLayerMediator::speak(int dialogId, bool wasFree) {
    const bool isFree = isTownFree();
    if (!isFree || !wasFree) return gameClock()->after(MOMENT, bind(&GuiderLayerMediator::speak, dialogId, isFree));
    everywhere->raise(GuiderEvent::ADD_DIALOG, {{"dialogId", dialogId}, {"isRunGuider", false}});
}

// No window, battle or banner lies over it, and above all layers there is no notice and no finger of the guide.
bool GuiderLayerMediator::isTownFree() const {
    const Point middle = Core::stage()->toWindow({screenWidth() / 2, screenHeight() / 2});
    const Display* const met = program()->loop->input->met(middle);
    return met && met->isWithin(apps->LAYER_MAIN) && apps->isWithin(Core::stage()->children().back());
}

// ---- rows of the guide

void PlayGuMovieCommand::run() {
    GuiderModel::nextFlag();
    guiderModel->checkGuiderPoint();
}

// A closed feature is asked for again whenever the guide looks at its row. What a won wave opens waits for the way home, or
// its story would be told over the rewards.
void CheckFunctionOpenCommand::run(const Value& row) {
    const Value id = row["functionId"];
    const bool isInBattle = !apps->LAYER_OPRATE->visible();
    if (!id.has() || isInBattle || !checkModel->checkFunctionOpen(id.asText())) return;
    GuiderModel::nextFlag();
    guiderModel->checkGuiderPoint();
}

void ShowRoleViewCommand::run() {
    if (!roleView.get()) roleView = PopupManager::getInstance()->showTopPanel<ChooseRoleView>({.urgent = true});
}

// What comes next is for the time after the battle.
void StartUpHuaLiZhanDou::run() {
    huntingPointModel->enterToFirstBattle();
    GuiderModel::nextFlag();
}

void GuiderLoadFirstBattleCommand::run() {
    static bool isLoading = false;
    if (std::exchange(isLoading, true)) return;
    for (const char* group : {"battleprogram", "battleprogramFirst"})
        ModuleResourceLoader::loadByModule(group, {}, "", false);
}

void DispDragHeroGCommand::run() { everywhere->raise(GuiderEvent::SHOW_DRAG_HERO); }
void SkillDragCommand::run() { everywhere->raise(GuiderEvent::SHOW_SKILL_DRAG); }

// ---- the start

void FirstGuideStartCommand::run() {
    context->command<AddGuMovie>(everywhere, GuiderEvent::ADD_MOVIE);
    context->command<PlayGuMovieCommand>(everywhere, GuiderEvent::PLAY_MOVIE);
    context->command<AddGuDialogCommand>(everywhere, GuiderEvent::ADD_DIALOG);
    context->command<AddOpenMovieCommand>(everywhere, GuiderEvent::OPEN_NEW_FUNCTION);
    context->command<StartUpHuaLiZhanDou>(everywhere, GuiderEvent::STARTUP_HUALIZHANDOU);
    context->command<GuiderLoadFirstBattleCommand>(everywhere, GuiderEvent::LOAD_HUALIZHANDOU);
    context->command<ShowRoleViewCommand>(everywhere, GuiderEvent::SHOW_HERO_SELECTING);
    context->command<CheckFunctionOpenCommand>(everywhere, GuiderEvent::CHECK_FUNCTION_OPEN);
    context->command<DispDragHeroGCommand>(everywhere, GuiderEvent::DISPLAY_DRAG_HERO_GUIDE);
    context->command<SkillDragCommand>(everywhere, GuiderEvent::SKILL_DRAG);

    context->mediate<GuDialogMediator>();
    context->mediate<GNewFuncOpenedViewMediator>();
    context->mediate<ChooseRoleMediator>();
    context->mediate<GuiderLayerMediator>();
    context->get<WayFinger>();   // points from now on
    apps->addChildAt(apps->LAYER_GUIDER, apps->indexOf(apps->LAYER_STORY));
}

}   // namespace zenka
