// The hero screen: the line-up on the left, the selected hero beside it, and what he wears. In place of the hero there may be
// another page that shows something of him. Opened by the town's 英雄, by two buildings and by links.
#pragma once

#include "game/heroes/leftherolist.h"
#include "game/ui/heropage.h"
#include "game/ui/modulemediator.h"

namespace zenka {

class FormationMiddleMC;
class HeroDetailWindow;
class HeroPetModel;
class HeroSelectWindow;
class ItemSelectListScrollCell;
class ItemSelectWindow;
class RightEquipCell;
class RightEquipList;

class NewFormationView : public UltimateEditionBaseView {
public:
    NewFormationView();
    ~NewFormationView() override;

    // What it opens with: the number of a page, or nothing.
    static constexpr int NEWFORMATIONSTATUS_XINGGUANGCHI = HeroPages::POOL,
                         NEWFORMATIONSTATUS_CALLSPIRIT = HeroPages::SPIRIT, NEWFORMATIONSTATUS_SOUL = HeroPages::SOUL;

    // Every part of the screen shows him. The same one again brings them up to date.
    HeroVo* currentSelectedHeroVO() const { return hero_; }
    void setCurrentSelectedHeroVO(HeroVo* hero);

    void showHeroInfoView() { showPage(HeroPages::INFO); }
    void showHeroPoolView() { showPage(HeroPages::POOL); }
    void showHeroSpiteView() { showPage(HeroPages::SPIRIT); }
    void showHeroSoulView() { showPage(HeroPages::SOUL); }
    void showHeroMedalView() { showPage(HeroPages::MEDAL); }
    bool shows(HeroPages::Number page) const { return shown_ == page; }

    LeftHeroList* lineUp = nullptr;
    FormationMiddleMC* middle = nullptr;
    RightEquipList* equipment = nullptr;

private:
    static const Layout LAYOUT;
    void $createChildren() override;
    void showPage(HeroPages::Number number);
    template <class Window> Window* open(Ref<Window>& window);

    void onHeroSelected();
    void onEmptyPlace(LeftHeroItemCell& place);
    void onHeroChosen(HeroCopyVO& hero);
    void showHeroDetailWindow();
    void onEquipment(RightEquipCell& slot);
    void onEmptySlot(RightEquipCell& slot);
    void onItemChosen(ItemSelectListScrollCell& cell);

    Ref<HeroVo> hero_;
    std::map<HeroPages::Number, HeroPage*> pages_;   // those that were shown
    HeroPages::Number shown_ = HeroPages::INFO;
    LeftHeroItemCell* place_ = nullptr;   // to be filled by who is chosen
    Ref<HeroSelectWindow> heroPicker_;
    Ref<ItemSelectWindow> itemPicker_;
    Ref<HeroDetailWindow> detail_;
};

class NewFormationMediator : public BaseModuleMediator<NewFormationView> {
public:
    NewFormationMediator();

private:
    void onPictures();
    void onResourceLoaded() override;
    void refresh();
    void showStrength();
    void onOneKey();
    void showLevels();
    void onReturn();
    void close() { view->showOut(); }
    void onDispose() override;

    Inject<HeroModel> heroModel;
};

// Saves a line-up that was not made on the screen.
class NewSaveFormationCommand : public Command {
public:
    void run(const Value& lineUp);

private:
    void onSaved(const Value& lineUp, const Value& reply);

    Inject<HeroModel> heroModel;
    Inject<IRemote> remote;
};

// Runs once when the main module starts.
class NewFormationStartCommand : public Command {
public:
    void run();

private:
    static void openScreen(const Value::List& params);
    static void openDetails(const Value::List& params);
};

}   // namespace zenka
