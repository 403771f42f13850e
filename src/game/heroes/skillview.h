// Which big skills go along into battle. What the player selects on the board is explained above it.
#pragma once

#include "game/heroes/skillboard.h"
#include "game/ui/modulemediator.h"

namespace zenka {

class HeroModel;
class HeroQualityIcon;
class IRemote;

class HeroGroup : public Display {   // whose skill it is: up to four heads, with a plus between them
public:
    HeroGroup();
    void setHero(const std::string& ids);   // "1001,1003"

private:
    struct Cell {
        Display* all;
        HeroQualityIcon* head;
    };
    std::vector<Cell> cells_;
};

class SkillView : public UltimateEditionBaseView {
public:
    void showSkillDetails(const UserSkillVO& skill, int sexHero);

    int maxSlot = 0;   // so many places are open
    SkillBigSprite* bigCell = nullptr;

private:
    static const Layout LAYOUT;
    void $createChildren() override;

    SkillItemLoader* ico = nullptr;
    Label *txtName = nullptr, *txtStatu = nullptr, *txtDesc = nullptr;
    HeroGroup* heroGroup = nullptr;
};

class SkillMediator : public UltimateEditionBaseMediator<SkillView> {
public:
    SkillMediator();

private:
    void onResourceLoaded() override;
    void initView();
    void showSkill(const UserSkillVO& skill);
    void saveSkillConfig();
    void saveSkillConfigResult(const Value& row, const Value& reply);

    Inject<HeroModel> model;
    Inject<IRemote> remote;
};

// Runs once when the main module starts.
class SkillStartCommand : public Command {
public:
    void run();
};

}   // namespace zenka
