// The HUD, last part: the first battle of a new player, which plays by a script; the lessons on big skills in the first
// stages; and where the guide's finger points.
#include "game/battle/hud/battleguilderview.h"
#include "game/battle/hud/battlemainuimediator.h"
#include "game/battle/map/effects.h"
#include "game/battle/map/gamemapevent.h"
#include "game/player/guidermodel.h"
#include "game/player/usermodel.h"
#include "runtime/device/program.h"
#include "runtime/display/input.h"

namespace zenka::battle {

namespace {

// Seconds of the first battle
constexpr double TO_DIALOG_1 = 3, TO_START = 2, TO_DIALOG_2 = 19, TO_DIALOG_3 = 7, TO_THE_END = 3;
constexpr Point FIRST_STRIKE{410, 355};

// In these stages the player is shown a skill in every wave, and then it strikes.
struct SkillLesson {
    int map;
    double buttons, begins;   // seconds after the wave has started
    void (BattleGuilderView::*show)(const Callback<>& done);
    int place;                    // of the skill, from 0
    std::vector<Point> through;   // for a skill that needs more than one point
    Point target;
};
const SkillLesson LESSONS[] = {
    {1, 7, 9, &BattleGuilderView::showJinengTip1_1, 0, {}, {410, 355}},
    {2, 10, 12, &BattleGuilderView::showJinengTip1_2, 1, {}, {380, 305}},
    {4, 15, 17, &BattleGuilderView::showJinengTip1_4, 3, {{780, 440}, {100, 440}}, {100, 440}},
};

const SkillLesson* lessonOf(int map) {
    const auto found = std::ranges::find(LESSONS, map, &SkillLesson::map);
    return found == std::end(LESSONS) ? nullptr : found;
}

}   // namespace

// ---- the first battle

void BattleMainUIMediator::hideForFirstBattle() {
    ui().exitFunctionBar->setVisible(false);
    ui().hideBeginFunctionBar();
    ui().playerMsgBar->setVisible(false);
    ui().waveLayer->setVisible(false);
}

void BattleMainUIMediator::startFirstBattle() {
    program()->loop->input->lockTouches(this);
    after(TO_DIALOG_1, bind(&BattleMainUIMediator::showDialog1));
}

void BattleMainUIMediator::showDialog1() {
    BattleGuilderView::getInstance()->showDialog1(userModel->userVo(), bind(&BattleMainUIMediator::onDialog1Over));
}

void BattleMainUIMediator::onDialog1Over() {
    after(TO_START, bind(&BattleMainUIMediator::pressStart));
    after(TO_DIALOG_2, bind(&BattleMainUIMediator::showDialog2));
}

void BattleMainUIMediator::showDialog2() {
    BattleGuilderView::getInstance()->showDialog2(bind(&BattleMainUIMediator::onDialog2Over));
}

void BattleMainUIMediator::onDialog2Over() {
    castAt(0, FIRST_STRIKE);
    after(TO_DIALOG_3, bind(&BattleMainUIMediator::showDialog3));
}

void BattleMainUIMediator::showDialog3() {
    BattleGuilderView::getInstance()->showDialog3(bind(&BattleMainUIMediator::onDialog3Over));
}

// Now the player paints.
void BattleMainUIMediator::onDialog3Over() {
    program()->loop->input->unlockTouches(this);
    UserSkillVO* const skill = view->bigEffectButtonList->skillAt(1);
    if (!skill) return;
    everywhere->raise(GameMapViewEvent::START_DAZHAO_6, *skill);
    view->bigEffectButtonList->useCD(skill->skill_id);
}

void BattleMainUIMediator::onFirstBattleOver() {
    program()->loop->input->unlockTouches(this);
    after(TO_THE_END, bind(&BattleMainUIMediator::leaveFirstBattle));
}

// ---- lessons

double BattleMainUIMediator::giveSkillLesson() {
    constexpr double IN_FIRST_BATTLE = 15, OTHERWISE = 1;
    if (session().isFirst) return IN_FIRST_BATTLE;
    const SkillLesson* const lesson = lessonOf(session().levelId());
    if (!lesson) return OTHERWISE;
    program()->loop->input->lockTouches(this);
    after(lesson->begins, bind(&BattleMainUIMediator::showSkillLesson));
    return lesson->buttons;
}

void BattleMainUIMediator::showSkillLesson() {
    (BattleGuilderView::getInstance()->*lessonOf(session().levelId())->show)(
        bind(&BattleMainUIMediator::onSkillLessonOver));
}

void BattleMainUIMediator::onSkillLessonOver() {
    const SkillLesson& lesson = *lessonOf(session().levelId());
    program()->loop->input->unlockTouches(this);
    castAt(lesson.place, lesson.target, lesson.through);
}

// Strikes for the player; nothing if no skill is in this place.
void BattleMainUIMediator::castAt(int place, Point target, const std::vector<Point>& through) {
    UserSkillVO* const skill = view->bigEffectButtonList->skillAt(place);
    if (!skill) return;
    view->bigEffectButtonList->useCD(skill->skill_id);
    const auto aim = make<BigEffectTargetVO>();
    aim->bigeffectVO = skill;
    aim->targetPoint = target;
    aim->pointList = through;
    for (const Point& point : through) everywhere->raise(BattleMainUIEvent::GUIDADDTARGETPOINT33, point);
    everywhere->raise(BattleMainUIEvent::BALLET_BIG, *skill, aim.get());
}

// ---- the guide's finger

void BattleMainUIMediator::pointAtStart() {
    if (startGuide_.isPointing() || !GuiderModel::checkCurrentGuiderCode("beginFunctionBar.btn_begin")) return;
    startGuide_.addGuiderMc(ui().beginFunctionBar->btn_begin);
}

// At its button, once it is ready.
void BattleMainUIMediator::pointAtSkill() {
    const UserSkillVO* const first = view->bigEffectButtonList->skillAt(0);
    if (!first || !GuiderModel::checkCurrentGuiderCode("bigEffectButtonList.bigEffectCell")) return;
    if (view->bigEffectButtonList->CDIsOK(first->skill_id))
        return skillGuide_.addGuiderMc(view->bigEffectButtonList->buttonAt(0));
    GuiderModel::nextFlag();
    skillGuide_.removeGuiderMC();
}

void BattleMainUIMediator::onDispose() {
    startGuide_.removeGuiderMC();
    skillGuide_.removeGuiderMC();
    removeCountDown();
    closeHandBook();
}

}   // namespace zenka::battle
