// All heroes that can be recruited: first those whom the player has, then the others, each with the souls that he wants.
#pragma once

#include "game/player/herovo.h"
#include "game/ui/itemicon.h"
#include "game/ui/zenkascroller.h"

namespace zenka {

struct PubListHeroVO {
    Ref<const HeroInfo> heroInfo;
    Ref<HeroVo> heroVO;   // none: the player does not have him
};

class HeroItem : public MouseIntractiveSprite {
public:
    static constexpr float WIDTH = 398, HEIGHT = 139;
    explicit HeroItem(const PubListHeroVO& entry);
    const PubListHeroVO heroVO;

private:
    void onMouseOver() override {
        back_->setFrame(1);
        MouseIntractiveSprite::onMouseOver();
    }
    void onMouseMoveFar() override {
        back_->setFrame(0);
        MouseIntractiveSprite::onMouseMoveFar();
    }
    void onMouseUp() override {
        back_->setFrame(0);
        MouseIntractiveSprite::onMouseUp();
    }

    FrameClip* back_ = nullptr;
};

class PubHeroListPanel : public BaseScrollPanel {
public:
    static constexpr EventName<PubListHeroVO> HERO_SELECTED{"HERO_SELECTED"};
    void createList(const std::vector<PubListHeroVO>& entries);
    HeroItem* getHeroItemByIndex(std::size_t index) const;   // of those whom the player has; none if there are fewer

private:
    float add(const std::vector<PubListHeroVO>& entries, bool owned, float top);   // gives its lower edge
    void onTap(int entry) { raise(HERO_SELECTED, entries_[static_cast<std::size_t>(entry)]); }

    std::vector<PubListHeroVO> entries_;
};

}   // namespace zenka
