// What monsters can stand, where they go, and what they cast.
#include "tests/game/battle/map/field.h"

namespace zenka::battle {

namespace {

class Monsters : public Field {
protected:
    Monsters() {
        enter();
        row->base_id = 1;
        row->life = 100;
        row->move_speed = 2;
    }
    void TearDown() override {
        row = nullptr, buffs.clear();
        Field::TearDown();
    }

    MonsterVo& come(double strength = 1) {
        auto* const begin = model<MapRoadPointModel>().getMapRoadPointVoByConfigId(1);
        return *model<MonsterModel>().creatMonsterByMonsterConfigData(*row, *begin, strength);
    }
    BuffVO& buff(int id, double seconds = 10) {
        const auto made = make<BuffVO>();
        made->buff_id = id, made->dur_time = seconds, made->gaptime = 0, made->shield_max = 0;
        return *buffs.emplace_back(made);
    }
    void give(MonsterVo& monster, BuffVO& buff) { model<MonsterDataModel>().addState(*monster.monsterDataVo, buff); }

    Ref<MonsterInfoVo> row = make<MonsterInfoVo>();
    std::vector<Ref<BuffVO>> buffs;
};

}   // namespace

TEST_F(Monsters, AreAsStrongAsTheirWaveButNoFaster) {
    row->life = 150, row->defense = 7, row->dodge = 7;
    const MonsterDataVo& data = *come(1.5).monsterDataVo;
    EXPECT_EQ(data.hp(), 225);
    EXPECT_EQ(data.def_phy, 10);
    EXPECT_EQ(data.atr_dodge, 10.5);
    EXPECT_EQ(data.speed, 2);
}

TEST_F(Monsters, DieOnceEvenOfHalfAPoint) {
    MonsterVo& monster = come();
    ear->hear(current->here, MonsterDataEvent::MONSTER_DIED, "dead");
    model<MonsterDataModel>().beHurted(*monster.monsterDataVo, 99.5);
    EXPECT_TRUE(monster.monsterDataVo->isDead());
    model<MonsterDataModel>().beHurted(*monster.monsterDataVo, 5);
    EXPECT_EQ(ear->heard, "dead");
    EXPECT_EQ(monster.monsterCartoonVo->cartoonName(), "die");
}

TEST_F(Monsters, ABossThatDiesIsNewsAndInAnEndlessBattleItCounts) {
    row->showblood = 1, row->monsterName = "虎";
    ear->hear(current->everywhere, UserMEvent::ENDLESSADDINFO, "news");
    session().isEndless = true;
    model<MonsterDataModel>().beHurted(*come().monsterDataVo, 100);
    EXPECT_EQ(ear->heard, "news");
    EXPECT_EQ(session().dangqianJiSha(), 1);
}

TEST_F(Monsters, BuffsChangeTheirSpeed) {
    const struct {
        std::vector<const char*> amounts;
        double speed;
    } cases[] = {{{"-50%", "0.5"}, 1.5}, {{"-80%", "-50%"}, 0}, {{"-1"}, 1}, {{"", "100%"}, 4}};
    for (const auto& [amounts, speed] : cases) {
        MonsterVo& monster = come();
        for (const char* amount : amounts) {
            BuffVO& one = buff(static_cast<int>(buffs.size()) + 900);
            one.addspeed = amount;
            give(monster, one);
        }
        EXPECT_DOUBLE_EQ(monster.monsterDataVo->getMoveSpeed(), speed) << amounts[0];
    }
    MonsterVo& stunned = come();
    buff(1, 0.1).nomove = true;
    give(stunned, *buffs.back());
    EXPECT_EQ(stunned.monsterDataVo->getMoveSpeed(), 0);
    EXPECT_FALSE(stunned.mapMonsterVo->moveEnabled);
    frames(4);
    EXPECT_EQ(stunned.monsterDataVo->getMoveSpeed(), 2);
    EXPECT_TRUE(stunned.mapMonsterVo->moveEnabled);
}

TEST_F(Monsters, PoisonWorksTenTimesAndABuffBeginsAnewWhenItIsGivenAgain) {
    row->life = 1000, row->move_speed = 0;
    MonsterVo& monster = come();
    BuffVO& poison = buff(12, 15);
    poison.addhp = "-10", poison.gaptime = 1.5;
    give(monster, poison);
    frames(44);
    EXPECT_EQ(monster.monsterDataVo->hp(), 1000);
    frames(1);
    EXPECT_EQ(monster.monsterDataVo->hp(), 990);
    frames(405);
    EXPECT_EQ(monster.monsterDataVo->hp(), 900);
    give(monster, poison);
    frames(450);
    EXPECT_EQ(monster.monsterDataVo->hp(), 800);
    EXPECT_EQ(monster.monsterDataVo->stateMap().size(), 1u);
    frames(1);
    EXPECT_TRUE(monster.monsterDataVo->stateMap().empty());
}

TEST_F(Monsters, HealingNeverGoesBeyondTheirHealth) {
    MonsterVo& monster = come();
    BuffVO& balm = buff(13);
    balm.addhp = "10%", balm.gaptime = 0.1;
    monster.monsterDataVo->setHp(95);
    give(monster, balm);
    frames(3);
    EXPECT_EQ(monster.monsterDataVo->hp(), 100);
}

TEST_F(Monsters, EachTickOfABuffFloatsOnceAndAGainDoesNotLookLikeALoss) {
    static std::string floated;
    floated.clear();
    model<FieldViews>().commonEffect = [](CommonEffectDataVo& text) -> Ref<Display> {
        floated += text.carttonFlag + std::to_string(toInt(text.count)) + " ";
        return make<Display>();
    };
    MonsterVo& monster = come();
    monster.monsterDataVo->setHp(80);
    for (const char* change : {"-30", "60"}) {
        BuffVO& one = buff(static_cast<int>(buffs.size()) + 13, 0.2);
        one.addhp = change, one.gaptime = 0.1, one.gapcartoon = "stars";
        give(monster, one);
        frames(7);
    }
    EXPECT_EQ(floated, "#NormalAttack30 #NormalAttack30 #Heal60 #Heal20 ");
}

TEST_F(Monsters, WhoGetsThroughTakesAHeartThatIsSeenAtTheGate) {
    static std::string floated;
    floated.clear();
    model<FieldViews>().commonEffect = [](CommonEffectDataVo& text) -> Ref<Display> {
        floated += text.carttonFlag;
        return make<Display>();
    };
    MapMonsterVo& monster = *come().mapMonsterVo;
    monster.currentPathIndex = static_cast<int>(monster.pathList.size());
    frames(1);
    EXPECT_EQ(floated, "#LifeLost");
}

TEST_F(Monsters, ShieldsTakeTheirShareUntilTheyAreUsedUp) {
    MonsterDataVo& data = *come().monsterDataVo;
    buff(20).shield_value = "20%";
    buff(21).shield_value = "20%";
    for (const auto& one : buffs) data.addState(*one);
    EXPECT_EQ(data.getShield_value(100), 40);

    BuffVO& wall = buff(22);
    wall.shield_value = "80", wall.shield_max = 100;
    data.addState(wall);
    EXPECT_EQ(data.getShield_value(100), 120);
    EXPECT_EQ(data.getShield_value(100), 60);   // what was left of it
    EXPECT_EQ(data.getShield_value(100), 40);
    EXPECT_EQ(data.stateMap().size(), 2u);
}

TEST_F(Monsters, InFearTheyGoBackToWhereTheyCameFromAndTakeHeartThere) {
    MonsterVo& monster = come();
    auto& path = monster.mapMonsterVo->pathList;
    path = {path.front(), path.front().add({600, 60})};
    frames(100);
    const double farthest = monster.mapMonsterVo->coordinateX();
    buff(30, 1000).jingxia = true;
    buff(31, 1000).jingxia = true;
    give(monster, *buffs[0]);
    give(monster, *buffs[1]);
    EXPECT_EQ(monster.mapMonsterVo->currentPathIndex, 0);
    frames(50);
    EXPECT_NEAR(monster.mapMonsterVo->coordinateX(), farthest - 100, 5);
    EXPECT_EQ(monster.monsterCartoonVo->cartoonName(), "moveLeft");
    frames(53);
    EXPECT_FALSE(monster.monsterDataVo->getIsJingxia());
    frames(50);
    EXPECT_GT(monster.mapMonsterVo->coordinateX(), 100);
    EXPECT_EQ(monster.monsterCartoonVo->cartoonName(), "moveRight");
}

TEST_F(Monsters, AreFoundWithinAnEllipseUnlessTheyHide) {
    MonsterVo& monster = come();
    const auto isFound = [&](double x, double y) {
        monster.mapMonsterVo->coordinateXY(x, y);
        return !model<MapMonsterModel>().getMonsterVectorByPointAndRange({}, 100).empty();
    };
    EXPECT_TRUE(isFound(99, 0));
    EXPECT_FALSE(isFound(100, 0));
    EXPECT_TRUE(isFound(0, 79));
    EXPECT_FALSE(isFound(0, 80));
    buff(40).ishide = true;
    give(monster, *buffs.back());
    EXPECT_FALSE(isFound(1, 1));
}

TEST_F(Monsters, CastTheirSpellOnOthersNearThem) {
    row->getMonsterConfigData();
    const Ref<MonsterConfigData> caster = make<MonsterConfigData>();
    caster->base_id = 9999, caster->linkName = "yezhu", caster->castactionFrameDown = "2";
    caster->castmintime = 1, caster->casttype = 3, caster->castdistance = 200, caster->castnum = 1, caster->buff_id = 1;
    MonsterConfigData::monsterConfigDataMap().put(9999, caster);
    const auto wizard = make<MonsterInfoVo>();
    wizard->base_id = 9999, wizard->life = 10;

    auto* const begin = model<MapRoadPointModel>().getMapRoadPointVoByConfigId(1);
    MonsterVo& alone = *model<MonsterModel>().creatMonsterByMonsterConfigData(*wizard, *begin);
    frames(40);
    EXPECT_EQ(alone.monsterCartoonVo->cartoonState, MonsterCartoonVo::MOVE);   // nobody is there

    row->move_speed = 0;
    MonsterVo& friendly = come();
    frames(1);
    EXPECT_EQ(alone.monsterCartoonVo->cartoonState, MonsterCartoonVo::CAST);
    frames(4);
    EXPECT_EQ(friendly.monsterDataVo->stateMap().size(), 1u);
    EXPECT_TRUE(alone.monsterDataVo->stateMap().empty());
    MonsterConfigData::monsterConfigDataMap().put(9999, nullptr);
}

}   // namespace zenka::battle
