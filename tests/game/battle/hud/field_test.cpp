// What the HUD brings onto the field, and says about those who walk on it.
#include "game/battle/hud/dragheroguide.h"
#include "game/battle/hud/fighttip.h"
#include "tests/game/battle/hud/hud.h"

namespace zenka::battle {

class HudField : public Hud {
protected:
    // Takes the first row of the monster table that shows a blood bar and sets such a monster on a
    // random starting point. Each call makes another one of the same kind. The row is used without
    // a check, so the tables must be loaded and hold at least one boss.
    MapMonsterVo& boss() {
        const auto& rows = StaticInfoManager::getInstance()->monsterStaticInfoDic;
        const auto row = std::ranges::find_if(rows, [](const auto& one) { return one.second->showblood != 0; });
        return *model<MonsterModel>()
                    .creatMonsterByMonsterConfigData(*row->second, *model<GameMapModel>().getRandomBeginPointVo())
                    ->mapMonsterVo;
    }
    const std::vector<Ref<Display>>& bars() { return hud->bossBloodListComponent->cells(); }
};

TEST_F(HudField, ABossHasABarThatFadesWithHimAndTheNextMovesUp) {
    open();
    MapMonsterVo &first = boss(), &second = boss();
    ASSERT_EQ(bars().size(), 2);
    wait(0.4);
    // The second bar stands 65 below the first, and has to slide to 0 once the first is gone.
    EXPECT_EQ(bars()[1]->y(), 65);
    second.monsterVo->monsterDataVo->setHp(second.monsterVo->monsterDataVo->hpMax() / 2.0);
    // Half the health leaves about 240.5 of the width, which puts a full bar near 481.
    EXPECT_NEAR(dynamic_cast<BossBloodComponentListCell&>(*bars()[1]).fill->width(), 240.5, 0.5);

    model<MonsterModel>().removeMonster(*first.monsterVo);
    // The monster is gone at once but its bar is not: the cell stays in the list while it fades.
    EXPECT_EQ(bars().size(), 2);
    wait(0.9);
    ASSERT_EQ(bars().size(), 1);
    EXPECT_EQ(bars()[0]->y(), 0);
    // A lost wave clears the bars without any fade, so no time passes before the check.
    context->everywhere->raise(UserDataEvent::FAILINWAVE, Value());
    EXPECT_TRUE(bars().empty());
}

TEST_F(HudField, TheUnitBarFollowsOneMonsterUntilItEnds) {
    open();
    MapMonsterVo& monster = boss();
    ui().unitMsgBar->showTargetMsg(&monster);
    EXPECT_TRUE(ui().unitMsgBar->visible());
    // A new monster has full health, so its maximum is also the number shown.
    EXPECT_EQ(ui().unitMsgBar->hptext->text(), std::to_string(monster.monsterVo->monsterDataVo->hpMax()));
    const BuffVO* const buff = StaticInfoManager::getInstance()->buffConfigArr.front();
    monster.monsterVo->monsterDataVo->addState(*buff);
    EXPECT_EQ(ui().unitMsgBar->buffs->children().size(), 1);
    // Removing the monster is enough to hide the bar; nobody tells the bar itself.
    model<MonsterModel>().removeMonster(*monster.monsterVo);
    EXPECT_FALSE(ui().unitMsgBar->visible());
}

TEST_F(HudField, TheHandBookStopsTheBattleUntilItIsClosed) {
    open();
    HandBookMonsterVO entry;
    // The entry borrows the table row of a living monster, so the book opens on a real one.
    entry.monsterVO = boss().monsterVo->row();
    hud->handBookListComponent->addHandBook(entry);
    turn();
    hud->handBookListComponent->add(entry);
    wait(0.4);
    hud->handBookListComponent->children()[0]->children()[0]->raise(MouseIntractiveSprite::ONMOUSECLICK);
    wait(0.4);
    EXPECT_FALSE(game->running());
    wait(0.6);
    tap({480, 320});
    wait(0.6);
    EXPECT_TRUE(game->running());
}

TEST_F(HudField, AMessageLeavesTheBattleOnlyOnceTheLevelIsOver) {
    open();
    const auto tip = overlay->addChild(make<FightTipUIView>());
    tip->setMsg("守住了");
    // The level has only been opened and is not over, so the button takes the message away and
    // nothing may be heard here.
    ear->hear(current->here, BattleToModuleEvent::OUTFROMBATTLEFIELD, "left");
    tip->ui->btn_sure->raise(classic::Button::CLICK);
    EXPECT_EQ(tip->parent(), nullptr);
    EXPECT_EQ(heard(), "");
}

TEST_F(HudField, TheHandDragsAgainAndAgain) {
    // This test never opens the battle, so the guide needs only its own pictures cached before it
    // is made.
    cacheDrawn({"ui_guide_gpu"}, SIZES);
    const auto guide = root->addChild(make<GFirstBattle2Guide>());
    guide->setFirstP({100, 500});
    guide->setSencondPoint({300, 200});
    const Display& hand = *guide->children()[1];
    wait(1);
    EXPECT_TRUE(hand.visible());
    wait(0.4);
    EXPECT_NEAR(hand.x(), 240, 1);
    EXPECT_NEAR(hand.y(), 180, 1);
    // The hand hides at the end of a round and is then back at its first x, 100. The limit of 30
    // turns keeps a hand that never hides from hanging the test.
    for (int i = 0; i < 30 && hand.visible(); ++i) turn();
    EXPECT_EQ(hand.x(), 100);
    guide->dispose();
}

}   // namespace zenka::battle
