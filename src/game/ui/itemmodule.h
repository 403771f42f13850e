// What a thing is: a tap on an item or a hero's head anywhere in the game opens a small board with its picture, its name
// in the colour of its quality, and its description.
//
//   ItemModule::getInstance()->showItem(item, bind(&BagView::onGoGet));
#pragma once

#include "game/tables/heroes.h"
#include "game/tables/items.h"
#include "game/ui/mywindoweffect.h"

namespace zenka {

class MiniLoader;

// Leads to where the item can be had. The flag says whether the window has done its work, and closes.
using GoGet = Callback<const BaseItemInfo*, bool&>;

class ItemDetailsPanel : public MyWindowEffect {
public:
    ItemDetailsPanel();

    void setData(const BaseItemInfo* item);
    void goesNowhere();   // without the button that leads to where the thing can be had
    void hideView() override;

    Label* txtTitle = nullptr;
    MiniLoader* pic = nullptr;
    Label* txtName = nullptr;
    Label* txtDesc = nullptr;
    GpuReelButton* jumpButton = nullptr;

    Ref<const BaseItemInfo> vo;
    GoGet onItemDetailsInfoClickHandler;   // works once

protected:
    void show(const std::string& picture, const std::string& name, int quality, const std::string& description);

private:
    static constexpr float WIDTH = 490, HEIGHT = 334;
    static const Layout LAYOUT;
    void onJump();

    Display *field_ = nullptr, *lowerLine_ = nullptr, *thing_ = nullptr;
};

// A gem in its socket, which can be taken out.
class GemoDetailPanel : public ItemDetailsPanel {
public:
    explicit GemoDetailPanel(const Callback<>& takeOff);

private:
    static const Layout LAYOUT;
    void onTakeOff();

    Callback<> takeOff_;
};

class HeroDetailPanel : public ItemDetailsPanel {
public:
    HeroDetailPanel();
    void setHero(const HeroInfo* hero);

private:
    Ref<const HeroInfo> hero_;
};

class ItemModule : public Object {
public:
    static ItemModule* getInstance();

    void initStage(Display* container);   // the first one counts; without one nothing opens
    void showItem(const BaseItemInfo* item, const GoGet& goGet = {});
    void showGemoItem(const BaseItemInfo* gem, const Callback<>& takeOff);
    void showHero(const HeroInfo* hero);

private:
    void open(MyWindowEffect* window);

    Ref<Display> container_;
};

}   // namespace zenka
