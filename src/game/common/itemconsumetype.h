// Everything that can be paid for in premium currency. The number picks the question that is asked, and is what the
// game server and the hosting page call the action.
#pragma once

namespace zenka {

struct ItemConsumeType {
    static constexpr int Physical = 1;
    static constexpr int newQueue = 2;
    static constexpr int quickQueue = 3;
    static constexpr int luckyExchange = 4;
    static constexpr int resetPoint = 5;
    static constexpr int clickLottery = 6;
    static constexpr int addedSign = 7;
    static constexpr int openEarth = 8;
    static constexpr int increaseProduct = 9;
    static constexpr int Product = 10;
    static constexpr int trainExp = 11;
    static constexpr int bastTrainExp = 12;
    static constexpr int trainHeroProperty = 13;
    static constexpr int useBuffItem = 14;
    static constexpr int imposeMoney = 15;
    static constexpr int treeBuffItem = 16;
    static constexpr int forceImpose = 17;
    static constexpr int extendGrid = 18;
    static constexpr int openMedal = 19;
    static constexpr int fairyCall = 20;
    static constexpr int soulGrow = 21;
    static constexpr int batchExchange = 22;
    static constexpr int soulBatchGather = 23;
    static constexpr int openMine = 24;
    static constexpr int openHeroTrainCell = 25;
    static constexpr int clearHeroTrainTime = 26;
    static constexpr int addPVPNum = 27;
    static constexpr int buyItem = 28;
    static constexpr int clearPVPCD = 29;
    static constexpr int shopRest = 30;
    static constexpr int magicShopItem = 31;
    static constexpr int endlessBuyBuff = 32;
    static constexpr int endlessBuyBigEffect = 33;
    static constexpr int driveBugaboo = 34;
    static constexpr int addEndlessCount = 35;
    static constexpr int refreshEscort = 36;
    static constexpr int callEscort = 37;
    static constexpr int finishTakeBible = 38;
    static constexpr int julongWorship = 39;
    static constexpr int julongWorship_1 = 40;
    static constexpr int callJuLong = 41;
    static constexpr int happyBreakJar = 42;
    static constexpr int limitBuy = 43;
    static constexpr int gemHeCheng = 44;
    static constexpr int sendFlowers = 45;
    static constexpr int petRefine = 46;
    static constexpr int petOpenSecondSkill = 47;
    static constexpr int petResetSecondSkill = 48;
    static constexpr int petOpenRaceSkill = 49;
    static constexpr int mahjongTurncards = 50;
    static constexpr int mahjongResetcards = 51;
    static constexpr int factionBurnIncense = 52;
    static constexpr int buildGuildBuilding = 53;
    static constexpr int wbHerorebirth = 54;
    static constexpr int wbHeroSuperRebirth = 55;
    static constexpr int wbUseDoll = 56;
    static constexpr int wbEncourageHero = 57;
    static constexpr int killMouseBuy = 58;
    static constexpr int addRelation = 59;
    static constexpr int pubRecruitSS = 63;
    static constexpr int pubRecruitCS = 64;
    static constexpr int goldFishing = 65;
    static constexpr int PERSTIGE_MERCHANT_REFRESH = 66;
    static constexpr int buyBattleNum = 67;
};

}   // namespace zenka
