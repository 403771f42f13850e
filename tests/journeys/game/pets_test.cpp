// The pets' boards, which nothing in the game opens yet: each with a real pet, and what taps on them say.
#include "game/common/sys.h"
#include "game/companions/heropetmodel.h"
#include "game/companions/petwindows.h"
#include "game/heroes/newformationview.h"
#include "game/ui/apps.h"
#include "game/ui/popupmanager.h"
#include "tests/journeys/game/package.h"

namespace zenka {

TEST_F(PackageJourney, ThePetsBoardsShowOnePetAndSayWhatThePlayerWants) {
    using Window = NewHeroPetOperateWin;
    comeHome();
    server->player([](server::Player& player) {
        for (const int kind : {10, 11, 1, 2, 3, 4, 5, 6, 7}) player.adopt(kind);
        const Value pets = player.part("pets")["list"];
        for (const Value& pet : pets.list()) {
            if (pet["petId"] == 10) pet.set("petPs", {{"1", Value::List{101}}});
            if (pet["petId"] == 11) pet.set("petPs", {{"1", Value::List{101, 102}}});
        }
    });
    restart();
    comeHome();
    PopupManager::getInstance()->showTopPanel<NewFormationView>({.urgent = true});   // whose pictures they share
    ASSERT_TRUE(reach("heroUpdateButton"));
    wait(1);

    const auto& pets = *model<HeroPetModel>();
    const auto ear = make<Ear>();
    Window* const window = SYS::apps->addChild(make<Window>());
    for (const auto* event :
         {&Window::SHOW_XILIAN_ALERT, &Window::SHOW_XILIAN_ALERT_2, &Window::REQUEST_OPEN_SECOND_SKILL,
          &Window::START_XILIAN_SKILL, &Window::GET_AUTO_EATING_DATA, &Window::START_EATING_PET})
        ear->hear(window, *event, event->text);
    window->setBoardType(Window::INFORMATION_BOARD);
    window->returnType = Window::TO_INFORMATION;
    const auto petOf = [&](int kind) {
        return std::ranges::find(pets.userPetsData(), kind, [](const auto& pet) { return pet->petId; })->get();
    };
    window->setData(petOf(10));
    window->showFromRight();
    wait(1);
    picture("info");

    tap("Growth_Btn"), wait(0.3);
    picture("growth");
    tap("bigFanhuiButton"), tap("Xilian_Btn"), wait(0.3);
    NewHeroPetXiLianBoard& skills = *window->xilianBoard;
    const auto touch = [&](std::size_t row, const char* area) {
        Display* const place = skills.skills[row]->child(area);
        const Point at = place->pointIn(loop->game, {30, 20});
        loop->input->press(at), turn(), loop->input->lift(at), turn();
    };
    touch(0, "lock"), touch(1, "lock"), touch(1, "skill");
    EXPECT_TRUE(skills.getLockSkillIndexs().empty());
    picture("place");
    window->setData(petOf(11));
    touch(0, "lock"), touch(1, "lock");
    EXPECT_EQ(skills.getLockSkillIndexs(), std::vector{0}) << "one always stays free";
    tap("BigXiliangBtn");
    picture("skills");
    tap("bigFanhuiButton"), tap("UpgradeButton"), wait(0.3);
    tap("MiddleAutoAddBtn");
    window->upgradeBoard->setEatingData(pets.autoEatingPetData());
    EXPECT_EQ(window->upgradeBoard->getTotalCost(), 60000);
    wait(0.5);
    picture("food");
    tap("eating1");
    window->selectHeroPetWin->showHeroPetList(pets.getEatingHeroPetDatas(window->data()),
                                              window->upgradeBoard->eatingData());
    wait(1);
    picture("list");
    const std::size_t chosen = window->selectHeroPetWin->getSelectedDatas().size();
    tap("pet" + std::to_string(petOf(10)->userPetId));
    EXPECT_EQ(window->selectHeroPetWin->getSelectedDatas().size(), chosen + 1);
    EXPECT_EQ(ear->heard, "Show_Xilian_Alert Show_Xilian_Alert_2 Request_Open_Second_Skill Show_Xilian_Alert "
                          "Start_XiLian_Skill Get_Auto_Eating_Data");
}

}   // namespace zenka
