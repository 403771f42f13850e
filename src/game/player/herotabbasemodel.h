// The base of models whose windows show the player's heroes in pages of eight.
#pragma once

#include "game/player/basemodel.h"

namespace zenka {

class HeroModel;
class HeroVo;

class IHeroTabBaseModel {
public:
    virtual HeroVo* hero() const = 0;   // the selected one
    virtual int currentPage() const = 0;

protected:
    ~IHeroTabBaseModel() = default;
};

class HeroTabBaseModel : public BaseModel, public IHeroTabBaseModel {
public:
    static constexpr int Hero_Per_Page = 8;

    int currentPage() const override { return page_; }   // from 1
    void setCurrentPage(int page) { page_ = page; }
    int getHeroTotalPageNum();
    static bool judgeChangePage(int step, int page, int pages) { return page + step >= 1 && page + step <= pages; }

    HeroVo* hero() const override { return _hero; }
    virtual void setHero(HeroVo* hero);   // also turns to the page that it is on

protected:
    Ref<HeroVo> _hero;
    Inject<HeroModel> heroModel;

private:
    int page_ = 1;
};

}   // namespace zenka
