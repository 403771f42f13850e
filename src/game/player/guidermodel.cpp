#include "game/player/guidermodel.h"

#include "game/common/guiderevent.h"
#include "game/common/stagemessageevent.h"
#include "game/common/zenkaconfig.h"
#include "game/player/checkmodel.h"
#include "game/player/guiderstatus.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/tables/guide.h"
#include "game/tables/lists.h"
#include "game/tables/staticinfomanager.h"
#include "runtime/base/errors.h"
#include "runtime/text/utf8.h"

namespace zenka {

namespace {

constexpr int LAST_ROW_BEFORE_LOGIN = 3;
constexpr const char* CREATE_CHARACTER = "heroSelecting";

const auto& guide() { return StaticInfoManager::getInstance()->guiderListInfoDic; }

const GuiderInfo* firstRow(auto test) {
    for (const auto& [flag, row] : guide())
        if (test(*row)) return row;
    return nullptr;
}

// Rows that raise an event with their own parameters.
const std::unordered_map<std::string_view, const EventName<Value>*> WISHES = {
    {"addMovie", &GuiderEvent::ADD_MOVIE},
    {"enterGame", &GuiderEvent::STARTUP_HUALIZHANDOU},
    {"displayBattleGuide", &GuiderEvent::DISPLAY_BATTLE_GUIDE},
    {"displaySkillDrag", &GuiderEvent::SKILL_DRAG},
    {GuiderModel::DISPLAY_DRAG_HERO_CODE, &GuiderEvent::DISPLAY_DRAG_HERO_GUIDE},
    {GuiderModel::SHOW_NEW_DIALOG, &GuiderEvent::ADD_DIALOG},
    {GuiderModel::ADD_TIP_CLICK_CODE, &GuiderEvent::ADD_TIP_CLICK}};

}   // namespace

GuiderModel::GuiderModel() {
    flag_ = -1, step_ = 0;
    finished_.clear();
    ifRunGuider = backToDesktop = MainGoundGuidering = HL_PB_RUNING = false;
}

// Where the player stands

void GuiderModel::setFlag(int flag) {
    const GuiderInfo* const row = guide()[flag];
    if (!row) return;
    step_ = row->step;
    flag_ = flag;
}

void GuiderModel::setStep(int step) {
    if (step == step_ || isFinished(step)) return;
    step_ = step;
    if (const GuiderInfo* first = firstRow([=](const GuiderInfo& row) { return row.step == step; }))
        flag_ = toInt(readNumber(first->flag));
}

bool GuiderModel::isFinished(int step) { return std::ranges::count(finished_, step); }

void GuiderModel::setStepFinishArr(std::string_view steps) {
    finished_.clear();
    for (const std::string& step : splitList(steps)) finished_.push_back(toInt(readNumber(step)));
}

const GuiderInfo* GuiderModel::getGuiderInfoByFlag() { return guide()[flag_]; }

std::string GuiderModel::getCurrentGuiderCode() {
    const GuiderInfo* const row = getGuiderInfoByFlag();
    return row ? row->code : "";
}

bool GuiderModel::isMarkerBehind(std::string_view code) {
    const GuiderInfo* const marker = firstRow([=](const GuiderInfo& row) { return row.code == code; });
    return marker && isFinished(marker->step);
}

// Running

void GuiderModel::startGuider(CheckModel* checkModel) {
    if (checkModel) checkModel_ = checkModel;

    // Who has his character never makes another one, whatever the server has kept of his steps.
    const GuiderInfo* const creation = firstRow([](const GuiderInfo& row) { return row.code == CREATE_CHARACTER; });
    if (creation && heroModel->getMainHeroVo()) finished_.push_back(creation->step);

    const auto isMainLine = [](const GuiderInfo& row) { return unitCount(row.guider_name) <= 1; };
    const GuiderInfo* const next =
        firstRow([&](const GuiderInfo& row) { return !isFinished(row.step) && isMainLine(row); });
    if (next) {
        setStep(next->step);
        checkGuiderPoint();
    } else if (!guide().empty()) {
        setFlag(std::prev(guide().end())->first.number());
    }
}

void GuiderModel::checkGuiderPoint() {
    const Ref<const GuiderInfo> row = getGuiderInfoByFlag();
    if (!row || inOpeningBattle_ || ZenkaConfig::getInstance()->isInWdComputer()) return;
    if (!ifRunGuider && flag_ > LAST_ROW_BEFORE_LOGIN) return;

    const Value functionId = row->paraObj["functionId"];
    if (const auto wish = WISHES.find(row->code); wish != WISHES.end()) {
        inOpeningBattle_ = wish->second == &GuiderEvent::STARTUP_HUALIZHANDOU;
        everywhere->raise(*wish->second, row->paraObj);
    } else if (row->code == CREATE_CHARACTER) {
        everywhere->raise(GuiderEvent::SHOW_HERO_SELECTING, Value::Map());
    } else if (row->code == OPEN_NEW_FUNCTION_CODE) {
        everywhere->raise(GuiderEvent::CHECK_FUNCTION_OPEN, {{"functionId", functionId}});
    } else if (row->code == "open") {
        everywhere->raise(GuiderEvent::OPEN_NEW_FUNCTION, {{"id", functionId}, {"isGuiderInfo", 1}});
    } else if (row->code == "save") {
        save();
    }
}

void GuiderModel::activation(const std::string& status) {
    if (status == GuiderStatus::LEAVE_BATTLE) inOpeningBattle_ = false;
    if (obStatus_.empty() || obStatus_ != status) return;
    obStatus_.clear();
    nextFlag();
    checkGuiderPoint();
}

void GuiderModel::save() {
    if (saving_) return;
    saving_ = true;
    remote->load(RemoteList::SAVE_GUIDER_FLAG, {{"flag", flag_}, {"step", step_}},
                 bindToTheEnd(&GuiderModel::onSaved, step_));
}

void GuiderModel::onSaved(int step, const Value& reply) {
    saving_ = false;   // the next row may save, too, and a refused one tries again when it runs again
    if (refusal(reply)) everywhere->raise(StageMessageEvent::SEND_MESSAGE, "新手指引位置保存出错！");
    else finish(step);
}

void GuiderModel::finish(int step) {
    finished_.push_back(step);
    if (step != step_) return;
    nextFlag();
    checkGuiderPoint();
}

// A new player's character

void GuiderModel::heroSelecting(const std::string& heroId, const std::string& roleName, const Callback<>& done) {
    if (!roleName.empty()) roleName_ = roleName;
    remote->load(RemoteList::SAVE_GUIDER_FLAG,
                 {{"heroId", heroId}, {"flag", flag_}, {"step", step_}, {"roleName", roleName_}},
                 bindToTheEnd(&GuiderModel::onHeroSelected, step_, done));
}

void GuiderModel::onHeroSelected(int step, const Callback<>& done, const Value& reply) {
    if (refusal(reply)) return everywhere->raise(GuiderEvent::ERROR, reply);

    addHeroes(reply);
    const Value given = reply["returnValue"], skills = given["addSkillList"];
    if (!skills.list().empty()) heroModel->addSkillToHasSkillList(skills);
    placeHeroes(given["embattlePs"].asText());

    finish(step);
    done();
    everywhere->raise(GuiderEvent::SELECTHEROSUCCED, reply);
}

void GuiderModel::addHeroes(const Value& reply) {
    const UserVo& user = *userModel->userVo();
    const Value heroes = reply["returnValue"]["addHeroList"];
    for (const Value& hero : heroes.list()) {
        const HeroInfo* const info = StaticInfoManager::getInstance()->getHeroInfoByHeroId(hero["heroId"].asInt());
        if (!info) {
            writeTrace("the tables lack hero " + hero["heroId"].asText());
            continue;
        }
        const int userHeroId = hero["userHeroId"].asInt(), star = hero["starLevel"].asInt();
        if (!info->lead_role) {
            heroModel->addNewStar(info, userHeroId, star);
            continue;
        }
        userModel->setSex(hero["heroId"] == GENERAL_NAN_1);
        userModel->updateName(roleName_.empty() ? user.userName : roleName_, user.userId,
                              reply["userAvatarImageUrl"].asText());
        heroModel->addFirstStar(info, userHeroId, star);
    }
}

// "1,17;2,18": a place in the line-up, and who stands there.
void GuiderModel::placeHeroes(const std::string& places) {
    for (const std::string& each : splitList(places, ';')) {
        const auto place = splitList(each);
        HeroVo* const hero = place.size() < 2 ? nullptr : heroModel->getHeroByUserHeroId(toInt(readNumber(place[1])));
        if (hero) hero->fieldNum = toInt(readNumber(place[0]));
        else if (!each.empty()) writeTrace("a new player's line-up has a place that fits no hero");
    }
    heroModel->sortAllHero();
}

// Named guides

std::string GuiderModel::jumpStepByGuiderName(const std::vector<std::string>& names) {
    const CheckModel* const check = checkModel_.get();
    for (const std::string& name : names) {
        const GuiderInfo* const row = firstRow([&](const GuiderInfo& each) { return each.guider_name == name; });
        if (!row || isFinished(row->step)) continue;
        if (row->code == OPEN_NEW_FUNCTION_CODE && check &&
            !check->checkFunctionOpen(row->paraObj["functionId"].asText()))
            continue;
        setStep(row->step);
        return name;
    }
    return {};
}

bool GuiderModel::hasGuiderPoint(const std::string& name) const {
    const auto target = targets_.find(name);
    const Display* const shown = target == targets_.end() ? nullptr : target->second.get();
    return shown && shown->stage();
}

void GuiderModel::sendEvent(const std::string& name) {
    const auto jump = events_.find(name);
    if (jump == events_.end()) return;
    const int flag = jump->second;
    everywhere->raise(GuiderEvent::CLOSE_ALL);
    setFlag(flag);
    checkGuiderPoint();
}

std::string GuiderModel::getKey(const std::string& key) {
    if (const auto note = notes_.find(key); note != notes_.end()) return note->second;
    for (int flag = flag_; flag > 0; --flag) {
        const GuiderInfo* const row = guide()[flag];
        if (row && row->code == "setValue" && row->paraObj["key"] == key)
            return notes_[key] = row->paraObj["value"].asText();
    }
    return {};
}

}   // namespace zenka
