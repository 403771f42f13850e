// The arena's window: the player's rank and what it brings, five others who can be challenged, and the last fights. Opened
// from the town's bar and by jump links. It stays open under the replays that start here.
#pragma once

#include "game/arena/arenamodel.h"
#include "game/ui/itemicon.h"
#include "game/ui/modulemediator.h"

namespace zenka {

class HeroModel;
class ImageGuiderModel;
class ZenkaScroller;

// The picture of another player, as lists of players name it.
std::string portraitOf(const Value& player);

class ArmyItem : public MouseIntractiveSprite {   // somebody who can be challenged
public:
    explicit ArmyItem(const Value& row);

    const Value vo;

private:
    static const Layout LAYOUT;
    Label *rank_ = nullptr, *name_ = nullptr, *level_ = nullptr;
    HeroQualityIcon* head_ = nullptr;
};

class FightRecord : public Display {   // the log, the newest line on top
public:
    FightRecord();
    void addOneRecord(const std::string& markup);
    void clear();

private:
    void show();

    std::vector<std::string> recordArray_;
    Label* const text_;
    ZenkaScroller* const scroller_;
};

class ArenaView : public UltimateEditionBaseView {
public:
    static constexpr EventName<Value> CLICK_ARMY_TO_FIGHT{"click_army_to_fight"};   // on the view: the tapped row

    int imageGuiderID() const override;

    void setInfo(const Value& entry, const std::string& heroPicture, int fightValue);
    void setRank(const Value& rank);
    void countDown();   // a second less until the day's reward
    void setLeftCount(int count);
    void setRest(int seconds);
    void setArmyList(const Value& rows);
    void setRecord(const Value& log);

    GpuReelButton *btnAddCount = nullptr, *btnClearCD = nullptr, *btnRank = nullptr;

private:
    static const Layout LAYOUT;
    void $createChildren() override;
    void onArmy(const Event& event);
    void showTime(const std::string& text);

    MiniLoader* myIco = nullptr;
    Label *txtMyRank = nullptr, *txtMyZhanli = nullptr, *txtRewardMoney = nullptr, *txtLeftTimeReward = nullptr;
    Label *txtLeftCount = nullptr, *txtLeftTimeFight = nullptr;
    Display* armyList = nullptr;
    FightRecord* record = nullptr;
    int leftTime_ = 0;   // seconds until the day's reward
};

class ArenaMediator : public UltimateEditionBaseMediator<ArenaView> {
public:
    ArenaMediator() { this->load({.group = "newarena", .name = "竞技场", .atlas = "new_arena_gpu"}); }

private:
    void onResourceLoaded() override;
    void onEntered(const Value& reply);
    void onSecond() { view->countDown(); }
    void onArmy(const Value& row);
    void onFight(const Value& reply);
    void onFightOver();
    void onState();
    void onAddCount();
    void onCountAdded(const Value& reply);
    void onClearCD();
    void onRank();
    void onRanking(const Value& reply);

    Inject<ArenaModel> arenaModel;
    Inject<HeroModel> heroModel;
    Inject<ImageGuiderModel> imageGuiderModel;
    Inject<TimeManager> timeManager;
};

// Runs once when the main module starts.
class ArenaStartCommand : public Command {
public:
    void run();
};

}   // namespace zenka
