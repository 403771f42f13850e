#include "game/player/heromodel.h"

#include "game/common/backpackevents.h"
#include "game/common/factorydataevent.h"
#include "game/common/heroevents.h"
#include "game/common/usermevent.h"
#include "game/player/attributehelp.h"
#include "game/player/backpackmodel.h"
#include "game/player/usermodel.h"
#include "game/remote/actionvo.h"
#include "game/tables/lists.h"
#include "game/tables/tables.h"
#include "runtime/base/errors.h"

namespace zenka {

namespace {

constexpr int HE = 1001, HE_GROWN = 3001;   // the boy, and his second form

HeroModel* instance = nullptr;

Ref<UserSkillVO> makeSkill(int id, int slot, int level = 1, bool open = true) {
    const auto skill = make<UserSkillVO>();
    skill->skill_id = id;
    skill->skill_fieldNum = slot;
    skill->skill_level = level;
    skill->userSkillID = 1;
    skill->isOpen = open;
    skill->heroSkillInfo = tables().getHeroSkillInfoBySkillID(id);
    return skill;
}

template <class Heroes, class Test> HeroVo* first(const Heroes& heroes, Test test) {
    const auto found = std::ranges::find_if(heroes, [&](const auto& hero) { return test(*hero); });
    return found == heroes.end() ? nullptr : found->get();
}

EquipmentVo* pieceInBag(const std::string& soleId) {
    return dynamic_cast<EquipmentVo*>(BackpackModel::getBagItemVo(soleId));
}

// What the server says of another player's hero, by the name that it has there.
constexpr std::pair<const char*, HeroVo::Attribute> DELIVERED[] = {{"strength", HeroVo::STRENGTH},
                                                                   {"agile", HeroVo::AGILE},
                                                                   {"wisdom", HeroVo::WISDOM},
                                                                   {"brave", HeroVo::BRAVE},
                                                                   {"physique", HeroVo::PHYSIQUE},
                                                                   {"attack", HeroVo::GONGJI},
                                                                   {"hitRatio", HeroVo::MINGZHONG},
                                                                   {"critRatio", HeroVo::BAOJI},
                                                                   {"critDamage", HeroVo::BISHA},
                                                                   {"dodge", HeroVo::SHANBI},
                                                                   {"toughness", HeroVo::RENXING},
                                                                   {"parry", HeroVo::GEDANG},
                                                                   {"defense", HeroVo::WUFANG},
                                                                   {"defense", HeroVo::FAFANG},
                                                                   {"reduceDef", HeroVo::POJIA},
                                                                   {"life", HeroVo::SHENGMING},
                                                                   {"attackRange", HeroVo::GONGJIFANGWEI},
                                                                   {"attackSpeed", HeroVo::GONGJISUDU}};

void readTarget(HeroVo& hero, const Value& entry) {
    for (const auto& [name, attribute] : DELIVERED) hero.delivered[attribute] = entry[name].asInt();
    hero.setHeroName(entry["heroName"].asText());
}

void readOwn(HeroVo& hero, const Value& entry) {
    const Value medals = entry["medal"];
    for (std::size_t type = 0; type < std::min<std::size_t>(medals.list().size(), HeroVo::MEDAL_TYPES); ++type) {
        const auto& stages = medals.list()[type].list();
        for (std::size_t stage = 0; stage < std::min<std::size_t>(stages.size(), HeroVo::MEDAL_STAGES); ++stage)
            hero.heroMedalStaticArr[type][stage] = stages[stage].asInt();
    }

    const auto points = splitList(entry["trainProperty"].asText());
    for (std::size_t i = 0; i < std::min(points.size(), hero.addPoint.size()); ++i)
        hero.addPoint[i] = toInt(readNumber(points[i]));

    const Value fairies = entry["fairyLoad"];
    for (const Value& load : fairies.list()) {
        const FairyInfo* const row = tables().findFairyInfo(load["fairyId"].asText());
        if (!row) continue;   // a newer server knows more of them
        const auto fairy = make<FairyInfoVo>();
        fairy->fairyInfo = row;
        fairy->setCurExp(load["fairyExp"].asInt());
        const int slot = load["id"].asInt();
        if (slot >= 1 && slot <= HeroVo::FAIRY_SLOTS) hero.heroFairyInfo[slot - 1] = fairy;
    }
    if (const Value* level = entry.find("soulLevel")) hero.heroFightSoulInfo = tables().getSoulInfoById(level->asInt());
}

}   // namespace

HeroModel::HeroModel() {
    instance = this;
    listen(everywhere, NetMEvent::SYS_NET_REMOTE_OVER, &HeroModel::checkFightValue);
    listen(everywhere, UserMEvent::UPDATE_USER_EXP, &HeroModel::riseWithTheTeam);
}
HeroModel::~HeroModel() {
    if (instance == this) instance = nullptr;
}

// The login

void HeroModel::updateHeroData(const Value& list) {
    if (list.has()) parseHeroData(list);
    everywhere->raise(HeroDataEvent::HREODATAISUPDATE);
}

HeroModel::Heroes HeroModel::parseHeroData(const Value& list, bool targetMode) {
    Heroes heroes;
    for (const Value& entry : list.list()) {
        const auto hero = make<HeroVo>();
        hero->targetMode = targetMode;
        hero->userHeroId = entry["id"].asInt();
        hero->setHeroId(entry["heroId"].asInt());
        hero->setStarLevel(entry["starLevel"].asInt());
        hero->exp = entry["exp"].asUnsigned();
        hero->level = entry["level"].asUnsigned();
        hero->fieldNum = entry["fieldNum"].asInt();

        const HeroInfo* const info = hero->heroInfo();
        if (!info) {   // nothing could be said about it, and every list that shows heroes would fail
            writeTrace("the tables lack hero " + std::to_string(hero->hero_id()));
            continue;
        }
        hero->heroSkill = makeSkill(info->bigeffectId, hero->fieldNum);

        if (targetMode) {
            readTarget(*hero, entry);
        } else {
            if (hero->lead_role()) {
                userModel->setSex(hero->hero_id() == HE || hero->hero_id() == HE_GROWN);
                hero->setHeroName(userModel->userVo()->userName);
            }
            readOwn(*hero, entry);
        }
        heroes.push_back(hero);
    }
    sortAllHero(heroes);
    if (!targetMode) heroes_ = heroes;
    return heroes;
}

// Who is there

HeroVo* HeroModel::getUserHeroVOByHeroId(int userHeroId) {
    return instance ? instance->getHeroByUserHeroId(userHeroId) : nullptr;
}

HeroVo* HeroModel::getHeroByUserHeroId(int userHeroId) const {
    if (userHeroId == -1) return nullptr;
    return first(heroes_, [=](const HeroVo& hero) { return hero.userHeroId == userHeroId; });
}

HeroVo* HeroModel::getHeroById(int heroId) const {
    return first(heroes_, [=](const HeroVo& hero) { return hero.hero_id() == heroId; });
}

HeroVo* HeroModel::getHeroRecruitedAs(const HeroInfo& info) const {
    return first(heroes_, [&](const HeroVo& hero) { return tables().getFirstPhaseHeroInfo(hero.hero_id()) == &info; });
}

HeroVo* HeroModel::getMainHeroVo() const {
    return first(heroes_, [](const HeroVo& hero) { return hero.lead_role(); });
}

std::vector<HeroVo*> HeroModel::getChangZhangHeroArr() const {
    std::vector<HeroVo*> lineUp;
    for (const auto& hero : heroes_)
        if (hero->fieldNum > 0) lineUp.push_back(hero);
    return lineUp;
}

bool HeroModel::hasHero(int heroId) const {
    const HeroInfo* const info = tables().heroInfoDic[heroId];
    return info && first(heroes_, [=](const HeroVo& hero) {
               return hero.heroInfo() && hero.heroInfo()->hero_name == info->hero_name;
           });
}

int HeroModel::getHeroIdByCardId(const std::string& itemId) const {
    for (const auto& [id, info] : tables().heroInfoDic)
        if (info->item_id == itemId) return id.number();
    for (const auto& [id, remake] : tables().heroRemanieDic)
        if (remake->item_id == itemId) return remake->next_id;
    return 0;
}

// What happens to them

void HeroModel::addNewStar(const HeroInfo* info, int userHeroId, double star) { add(info, userHeroId, star, 0); }
void HeroModel::addFirstStar(const HeroInfo* info, int userHeroId, double star) { add(info, userHeroId, star, 1); }

void HeroModel::add(const HeroInfo* info, int userHeroId, double star, int fieldNum) {
    if (!info) return;   // left out like at the login, until the tables know him
    const auto hero = make<HeroVo>();
    hero->setHeroId(toInt(readNumber(info->hero_id)));
    hero->userHeroId = userHeroId;
    hero->setStarLevel(star);
    hero->level = 1;
    hero->fieldNum = fieldNum;
    if (hero->lead_role()) hero->setHeroName(userModel->userVo()->userName);
    hero->heroSkill = makeSkill(info->bigeffectId, fieldNum);
    heroes_.push_back(hero);
    sortAllHero();
    everywhere->raise(UserMEvent::ADD_HERO);
}

void HeroModel::heroGetExp(int heroId, unsigned exp, unsigned level) {
    HeroVo* const hero = getHeroById(heroId);
    if (!hero) return;

    const auto highest = static_cast<unsigned>(userModel->userVo()->userLv);
    for (unsigned next; level < highest && exp >= (next = HeroExpHelp::getNextExpByLevel(level)); ++level) exp -= next;
    hero->exp = exp;
    if (level > hero->level) {
        hero->level = level;
        sortAllHero();
        everywhere->raise(HeroDataEvent::HEROLEVELUP, heroId);
    }
    everywhere->raise(HeroDataEvent::HEROGETEXP, heroId);
}

void HeroModel::heroGetExpByUserHeroId(int userHeroId, unsigned exp, unsigned level) {
    if (const HeroVo* hero = getHeroByUserHeroId(userHeroId)) heroGetExp(hero->hero_id(), exp, level);
}

// No hero is above the team's level. Whoever has learned more rises with its next one, as on the server.
void HeroModel::riseWithTheTeam() {
    for (const auto& hero : Heroes(heroes_)) heroGetExp(hero->hero_id(), hero->exp, hero->level);
}

void HeroModel::deleteHero(int heroId) {
    const HeroVo* const hero = getHeroById(heroId);
    if (!hero) return;

    std::erase_if(heroes_, [=](const auto& other) { return other.get() == hero; });
    everywhere->raise(HeroDataEvent::DELETEHERO);
}

void HeroModel::saveFomation(const Value& saved) {
    const Value lineUp = saved["embattle"];
    for (const auto& hero : heroes_) {
        hero->fieldNum = 0;
        for (const Value& place : lineUp.list())
            if (place["userHeroId"].asInt() == hero->userHeroId) hero->fieldNum = place["fieldNum"].asInt();
    }
    sortAllHero();
    everywhere->raise(HeroDataEvent::HREODATAISUPDATE);
}

void HeroModel::sortAllHero() { sortAllHero(heroes_); }

void HeroModel::sortAllHero(Heroes& heroes) {
    struct Place {
        int field, exp, type;   // a hero in the line-up goes by its place alone
        Ref<HeroVo> hero;
    };
    std::vector<Place> places;
    for (const auto& hero : heroes) {
        const bool in = hero->fieldNum != 0;
        places.push_back({in ? hero->fieldNum : INT_MAX, in ? 0 : static_cast<int>(hero->exp_total()),
                          in || !hero->heroInfo() ? 0 : hero->heroInfo()->type, hero});
    }
    std::ranges::stable_sort(places, [](const Place& a, const Place& b) {
        return std::tuple(a.field, b.exp, b.type) < std::tuple(b.field, a.exp, a.type);
    });
    std::ranges::transform(places, heroes.begin(), &Place::hero);
}

// Equipment

void HeroModel::updateHeroEquip(int userHeroId, const std::string& soleId, int slot) {
    updateHeroEquipByVo(getHeroByUserHeroId(userHeroId), soleId, slot);
}

void HeroModel::updateHeroEquipByVo(HeroVo* hero, const std::string& soleId, int slot) {
    if (hero) hero->changeHeroEquipment(slot, soleId);
}

void HeroModel::takeOnEquip(int userHeroId, int itemId, const std::string& soleId, const Callback<const Value&>& done,
                            int slot) {
    netCall(RemoteList::HERO_ON_EQUIP, bindToTheEnd(&HeroModel::onTakenOn, done, userHeroId, soleId, slot),
            {{"userHeroId", userHeroId}, {"userPackageId", soleId}, {"itemId", itemId}, {"equipmentType", slot}});
}

void HeroModel::onTakenOn(const Callback<const Value&>& done, int userHeroId, const std::string& soleId, int slot,
                          const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;

    const HeroVo* const wearer = getHeroByUserHeroId(userHeroId);
    if (wearer && slot >= 1 && slot <= HeroVo::EQUIP_SLOTS)
        if (EquipmentVo* const before = pieceInBag(wearer->heroEquip[slot - 1]);
            before && before->userHeroId == userHeroId)
            before->equipmentStatus = before->userHeroId = 0;
    if (EquipmentVo* const piece = pieceInBag(soleId)) piece->equipmentStatus = 1, piece->userHeroId = userHeroId;
    updateHeroEquip(userHeroId, soleId, slot);
    done(reply);
    everywhere->raise(HeroDataEvent::HEROTAKEONEQUIP, soleId);
    equipmentChanged();
}

void HeroModel::takeOffEquip(int userHeroId, int itemId, const std::string& soleId, const Callback<const Value&>& done,
                             int slot) {
    netCall(RemoteList::HERO_OFF_EQUIP, bindToTheEnd(&HeroModel::onTakenOff, done),
            {{"userHeroId", userHeroId}, {"userPackageId", soleId}, {"itemId", itemId}, {"equipmentType", slot}});
}

void HeroModel::onTakenOff(const Callback<const Value&>& done, const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;

    done(reply);   // the caller empties the slot
    equipmentChanged();
}

void HeroModel::equipmentChanged() {
    everywhere->raise(FactoryDataEvent::checkEquipCanXiangQian);
    everywhere->raise(BackpackDataEvent::BACKPACKUPDATA);
}

void HeroModel::takeMedicine(int userHeroId, const std::string& itemId, const Callback<const Value&>& done) {
    netCall(RemoteList::HERO_UPDATE_TAKE_THE_MEDICINE, bindToTheEnd(&HeroModel::onMedicineTaken, done),
            {{"uHeroId", userHeroId}, {"itemId", itemId}});
}

void HeroModel::onMedicineTaken(const Callback<const Value&>& done, const Value& reply) {
    if (judgeNetCallSuccess(reply)) done(reply);
}

// Big skills

void HeroModel::addSkillToHasSkillList(const Value& entries) {
    for (const Value& entry : entries.list())
        skills_.push_back(makeSkill(entry["skillId"].asInt(), entry["fieldNum"].asInt(), entry["level"].asInt()));
}

void HeroModel::reInitHeroSkillList(const Value& slots) {
    for (const auto& skill : skills_) {
        skill->skill_fieldNum = 0;
        for (const Value& slot : slots.list())
            if (slot["skillId"].asInt() == skill->skill_id) skill->skill_fieldNum = slot["fieldNum"].asInt();
    }
}

HeroModel::Skills HeroModel::getSlotSkillList() const {
    Skills skills;
    std::ranges::copy_if(skills_, std::back_inserter(skills), [](const auto& skill) { return skill->skill_fieldNum; });
    return skills;
}

HeroModel::Skills HeroModel::getAllSkillList() const {
    Skills skills;
    for (const auto& info : tables().heroSkillInfoDic) {
        const auto own = std::ranges::find(skills_, info->skill_id, [](const auto& skill) { return skill->skill_id; });
        const bool owned = own != skills_.end();
        if (!owned || !(*own)->skill_fieldNum) skills.push_back(makeSkill(info->skill_id, 0, 1, owned));
    }
    std::ranges::stable_partition(skills, [](const auto& skill) { return skill->isOpen; });
    return skills;
}

HeroModel::Skills HeroModel::getHeroSlillList() const {
    Skills skills;
    for (const auto& hero : heroes_) {
        hero->heroSkill->skill_fieldNum = hero->fieldNum;
        if (hero->fieldNum > 0) skills.push_back(hero->heroSkill);
    }
    return skills;
}

HeroModel::Skills HeroModel::getEndlessSkillList() const {
    Skills skills;
    for (int id = 1; id <= 5; ++id) skills.push_back(makeSkill(id, id));
    return skills;
}

// The fight value

// Whatever makes a hero stronger or weaker comes with a reply, so no feature has to think of it.
void HeroModel::checkFightValue() {
    if (const int now = getDefenceValue(); std::exchange(fightValue_, now) != now)
        everywhere->raise(UserMEvent::UPDATA_FIGHT_VALUE);
}

int HeroModel::getDefenceValue() const {
    Heroes lineUp;
    std::ranges::copy_if(heroes_, std::back_inserter(lineUp), [](const auto& hero) { return hero->fieldNum != 0; });
    return getDefenceValue(lineUp);
}

int HeroModel::getDefenceValue(const Heroes& heroes) {
    int total = 0;   // whole after each hero
    for (const auto& hero : heroes) {
        const double sum = static_cast<double>(hero->gongji()) + hero->mingzhong() + hero->bisha() + hero->pojia() +
                           hero->baoji() + 2.0 * hero->gongjisudu() - 48;
        total = toInt(total + sum * 30 / 24);
    }
    return total;
}

}   // namespace zenka
