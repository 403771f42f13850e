// An evening in the hero hall: who comes along, what he wears, and how he grows.
#include "game/heroes/leftherolist.h"
#include "game/heroes/newformationview.h"
#include "game/heroes/skillview.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/ui/featurewindows.h"
#include "game/ui/starbar.h"
#include "runtime/files/json.h"
#include "tests/journeys/game/package.h"

namespace zenka {

class HeroHall : public PackageJourney {
protected:
    using PackageJourney::PackageJourney;

    void reachTown() {
        startFromChannel();
        tap("EnterButton");
        ASSERT_TRUE(reach("newBtn_btnDeploy", 300));
        wait(1);
    }
    void enter() {
        reachTown();
        tap("newBtn_btnDeploy");
        ASSERT_TRUE(reach("heroUpdateButton"));
        wait(1);
    }
    void tapBeside() {   // closes a small window
        tap(BESIDE);
        wait(1);
    }
    // Back in the town, whose corner shows how strong the line-up is.
    void leave() {
        tap("returnButton");
        ASSERT_TRUE(until([&] { return !shows("heroUpdateButton"); }));
        const int strength = model<HeroModel>()->getDefenceValue();
        EXPECT_TRUE(reach(std::to_string(strength), 5)) << strength;
    }
    std::size_t calls(const char* command) { return server->calls(command).size(); }
    static const HeroVo& heroOn(int place) {
        const auto& heroes = model<HeroModel>()->starArr();
        return **std::ranges::find(heroes, place, [](const auto& hero) { return hero->fieldNum; });
    }
};

TEST_F(HeroHall, AnotherHeroComesAlongAndIsDressed) {
    enter();
    picture("heroes");
    drag("place7", {0, 150});   // he stays at home
    EXPECT_TRUE(until([&] { return calls("embattleAction!embattleHero") == 1; }));
    tap("place7");
    wait(1);
    picture("picker");
    tap("半壶先生");
    EXPECT_TRUE(until([&] { return calls("embattleAction!embattleHero") == 2; }));
    wait(1);
    EXPECT_EQ(heroOn(7).hero_name(), "半壶先生");

    tap("slot1");
    wait(1);
    picture("weapons");
    tap("白银家伙");
    EXPECT_TRUE(until([&] { return !heroOn(7).heroEquip[0].empty(); }));
    tap("slot5");
    EXPECT_TRUE(reach("把它穿回家了")) << "nobody has a spare one";
    tap("yijianchuandaiButton");
    EXPECT_TRUE(until([&] { return !heroOn(7).heroEquip[4].empty(); }));
    wait(1);
    picture("dressed");

    leave();
}

TEST_F(HeroHall, PillsAndSoulsMakeAHeroStronger) {
    enter();
    tap("place2");
    tap("heroUpdateButton");
    wait(2);
    picture("pills");
    const unsigned before = heroOn(2).exp;
    tap("useingButton");
    EXPECT_TRUE(reach("经验+"));
    EXPECT_GT(heroOn(2).exp, before);
    wait(1);
    tapBeside();

    tap("place1");
    tap("resDetailBtn");
    wait(1);
    picture("detail");
    tap("btnHeroUpstar");
    EXPECT_TRUE(reach("英雄升星成功"));
    EXPECT_EQ(readJson(server->calls("build!heroUpStar").back().asked)["uHeroId"].kind(), Value::TEXT);
    EXPECT_EQ(heroOn(1).star_level(), 1);
    wait(1);
    picture("star");
    tapBeside(), tapBeside();   // the celebration, then the window
    EXPECT_TRUE(shows("1星")) << "also behind it";
    const auto& head = dynamic_cast<LeftHeroItemCell&>(*find("place1")).icon()->children();
    const auto stars = std::ranges::find_if(head, [](const auto& part) { return dynamic_cast<StarBar*>(part.get()); });
    EXPECT_TRUE((*stars)->children()[0]->visible()) << "and at his head in the line-up";
    leave();
}

TEST_F(HeroHall, StandsOpenWhenNobodyIsInTheLineUp) {
    reachTown();
    server->player([](server::Player& player) {
        const Value heroes = player.heroes();
        for (const Value& hero : heroes.list()) hero.set("fieldNum", 0);
    });
    restart();
    reachTown();
    auto* const screen = PopupManager::getInstance()->showTopPanel<NewFormationView>(
        {.params = {NewFormationView::NEWFORMATIONSTATUS_XINGGUANGCHI}, .urgent = true});
    ASSERT_TRUE(reach("btnBaseTrain"));
    wait(1);
    picture("empty");
    EXPECT_FALSE(find("btnBaseTrain")->touchable() || find("btnAdvanceTrain")->touchable()) << "nobody is trained";
    screen->showHeroMedalView();
    tap("medal3");
    wait(1);
}

TEST_F(HeroHall, TheStarlightPoolTrainsWhoeverIsSelected) {
    reachTown();
    FeatureWindows::getInstance()->open<NewFormationView>({NewFormationView::NEWFORMATIONSTATUS_XINGGUANGCHI});
    ASSERT_TRUE(reach("btnBaseTrain"));
    wait(1);
    tap("place2");
    tap("btnBaseTrain");
    EXPECT_TRUE(until([&] { return heroOn(2).totalPoint() > 0; }));
    const HeroVo& trained = heroOn(2);
    const auto best = static_cast<std::size_t>(std::ranges::max_element(trained.addPoint) - trained.addPoint.begin());
    const std::string value = std::to_string(trained.addPoint[best]) + "/";
    EXPECT_TRUE(shows(value));
    tap("place1");   // while the new values still blink
    wait(1);
    EXPECT_FALSE(shows(value)) << "it is not this hero's";
    tap("place2");
    wait(0.4);
    picture("pool");
    tap("ball1");
    EXPECT_TRUE(reach("激活需要所有属性达到3"));
    tap("btnAdvanceTrain");   // he has the stones for it
    EXPECT_TRUE(until([&] { return calls("starlight!trainHeroProperty") == 1; }));
}

// No button leads to these two yet.
TEST_F(HeroHall, MedalsAreLitAndSkillsFindTheirPlaces) {
    reachTown();
    PopupManager::getInstance()->showTopPanel<SkillView>({.urgent = true});
    ASSERT_TRUE(reach("已激活"));
    wait(1);
    dragTo("depot1", "skill1");
    EXPECT_TRUE(until([&] { return calls("embattleAction!embattleSkill") == 1; }));
    wait(1);
    picture("skills");
    EXPECT_EQ(model<HeroModel>()->getSlotSkillList().size(), 1u);
    tap("returnButton");
    wait(1);

    auto* const screen = PopupManager::getInstance()->showTopPanel<NewFormationView>({.urgent = true});
    ASSERT_TRUE(reach("heroUpdateButton"));
    wait(1);
    screen->showHeroMedalView();
    picture("medals");
    tap("medal3");
    wait(1);
    picture("medal");
}

}   // namespace zenka
