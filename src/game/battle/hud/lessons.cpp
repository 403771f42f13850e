// The HUD, last part: the first battle of a new player, which plays by a script; the lessons on big skills in the first
// stages; and where the guide's finger points.
#include "game/battle/hud/battleguilderview.h"
#include "game/battle/hud/battlemainuimediator.h"
#include "game/battle/map/effects.h"
#include "game/battle/map/gamemap.h"
#include "game/battle/map/gamemapevent.h"
#include "game/battle/map/monstermodel.h"
#include "game/battle/skills/aims.h"
#include "game/player/guidermodel.h"
#include "game/player/usermodel.h"
#include "runtime/device/program.h"
#include "runtime/display/input.h"

namespace zenka::battle {

namespace {

// Seconds of the first battle
constexpr double TO_DIALOG_1 = 3, TO_START = 2, TO_DIALOG_2 = 19, TO_DIALOG_3 = 7, TO_THE_END = 3;
constexpr Point FIRST_STRIKE{480, 320};   // if nobody is there

// In these stages the player is shown a skill in every wave, and then it strikes.
struct SkillLesson {
    int map;
    double buttons, begins;   // seconds after the wave has started
    void (BattleGuilderView::*show)(const BattleLesson& lesson, const Callback<>& done);
    int place;   // of the skill, from 0; another one if the player has none there
};
constexpr SkillLesson LESSONS[] = {
    {1, 7, 9, &BattleGuilderView::showJinengTip1_1, 0},
    {2, 10, 12, &BattleGuilderView::showJinengTip1_2, 1},
    {4, 15, 17, &BattleGuilderView::showJinengTip1_4, 3},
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
    BattleGuilderView::getInstance()->showDialog2(lessonOn(view->bigEffectButtonList->skillAt(0)),
                                                  bind(&BattleMainUIMediator::onDialog2Over));
}

void BattleMainUIMediator::onDialog2Over() {
    castTaught();
    after(TO_DIALOG_3, bind(&BattleMainUIMediator::showDialog3));
}

void BattleMainUIMediator::showDialog3() {
    BattleGuilderView::getInstance()->showDialog3(lessonOn(view->bigEffectButtonList->skillAt(1)),
                                                  bind(&BattleMainUIMediator::onDialog3Over));
}

// Now the player paints, and the press that has ended the lesson is where he begins.
void BattleMainUIMediator::onDialog3Over() {
    program()->loop->input->unlockTouches(this);
    UserSkillVO* const skill = view->bigEffectButtonList->skillAt(1);
    if (!skill) return;
    everywhere->raise(GameMapViewEvent::START_DAZHAO_6, *skill);
    view->bigEffectButtonList->useCD(skill->skill_id);
    program()->loop->input->beginAgain();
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

// It waits until somebody is there to be hit. There is none if the wave is over, or the player has nothing to cast.
void BattleMainUIMediator::showSkillLesson() {
    constexpr double LOOK_AGAIN = 0.5;   // seconds
    const SkillLesson& lesson = *lessonOf(session().levelId());
    UserSkillVO* const skill = skillToTeach(lesson.place);
    if (!skill || userDataModel->phase() != Phase::RUNNING) return program()->loop->input->unlockTouches(this);
    if (!mapMonsterModel->middleOfPack()) return after(LOOK_AGAIN, bind(&BattleMainUIMediator::showSkillLesson));
    (BattleGuilderView::getInstance()->*lesson.show)(lessonOn(skill), bind(&BattleMainUIMediator::onSkillLessonOver));
}

void BattleMainUIMediator::onSkillLessonOver() {
    program()->loop->input->unlockTouches(this);
    castTaught();
}

UserSkillVO* BattleMainUIMediator::skillToTeach(int wanted) const {
    for (const int place : {wanted, 0, 1, 2, 3, 4, 5, 6, 7}) {
        UserSkillVO* const skill = view->bigEffectButtonList->skillAt(place);
        if (skill && aimOf(skill->skill_id) != Aim::NONE && aimOf(skill->skill_id) != Aim::PAINTED) return skill;
    }
    return nullptr;
}

// On the thickest pack, which stands still until the skill strikes.
BattleLesson BattleMainUIMediator::lessonOn(UserSkillVO* skill) {
    if (!skill) return {};
    constexpr double STRIKES_AFTER = 10;   // frames, in which they walk on
    constexpr double HALF_LINE = 90;       // pixels of the road, for a skill with two ends
    const MapMonsterVo* const monster = mapMonsterModel->middleOfPack();
    Vector2D place{FIRST_STRIKE.x, FIRST_STRIKE.y}, way{1, 0};
    if (monster) {
        place = monster->myPlace();
        const auto next = static_cast<std::size_t>(std::max(0, monster->currentPathIndex));
        const Vector2D left = next < monster->pathList.size() ? monster->pathList[next].subtract(place) : Vector2D{};
        if (left.length() > 0) way = left.multiply(1 / left.length());
        place = place.add(way.multiply(monster->monsterVo->monsterDataVo->getMoveSpeed() * STRIKES_AFTER));
    }

    taught_ = make<BigEffectTargetVO>();
    taught_->bigeffectVO = skill;
    taught_->targetPoint = place.toPoint();
    std::vector<Point> taps{place.toPoint()};
    switch (aimOf(skill->skill_id)) {
    case Aim::AT_ONCE: taps.clear(); break;
    case Aim::TWO_POINTS:
        taps = {place.add(way.multiply(-HALF_LINE)).toPoint(), place.add(way.multiply(HALF_LINE)).toPoint()};
        taught_->pointList = taps;
        taught_->targetPoint = taps.back();
        break;
    case Aim::FROM_HERO: {
        const MapBuildPointVo* const hero =
            mapBuildPointModel->getMapBuildByHeroId(toInt(skill->heroSkillInfo->hero_ids));
        taught_->pointList = {hero ? hero->myPointOnMap() : Point{}, taught_->targetPoint};
        break;
    }
    default: break;
    }
    for (Point& tap : taps) tap = gameMapModel->nowMap()->onStage({tap.x, tap.y});
    return {skill->skill_fieldNum - 1, taps, aimOf(skill->skill_id) == Aim::PAINTED};
}

// Strikes for the player.
void BattleMainUIMediator::castTaught() {
    const Ref<BigEffectTargetVO> aim = std::exchange(taught_, nullptr);
    if (!aim) return;
    UserSkillVO& skill = *aim->bigeffectVO;
    view->bigEffectButtonList->useCD(skill.skill_id);
    constexpr int CHAIN = 33;   // its ends are marked
    if (skill.skill_id == CHAIN)
        for (const Point& end : aim->pointList) everywhere->raise(BattleMainUIEvent::GUIDADDTARGETPOINT33, end);
    everywhere->raise(BattleMainUIEvent::BALLET_BIG, skill,
                      aimOf(skill.skill_id) == Aim::AT_ONCE ? nullptr : aim.get());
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
