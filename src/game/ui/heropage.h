// The hero screen has room for pages beside the line-up, which show something of the selected hero. A feature that has
// one adds it in its start command:
//
//   HeroPages::getInstance()->add<HeroSoulView>(HeroPages::SOUL);
#pragma once

#include "game/player/herovo.h"
#include "runtime/device/program.h"
#include "runtime/display/display.h"

#include <map>

namespace zenka {

class HeroPage : public Display {
public:
    virtual void setHeroData(HeroVo* hero) = 0;   // the selected one, also while the page is hidden
};

class HeroPages : public Object {
public:
    enum Number { INFO, POOL = 4, SPIRIT = 5, SOUL = 6, MEDAL = 7 };   // POOL to SOUL are what the screen may open with

    static HeroPages* getInstance() { return program()->only<HeroPages>(); }

    template <std::derived_from<HeroPage> Page> void add(Number number) { pages_[number] = &create<Page>; }
    bool has(int number) const { return pages_.contains(static_cast<Number>(number)); }
    Ref<HeroPage> create(Number number) const {   // none as long as nobody has added it
        const auto page = pages_.find(number);
        return page == pages_.end() ? nullptr : page->second();
    }

private:
    template <class Page> static Ref<HeroPage> create() { return make<Page>(); }

    std::map<Number, Ref<HeroPage> (*)()> pages_;
};

}   // namespace zenka
