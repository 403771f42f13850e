// The line-up on the left of the hero screen: eight places, which open with the player's level. A tap selects a hero or
// asks for one; dragged heroes change places or leave. Each change is saved at once.
#pragma once

#include "game/common/iremote.h"
#include "game/player/herovo.h"
#include "game/ui/itemicon.h"
#include "runtime/module/module.h"

namespace zenka {

class FormationConditionVO;
class HeroModel;
class UserModel;

// A hero as the line-up is being edited. The hero's own place changes when the server has agreed.
class HeroCopyVO : public Object {
public:
    explicit HeroCopyVO(HeroVo* hero) : heroVO(hero), fieldNum(hero->fieldNum) {}

    const Ref<HeroVo> heroVO;
    int fieldNum;   // 1 to 8; 0: not in the line-up
};

class LeftHeroItemCell : public MouseIntractiveSprite {
public:
    static constexpr EventName<LeftHeroItemCell&> ADDHEROCLICK{"ADDHEROCLICK"};   // an empty one was tapped; goes up
    static constexpr EventName<LeftHeroItemCell&> HEROSELECTED{"HEROSELECTED"};
    static constexpr EventName<LeftHeroItemCell&> HEROMOVEDOUT{"HEROMOVEDOUT"};   // its hero is being dragged ...
    static constexpr EventName<> HERODRAGEND{"HERODRAGEND"};                      // ... and let go

    enum Back { PLAIN, SELECTED, TARGET };

    explicit LeftHeroItemCell(int number);

    const int number;   // 1 to 8
    bool isOpen() const { return touchable(); }
    HeroCopyVO* heroVO() const { return hero_; }
    HeroQualityIcon* icon() const { return cell; }

    void initCondition(const FormationConditionVO& row, int playerLevel);
    void importHeroVO(HeroCopyVO* hero);   // none empties it
    void showStars();
    void deleteHero();   // he leaves the line-up
    void setBack(Back back) { back_->setFrame(back); }
    Point middle() const { return {x() + back_->width() / 2, y() + back_->height() / 2}; }

    void resetCell() { changeCell(cell); }           // its own icon comes home
    void changeCell(HeroQualityIcon* icon);          // shows another one's
    void changeCellConfirm(HeroQualityIcon* icon);   // and keeps it

private:
    static const Layout LAYOUT;

    void onMouseMoveFar() override;
    void onMouseUp() override;
    void onMouseClick() override;
    void onDispose() override { cell->dispose(); }   // it may be anywhere
    void showHero();
    void pulse();

    Ref<HeroCopyVO> hero_;
    Ref<HeroQualityIcon> cell = make<HeroQualityIcon>();
    FrameClip* back_ = nullptr;
    Image* addMark_ = nullptr;
    Label *lock_ = nullptr, *position_ = nullptr;
    float pulseStep_ = 0.02f;
};

class LeftHeroList : public Display {
public:
    static constexpr int PLACES = 8;
    static constexpr EventName<> HEROSELECTED{"HEROSELECTED"};   // the selection was set
    static constexpr EventName<> VIEWEVENTSAVEFORMATIONEVENT{"VIEWEVENTSAVEFORMATIONEVENT"};
    using Heroes = std::vector<Ref<HeroCopyVO>>;

    LeftHeroList();

    void initCondition(const std::vector<Ref<const FormationConditionVO>>& rows, int playerLevel);
    void initHeroList(const Heroes& heroes);
    void selectCell(LeftHeroItemCell* cell);
    void addHero(LeftHeroItemCell* cell, HeroCopyVO* hero);

    const Heroes& heroList() const { return heroes_; }
    LeftHeroItemCell* selectedCell() const { return selected_; }
    LeftHeroItemCell* getCellByIndex(std::size_t index) const { return cells_[index]; }

private:
    static const Layout LAYOUT;
    enum class Drop { STAYS, MOVES, LEAVES };

    void onSelected(LeftHeroItemCell& cell) { selectCell(&cell); }
    void startDrag(LeftHeroItemCell& cell);
    void track();
    void drop();
    void exchange(LeftHeroItemCell& from, LeftHeroItemCell& to);
    LeftHeroItemCell* placeUnder(Point finger) const;

    Heroes heroes_;
    Display* grid_ = nullptr;
    std::array<LeftHeroItemCell*, PLACES> cells_{};
    LeftHeroItemCell *selected_ = nullptr, *dragged_ = nullptr, *target_ = nullptr;
    Drop drop_ = Drop::STAYS;   // what letting go would do now
};

class LeftHeroListMediator : public Mediator<LeftHeroList> {
public:
    LeftHeroListMediator();

private:
    void showHeroes();
    void showStars();
    void save();
    void onSaved(const Value& lineUp, const Value& reply);

    Inject<HeroModel> heroModel;
    Inject<UserModel> userModel;
    Inject<IRemote> remote;
};

}   // namespace zenka
