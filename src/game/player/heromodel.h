// The player's heroes and their big skills. The line-up comes first in the list, then the most experienced.
#pragma once

#include "game/player/basemodel.h"
#include "game/player/herovo.h"

namespace zenka {

class HeroModel : public BaseModel {
public:
    using Heroes = std::vector<Ref<HeroVo>>;

    HeroModel();
    ~HeroModel() override;

    // The server's list of heroes, at the login
    void updateHeroData(const Value& list);
    Heroes parseHeroData(const Value& list, bool targetMode = false);   // another player's leave one's own alone

    const Heroes& starArr() const { return heroes_; }
    static HeroVo* getUserHeroVOByHeroId(int userHeroId);   // none for -1 and for heroes that are not there, as below
    HeroVo* getHeroByUserHeroId(int userHeroId) const;
    HeroVo* getHeroById(int heroId) const;                     // by the static id, like hasHero()
    HeroVo* getHeroRecruitedAs(const HeroInfo& first) const;   // in whatever form he is now
    HeroVo* getMainHeroVo() const;                             // the player's own character
    std::vector<HeroVo*> getChangZhangHeroArr() const;         // the line-up
    bool hasHero(int heroId) const;                            // in any of its forms
    int getHeroIdByCardId(const std::string& itemId) const;    // 0 if the item is no hero's card

    // None, for a hero that the tables lack, adds nobody.
    void addNewStar(const HeroInfo* info, int userHeroId, double star = 0);
    void addFirstStar(const HeroInfo* info, int userHeroId, double star = 0);   // into the first place of the line-up
    void heroGetExp(int heroId, unsigned exp, unsigned level);
    void heroGetExpByUserHeroId(int userHeroId, unsigned exp, unsigned level);
    void deleteHero(int heroId);
    void saveFomation(const Value& saved);   // "embattle": the heroes in the line-up with their places
    void sortAllHero();
    static void sortAllHero(Heroes& heroes);

    // What a hero wears, by its place in the bag; "" takes it off
    void updateHeroEquip(int userHeroId, const std::string& soleId, int slot);
    void updateHeroEquipByVo(HeroVo* hero, const std::string& soleId, int slot);

    // These ask the server. The callback gets the reply; what is refused is only told to the player.
    void takeOnEquip(int userHeroId, int itemId, const std::string& soleId, const Callback<const Value&>& done,
                     int slot);
    void takeOffEquip(int userHeroId, int itemId, const std::string& soleId, const Callback<const Value&>& done,
                      int slot);
    void takeMedicine(int userHeroId, const std::string& itemId, const Callback<const Value&>& done);

    // Big skills
    using Skills = std::vector<Ref<UserSkillVO>>;
    const Skills& heroSkillList() const { return skills_; }
    void initUserSkillList(const Value& entries) { addSkillToHasSkillList(entries); }
    void addSkillToHasSkillList(const Value& entries);
    void reInitHeroSkillList(const Value& slots);   // the places as they were saved
    Skills getSlotSkillList() const;
    Skills getAllSkillList() const;    // those that could still be put somewhere, and those to come
    Skills getHeroSlillList() const;   // of the line-up
    Skills getEndlessSkillList() const;

    int getDefenceValue() const;                        // the fight value of the line-up
    static int getDefenceValue(const Heroes& heroes);   // of all of these

private:
    void checkFightValue();
    void riseWithTheTeam();
    void add(const HeroInfo* info, int userHeroId, double star, int fieldNum);
    void onTakenOn(const Callback<const Value&>& done, int userHeroId, const std::string& soleId, int slot,
                   const Value& reply);
    void onTakenOff(const Callback<const Value&>& done, const Value& reply);
    void onMedicineTaken(const Callback<const Value&>& done, const Value& reply);
    void equipmentChanged();

    Heroes heroes_;
    Skills skills_;
    int fightValue_ = 0;   // as it was told last
};

}   // namespace zenka
