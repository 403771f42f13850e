// What the selected hero wears, on the right of the hero screen: six pieces and a pet.
#pragma once

#include "game/player/bagitems.h"
#include "game/player/herovo.h"
#include "game/ui/itemicon.h"
#include "runtime/module/module.h"

namespace zenka {

class BackpackModel;
class HeroModel;
class HeroPetModel;
class HeroPetVO;

class RightEquipCell : public Display {
public:
    static constexpr int WINGS = 6, PET = 7;

    // These go up.
    static constexpr EventName<RightEquipCell&> EQUIPSELECTED{"EQUIPSELECTED"};
    static constexpr EventName<RightEquipCell&> EQUIPSADDCLICK{"EQUIPSADDCLICK"};         // it is empty
    static constexpr EventName<RightEquipCell&> EQUIPHECHENGCLICK{"EQUIPHECHENGCLICK"};   // its piece can rise in rank

    explicit RightEquipCell(int index);

    const int index;   // the type of the equipment that it holds; 7: the pet
    bool isChongWu() const { return index == PET; }
    bool hasEquip() const { return equipVo || heroPetVO; }
    void resetEquip(EquipmentVo* equipment);   // none empties it, as below
    void resetPet(HeroPetVO* pet);

    Ref<EquipmentVo> equipVo;   // one of the two
    Ref<HeroPetVO> heroPetVO;

private:
    static const Layout LAYOUT;
    void onIcon();
    void onBadge() { raiseUp(EQUIPHECHENGCLICK, *this); }
    void show(const std::string& picture, int level, bool canRise);

    ItemIcon* icon = nullptr;
    Display *addButton2 = nullptr, *lockIcon = nullptr, *hechengButton = nullptr;
    FrameClip *equipTipMC = nullptr, *specialMC = nullptr;
};

class RightEquipList : public Display {
public:
    static constexpr EventName<EquipmentVo&> VIEWEVENTTAKEONEQUIPMENTEVENT{"VIEWEVENTTAKEONEQUIPMENTEVENT"};
    static constexpr EventName<HeroPetVO&> VIEWEVENTTAKEONPETEVENT{"VIEWEVENTTAKEONPETEVENT"};

    RightEquipList();

    void resetHeroInfo(HeroVo* hero);
    void resetEquip(EquipmentVo& equipment) {
        raise(VIEWEVENTTAKEONEQUIPMENTEVENT, equipment);
    }   // the hero shall wear it
    void resetChongWu(HeroPetVO& pet) { raise(VIEWEVENTTAKEONPETEVENT, pet); }
    RightEquipCell* cell(int index) const { return cells_[static_cast<std::size_t>(index - 1)]; }

    Ref<HeroVo> heroVO;
    RightEquipCell* currentEditEquip = nullptr;   // the one that was tapped last
    HeroPetModel* pets = nullptr;
    GpuReelButton* yijianchuandaiButton = nullptr;

private:
    static const Layout LAYOUT;
    void onCell(RightEquipCell& cell) { currentEditEquip = &cell; }

    std::array<RightEquipCell*, RightEquipCell::PET> cells_{};
};

class RightEquipListMediator : public Mediator<RightEquipList> {
public:
    RightEquipListMediator();

private:
    void takeOn(EquipmentVo& equipment);
    void onTakenOn();
    void takeOnPet(HeroPetVO& pet);
    void takeOnBest();
    void onReplaced(EquipmentVo& equipment);
    void onTakenOff();
    void refresh() { view->resetHeroInfo(view->heroVO); }

    Inject<BackpackModel> bagModel;
    Inject<HeroModel> heroModel;
    Inject<HeroPetModel> petModel;
};

}   // namespace zenka
