// The window that shows a pet's boards, one at a time, and over it the list from which the pet's food is chosen. What the
// player wants is told by events; whoever opens the window answers them with the pets' model and hands the pet in again.
// Nothing in the game opens it yet.
#pragma once

#include "game/companions/petboards.h"
#include "game/player/herovo.h"
#include "game/ui/mydisplayobjecteffect.h"

namespace zenka {

class ZenkaScroller;

class SingleHeroPetUI : public MouseIntractiveSprite {   // a pet in a list
public:
    static constexpr EventName<SingleHeroPetUI&> ITEM_SELECTED{"ITEM_SELECTED"};   // goes up

    explicit SingleHeroPetUI(HeroPetVO* pet, bool canSelect = false);   // to choose from, or to see who wears it
    const Ref<HeroPetVO> data;
    bool isSelected() const { return back_->frame() == 1; }
    void setSelected(bool selected);

private:
    static const Layout LAYOUT;
    void onMouseClick() override { raiseUp(ITEM_SELECTED, *this); }

    FrameClip* back_ = nullptr;
    ItemIcon* icon_ = nullptr;
    Label *name_ = nullptr, *level_ = nullptr, *growth_ = nullptr, *owner_ = nullptr;
    Display *box_ = nullptr, *tick_ = nullptr, *isWorn_ = nullptr, *isFree_ = nullptr;
};

class NewSelectHeroPetWin : public MyDisplayObjectEffect {
public:
    using Pets = std::vector<HeroPetVO*>;

    NewSelectHeroPetWin();
    void showHeroPetList(const Pets& pets, const Pets& selected);
    Pets getSelectedDatas() const;

    Ref<HeroPetVO> data;   // who will eat them
    GpuReelButton* sureBtn = nullptr;

private:
    static const Layout LAYOUT;
    void onSelected(SingleHeroPetUI& row) { row.setSelected(!row.isSelected()); }

    Display* content_ = nullptr;
    ZenkaScroller* scroller_ = nullptr;
    std::vector<Ref<SingleHeroPetUI>> rows_;
};

class NewHeroPetOperateWin : public MyDisplayObjectEffect {
public:
    enum Board { NONE, INFORMATION_BOARD, XILIAN_BOARD, UPGRADE_BOARD, CHENGZHANG_BOARD };
    enum Return { CLOSES, TO_INFORMATION };   // what the boards' return buttons do

    static constexpr EventName<> DISPLAY_CHANGE_HERO_PET_BOARD{"Display_Change_Hero_Pet_Board"},
        DELETE_RELATIONSHIP_PET{"Delete_Relationship_Pet"}, UPDATE_XILIAN_COST{"Update_Xilian_Cost"},
        SHOW_XILIAN_ALERT{"Show_Xilian_Alert"}, REQUEST_OPEN_SECOND_SKILL{"Request_Open_Second_Skill"},
        SHOW_XILIAN_ALERT_1{"Show_Xilian_Alert_1"}, SHOW_XILIAN_ALERT_2{"Show_Xilian_Alert_2"},
        START_XILIAN_SKILL{"Start_XiLian_Skill"}, REFRESH_PET_CHENG_ZHANG_VALUE{"Refresh_Pet_Cheng_Zhang_Value"},
        SELECT_EATING_PET{"Select_Eating_Pet"}, START_EATING_PET{"Start_Eating_Pet"},
        GET_AUTO_EATING_DATA{"Get_Auto_Eating_Data"};

    NewHeroPetOperateWin();
    void setBoardType(Board board);
    Board boardType() const { return board_; }
    void setData(HeroPetVO* pet);   // none changes nothing
    HeroPetVO* data() const { return pet_; }
    void hideView() override;   // and forgets the pet

    Return returnType = CLOSES;
    Ref<HeroVo> heroVo;   // who wears the pet

    NewHeroPetInfoBoard* informationBoard = nullptr;
    NewHeroPetXiLianBoard* xilianBoard = nullptr;
    NewHeroPetUpgradeBoard* upgradeBoard = nullptr;
    NewHeroPetChengzhangBoard* chengzhangBoard = nullptr;
    Ref<NewSelectHeroPetWin> selectHeroPetWin;   // from the first time on that it is needed

private:
    static const Layout LAYOUT;
    NewHeroPetBaseBoard* shown() const;
    void onWish(PetWish wish);
    void onReturn();
    void onPlace();

    Board board_ = NONE;
    Ref<HeroPetVO> pet_;
    Display *mask_ = nullptr, *content_ = nullptr;
};

}   // namespace zenka
