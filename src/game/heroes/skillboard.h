// The board on which big skills are put into their places: those at hand in a list on the left, eight places in a row. Skills
// are dragged onto a place, from one place to another, or off the row. The window saves what has changed.
#pragma once

#include "game/tables/skills.h"
#include "game/ui/mouseintractive.h"

#include <array>

namespace zenka {

class Label;
class Layout;
class List;
class MiniLoader;
class ZenkaScroller;

class SkillItemLoader : public Display {   // a skill's picture with the seal of its quality
public:
    explicit SkillItemLoader(float size);
    void show(const HeroSkillInfo* skill, bool isOpen);   // none: nothing; not the player's: in grey

private:
    MiniLoader* picture_;
    FrameClip* mcSkillQuality;
};

class SkillItem : public MouseIntractiveSprite {
public:
    static constexpr EventName<SkillItem&> DRAGGED{"skillDragged"};
    static constexpr int DEPOT = 0;
    enum Back { PLAIN, SELECTED, TARGET };

    explicit SkillItem(int index);   // its place, 1 to 8, or DEPOT

    const int index;
    UserSkillVO* vo() const { return vo_; }
    void setVo(UserSkillVO* skill);   // none empties it; then it takes no touches
    void lock(int level);             // until the player has reached it
    bool isLock() const { return isLock_; }
    void setBack(Back back) { back_->setFrame(back); }
    SkillItemLoader* pic() const { return pic_; }
    void resetCell();   // its picture comes home

private:
    void onMouseMoveFar() override;
    void onDispose() override { pic_->dispose(); }   // it may be anywhere

    FrameClip* back_;
    const Ref<SkillItemLoader> pic_;
    Ref<UserSkillVO> vo_;
    bool isLock_ = false;
};

class SkillBigSprite : public Display {
public:
    static constexpr int PLACES = 8;
    static constexpr EventName<UserSkillVO&> CLICK_ITEM{"click_item"};   // it was selected
    static constexpr EventName<> DELETE_ITEM{"DELETE_ITEM"};             // the row is another one
    using Skills = std::vector<Ref<UserSkillVO>>;

    explicit SkillBigSprite(int maxSlot);   // so many places are open

    void showSlotCell(const Skills& skills);
    void showDepotCell(const Skills& skills);
    Value getCurrentHeroList() const;   // the row as the server wants it
    void unSelectCell() { selectedSlotCell(nullptr); }

private:
    static const Layout LAYOUT;
    void listenTo(SkillItem* cell);
    void selectedSlotCell(SkillItem* cell);
    void selectFirstCell();
    SkillItem* firstPlaceWithSkill() const;
    SkillItem* getNearestItem(Point finger) const;
    void onTap(const Event& event) { selectedSlotCell(static_cast<SkillItem*>(&event.source)); }
    void startDrag(SkillItem& cell);
    void track();
    void drop();

    std::array<SkillItem*, PLACES> slotCell{};
    std::vector<Ref<SkillItem>> depotCell;
    Display* row_ = nullptr;
    ZenkaScroller* zenkaScroll = nullptr;
    Ref<SkillItem> currentItem;    // the selected one
    Ref<SkillItem> selectedItem;   // the dragged one
    SkillItem* findedItem = nullptr;
};

}   // namespace zenka
