// The cells of lists, rewards and details: an item with its count, a hero's head with its stars. A tap shows what is
// known about it.
//   icon->setItem(StaticInfoManager::getInstance()->findBaseItemInfo(id));
//   icon->setItemNum("12");
#pragma once

#include "game/tables/heroes.h"
#include "game/tables/items.h"
#include "game/ui/itemmodule.h"
#include "game/ui/miniloader.h"
#include "game/ui/mouseintractive.h"
#include "game/ui/starbar.h"
#include "game/ui/strokelabel.h"

namespace zenka {

class ItemIcon : public MouseIntractiveSprite {
public:
    ItemIcon();

    void setItem(const BaseItemInfo* item);                         // with its picture; none: a cell without one
    void setBase(const BaseItemInfo* item) { baseItemVo = item; }   // none: a tap shows nothing
    void loadPic(const std::string& url) { pic->load(url); }
    void unloadPic() { pic->unload(); }
    void setItemNum(const std::string& markup) { itemNumLabel->setMarkup(markup); }
    void setItemNumLabelY(float y) { itemNumLabel->setY(y); }
    void itemNumLabel48Pixel() { setItemNumLabelY(48); }
    float backWidth() const { return backMovie->width(); }
    float backHeight() const { return backMovie->height(); }

    FrameClip* backMovie;   // plain, selected, locked
    MiniLoader* pic;
    StrokeLabel* itemNumLabel;
    Ref<const BaseItemInfo> baseItemVo;
    GoGet onItemDetailsInfoClickHandler;   // leads to where the item can be had

protected:
    void onMouseClick() override;
};

class HeroQualityIcon : public MouseIntractiveSprite {
public:
    HeroQualityIcon();

    void setBase(const HeroInfo* hero) { heroInfo = hero; }
    void setStarNum(int stars);   // which also choose the frame
    void changeHeroHead(const std::string& url) { head_->load(url); }
    void hideSome();   // an empty cell

    FrameClip* back;
    StrokeLabel* levelLabel;
    Ref<const HeroInfo> heroInfo;

protected:
    void onMouseClick() override;

private:
    MiniLoader* head_;
    StarBar* stars_;
};

}   // namespace zenka
