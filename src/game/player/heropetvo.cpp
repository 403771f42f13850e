/*
 * Keeps the state of one pet beside its static row and works out what it adds to a hero. The
 * server's data fills the fields through updateData(); later changes of level or growth count the
 * five base attributes again from growth, level and row. The questions about skills, race and food
 * read these fields and change nothing.
 */
#include "game/player/heropetvo.h"

#include "game/common/zenkaconfig.h"
#include "game/tables/heroes.h"
#include "game/tables/staticinfomanager.h"

namespace zenka {

namespace {

constexpr int TOP_LEVEL = 100;

struct Base {
    int HeroPetVO::*own;
    int PetStaticVO::*row;
};
// The order is the numbering: attribute() reads entry index - 1, so strength must stay first as
// number 1. countAttributes() goes through the same table.
constexpr Base BASES[] = {{&HeroPetVO::strength, &PetStaticVO::strength},
                          {&HeroPetVO::agile, &PetStaticVO::agile},
                          {&HeroPetVO::wisdom, &PetStaticVO::wisdom},
                          {&HeroPetVO::brave, &PetStaticVO::brave},
                          {&HeroPetVO::physique, &PetStaticVO::physique}};

std::string icon(const std::string& picture) { return imageUrl("peticon/" + picture); }

}   // namespace

HeroPetVO::HeroPetVO(const PetStaticVO* row) : petStaticVo_(row) {
    if (!row) throw std::runtime_error("静态数据不能为null");
    pet_name = row->pet_name;
    petId = row->pet_id;
}

void HeroPetVO::updateData(const Value& row) {
    openSecondSkillCount = row["openSecondSkillCount"].asInt();
    // Must come before the growth value and the attributes are read: on a level-up setLevel()
    // counts the attributes with the old growth, and the server's own numbers then replace them.
    setLevel(row["petLevel"].asInt());
    pet_current_Exp = row["petExp"].asInt();
    raceSkillOpen = row["raceSkillOpen"].asInt();
    userHeroId = row["userHeroId"].asInt();
    userPetId = row["userPetId"].asInt();
    currentGrowValue = row["growValue"].asInt();
    strength = row["strength"].asInt();
    agile = row["agile"].asInt();
    wisdom = row["wisdom"].asInt();
    brave = row["brave"].asInt();
    physique = row["physique"].asInt();
    setPetSecondSkill(row["petPs"]["1"]);
}

void HeroPetVO::setLevel(int level) {
    // level_ is 0 until the first level is set, so the first load is no level-up. The same or a
    // lower level clears the flag and leaves the attributes as they are.
    petHadLevelUp = level_ > 0 && level > level_;
    level_ = level;
    if (petHadLevelUp) countAttributes();
    pet_max_Exp = getCurrentExpByLevel(level);
}

void HeroPetVO::updateGrowValue(int growValue) {
    currentGrowValue = growValue;
    countAttributes();
}

void HeroPetVO::countAttributes() {
    // With growth 3, level 10 and 20 in the row, the attribute becomes 3 * 10 + 20 = 50.
    for (const auto& [own, row] : BASES) this->*own = currentGrowValue * level_ + petStaticVo_.get()->*row;
}

void HeroPetVO::setPetSecondSkill(const Value& ids) {
    // The new ids replace the old skills instead of joining them; an id that the table lacks is
    // left out.
    petSecondSkills.clear();
    for (const Value& id : ids.list())
        if (auto* skill = StaticInfoManager::getInstance()->getPetSecondSkillById(id.asInt()))
            petSecondSkills.push_back(skill);
}

int HeroPetVO::attribute(int index) const {
    return index >= 1 && index <= std::ssize(BASES) ? this->*BASES[index - 1].own : 0;
}

int HeroPetVO::getSecondSkillAddition(int index) const {
    int sum = 0;
    for (const auto& skill : petSecondSkills)
        if (skill->attr_type == index || skill->attr_type == 0) sum += skill->attr_value;
    return sum;
}

int HeroPetVO::getRaceSkillValueByType(int index) const {
    const int good = petStaticVo_->race_skill_type;
    return raceSkillOpen == 1 && (good == 0 || good == index) ? petStaticVo_->race_skill : 0;
}

int HeroPetVO::getCurrentExpByLevel(int level) {
    // Levels outside 1 to 100 cost 0, as does a missing row, so pet_max_Exp is 0 there too.
    if (level < 1 || level > TOP_LEVEL) return 0;
    const ExpInfo* const row = StaticInfoManager::getInstance()->expInfoDic[level];
    return row ? static_cast<int>(row->pet_exp) : 0;
}

int HeroPetVO::eatingExp() const {
    // The row's own worth, the progress within the level and the full cost of each level already
    // passed. At level 3 with 50 in the row, 20 of progress and steps of 100 and 200, that is 370.
    int exp = petStaticVo_->exp + pet_current_Exp;
    for (int level = 1; level < level_; ++level) exp += getCurrentExpByLevel(level);
    return exp;
}

std::string HeroPetVO::pet_icon_url() const { return icon(petStaticVo_->pet_icon); }
std::string HeroPetVO::extend_icon_url() const { return icon(petStaticVo_->extend_skill_icon); }
std::string HeroPetVO::race_icon_url() const { return icon(petStaticVo_->race_skill_icon); }

}   // namespace zenka
