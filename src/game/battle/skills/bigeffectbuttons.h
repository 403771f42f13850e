// The buttons of the big skills, at the foot of the battle's HUD: each cools down after its skill was cast. In the endless
// mode a locked one offers to open its skill for premium currency.
#pragma once

#include "game/battle/hud/bigeffectbar.h"
#include "game/ui/miniloader.h"
#include "game/ui/strokelabel.h"
#include "runtime/display/input.h"

namespace zenka {
class JsAndAs;
class UserModel;
}   // namespace zenka

namespace zenka::battle {

class EndlessBigSkillLockVO;
class UserDataModel;

class BigEffectButtonCell : public Display {
public:
    static constexpr EventName<> SELECT{"select"};             // it was tapped, or its number pressed
    static constexpr EventName<> VO_COMPLETE{"vo_complete"};   // it has got its skill

    BigEffectButtonCell(int index, bool isActive);

    const int index;   // its place, from 0
    const bool isActive;

    void initData(UserSkillVO* skill);   // none: it stays locked
    UserSkillVO* bigEffectVO() const { return skill_; }
    void setHeroName(const std::string& name) { heroNameText_->setText(name); }

    int enabled() const { return skill_ ? enabled_ : 0; }   // 0: its skill is locked
    void setEnabled(int enabled);

    bool cdIsOK() const { return cdIsOK_; }   // the skill can be cast
    void useCD();                             // it was cast
    void clearCD();                           // ready at once
    void fillAllCD();                         // not ready until it is cleared
    void showUseTip() { mark(true); }         // the player aims with it
    void hideUseTip() { mark(false); }

private:
    void onTouch(const Touch& touch);
    void countDown();
    void stopCD();
    void showNoSeconds();
    void setCdIsOK(bool ready);
    void showCDOKEffect();
    void mark(bool chosen);
    void onEffectOver();
    template <class Picture> Picture* part(const Ref<Picture>& picture, Point place = {});

    Ref<UserSkillVO> skill_;
    int enabled_ = -1;
    bool worksByItself_ = false;   // and takes no taps
    bool cdIsOK_ = false;
    int currentCDTime_ = 0;   // frames since it was cast
    Tap tap_;

    // Pictures that are missing are none.
    FrameClip* back_ = nullptr;
    MiniLoader* icon_ = nullptr;
    Image *border_ = nullptr, *cover_ = nullptr, *lock_ = nullptr;
    Label *seconds_ = nullptr, *heroNameText_ = nullptr;
    FrameClip* ready_ = nullptr;
};

class BigEffectButtonMediator : public Mediator<BigEffectButtonCell> {
public:
    BigEffectButtonMediator();

private:
    void onSkill();
    void onSelect();
    void offer();
    int priceOf(const EndlessBigSkillLockVO& lock) const;
    void buy(int type);
    void onReply(const Value& reply);
    void onBought(const Value& reply);

    Inject<JsAndAs> jsAndAs;
    Inject<UserDataModel> userDataModel;
    Inject<UserModel> userModel;
};

// The row. It slides in from below when a wave begins, and out when it is over.
class BigEffectButtonList : public BigEffectBar {
public:
    BigEffectButtonList();

    void showEndlessUI() override;
    void reSize(float stageHeight) override;

    void addBigEffect(int place, bool active) override;
    void clearBigEffectCell() override;
    void reInitBigEffect(UserSkillVO* skill) override;
    UserSkillVO* skillAt(int place) const override;
    Display* buttonAt(int place) const override { return getBigEffectCellByIndex(place); }
    BigEffectButtonCell* getBigEffectCell(int skill) const;   // these are none if there is none
    BigEffectButtonCell* getBigEffectCellByIndex(int place) const;
    bool isHasBIgEffect() const override { return !cells_->children().empty(); }

    void showAll() override;
    void hideAll() override;

    void useCD(int skill) override;
    bool CDIsOK(int skill) const override;
    void showUseTip(int skill) override;
    void hideUseTip(int skill) override;
    void clearAllCD() override;

private:
    BigEffectButtonCell* cell(std::size_t number) const;
    void slideTo(float y);
    void onFrame();
    void onKey(KeyPress& key);

    Display *const holder_, *const cells_;
    Ref<Image> back_, endlessBack_;
    bool isHide_ = true;
    float targetY_ = 0, mapHeight_ = 0;
};

}   // namespace zenka::battle
