// The boards that tell all about one pet: who it is, what it may eat, its second skills, its growth. They show a record and
// say what the player wants; the window that holds them passes that on.
#pragma once

#include "game/player/heropetvo.h"
#include "game/ui/gpureelbutton.h"
#include "game/ui/itemicon.h"
#include "game/ui/layout.h"

namespace zenka {

class ZenkaProcessBarComponent;

// What a board asks of its window.
enum class PetWish {
    CHANGE,
    DELETE,
    SHOW_UPGRADE,
    SHOW_XILIAN,
    SHOW_CHENGZHANG,
    UPDATE_XILIAN_COST,
    SHOW_XILIAN_ALERT,   // one skill has to stay free
    REQUEST_OPEN_SECOND_SKILL,
    SHOW_XILIAN_ALERT_1,   // the place is sealed
    SHOW_XILIAN_ALERT_2,   // the place has yet to be opened
    START_XILIAN,
    REFRESH_CHENGZHANG,
    AUTO_EATING,
    START_EATING,
};

class NewHeroPetBaseBoard : public Display {
public:
    using Operate = Callback<PetWish>;

    NewHeroPetBaseBoard();
    HeroPetVO* data() const { return pet_; }
    virtual void setData(HeroPetVO* pet);   // none changes nothing
    virtual void update();
    void setOperateCallback(const Operate& operate) { operate_ = operate; }

protected:
    void build(const Layout& layout) { layout.build(this, this); }
    void ask(PetWish wish) const { operate_(wish); }
    std::string skillText(int row, int size) const;   // of the second skills, counted from 1; "" without one
    bool canOpen(int row) const;                      // its type has this place, but it is closed yet

private:
    static const Layout HEAD;
    void updateGrowthValue();

    Ref<HeroPetVO> pet_;
    Operate operate_;
    ItemIcon* icon_ = nullptr;
    Label *name_ = nullptr, *level_ = nullptr, *growth_ = nullptr, *attributes_ = nullptr;
    ZenkaProcessBarComponent* exp_ = nullptr;
    Display *canGrow_ = nullptr, *isGrown_ = nullptr, *growthBack_ = nullptr;
};

class NewHeroPetInfoBoard : public NewHeroPetBaseBoard {
public:
    NewHeroPetInfoBoard();
    void update() override;

private:
    static const Layout LAYOUT;
    void onWish(PetWish wish) { ask(wish); }

    MiniLoader *extendIcon_ = nullptr, *raceIcon_ = nullptr;
    Label *extendName_ = nullptr, *extendText_ = nullptr, *raceName_ = nullptr, *raceText_ = nullptr;
    struct Row {
        Label* skill;
        Display *sealed, *closed;
    };
    std::vector<Row> rows_;
};

class NewHeroPetChengzhangBoard : public NewHeroPetBaseBoard {
public:
    NewHeroPetChengzhangBoard();
    void update() override;

    GpuReelButton *xilianBtn = nullptr, *returnBtn = nullptr;

private:
    static const Layout LAYOUT;
    Label *value_ = nullptr, *cost_ = nullptr;
};

class SingleEatHeroPetItem : public MouseIntractiveSprite {   // a place for one that is eaten
public:
    SingleEatHeroPetItem();
    void setData(const HeroPetVO* pet);

private:
    MiniLoader* picture_ = nullptr;
};

class NewHeroPetUpgradeBoard : public NewHeroPetBaseBoard {
public:
    static constexpr int Tunshi_Cost = 10000;   // gold for each
    static constexpr std::size_t PLACES = 6;
    using Pets = std::vector<HeroPetVO*>;

    NewHeroPetUpgradeBoard();
    void setData(HeroPetVO* pet) override;   // and nobody is chosen
    const Pets& eatingData() const { return eatingData_; }
    void setEatingData(const Pets& pets);
    int getEatingExp() const;
    int getTotalCost() const { return Tunshi_Cost * static_cast<int>(eatingData_.size()); }
    std::vector<int> getEatingHeroPetIds() const;

    std::array<SingleEatHeroPetItem*, PLACES> places{};
    GpuReelButton *returnBtn = nullptr, *autoAddBtn = nullptr, *upgradeBtn = nullptr;

private:
    static const Layout LAYOUT;
    Pets eatingData_;
    Label* costTxt = nullptr;
};

class SingleXiLianItem : public Display {   // a second skill, and whether a re-roll leaves it alone
public:
    static constexpr EventName<> LOCK_IS_SELECTED{"Lock_Is_Selected"},
        REQUEST_OPEN_SECOND_SKILL{"Request_Open_Second_Skill"};
    enum State { SKILL, CLOSED, SEALED };

    SingleXiLianItem();
    void show(State state, const std::string& skill = "");
    State state() const { return state_; }
    bool isLocked() const { return isLocked_; }
    void setLocked(bool locked);

private:
    static const Layout SKILL_AREA, LOCK_AREA;
    void onLock() { raise(LOCK_IS_SELECTED); }
    void onSkill();

    MouseIntractiveSprite *skillArea_, *lockArea_;

    State state_ = SEALED;
    bool isLocked_ = false;
    Label* skill_ = nullptr;
    Display *closed_ = nullptr, *sealed_ = nullptr, *marks_ = nullptr;
};

class NewHeroPetXiLianBoard : public NewHeroPetBaseBoard {
public:
    static constexpr std::size_t SKILLS = 4;

    NewHeroPetXiLianBoard();
    void setData(HeroPetVO* pet) override;   // and no skill is locked
    void update() override;
    void reset();
    std::vector<int> getLockSkillIndexs() const;   // from 0

    std::array<SingleXiLianItem*, SKILLS> skills{};
    GpuReelButton *xilianBtn = nullptr, *returnBtn = nullptr;
    Label* costTxt = nullptr;   // whoever knows the price writes it

private:
    static const Layout LAYOUT;
    void onLock(const Event& event);
    void onOpen() { ask(PetWish::REQUEST_OPEN_SECOND_SKILL); }
};

}   // namespace zenka
