// The hero dungeons: a row of battles, each for a hero's crystals, three times a day, with a star for each victory. The
// third star brings something more.
#pragma once

#include "game/campaign/shaodangvo.h"
#include "game/player/basemodel.h"

namespace zenka {

class BackpackModel;

class HeroicDungeonsVO : public Record {
public:
    static constexpr EventName<> DATA_CHANGE{"data_change"};   // on the record itself

    int point_id = 0;     // also of its battle map
    int count = 3;        // attempts left today
    int totalCount = 3;   // those that cost nothing
    int currentStar = 0, totalStar = 3;
    int buyTiaoZhan_num = 0;   // attempts bought today
    bool isOpen = false, isSaoDangOpen = false;
    int view_hero = 1;   // whose crystals there are
    FIELDS(HeroicDungeonsVO, Record, point_id, view_hero)

    void update(const Value& row);
};

class HeroicDungeonsModel : public BaseModel {
public:
    static constexpr const char* GOLD_NUM = ItemId::HERO_INVITATION;   // one more attempt costs some
    static constexpr int physicalNum = 10;                             // stamina for a battle

    HeroicDungeonsModel();

    const std::vector<Ref<HeroicDungeonsVO>>& getAllList() const { return dungeons_; }
    HeroicDungeonsVO* getVO(int pointId) const;   // none if there is none

    int currentDungeonsID = 0;   // the last one that was fought
    Value eItemList;             // what the third star has brought just now
    const std::vector<ShaoDangVO>& saoDangVoVet() const { return fought_; }   // of the last sweep

    void init();   // asks how all of them stand
    void buyNum(int pointId, int bought);
    void heroSaoDang(int pointId);
    enum StarReward { SHOWN, BOOKED, KEPT };   // booked: it is in the bag already, and only has to be shown
    void _initReturn(const Value& reply, StarReward reward = SHOWN);   // a battle's last reply, too
    void book(const Value& rewards);
    void heroDataInit();
    void eItemListFull();

private:
    void onState(const Value& reply) { _initReturn(reply); }
    void sendBuy(const Value& params);
    void onBought(const Value& reply);
    void heroSaoDangReturn(const Value& reply);
    void readStates(const Value& states);
    void readStamina(const Value& stamina);

    std::vector<Ref<HeroicDungeonsVO>> dungeons_;
    std::vector<ShaoDangVO> fought_;

    Inject<BackpackModel> backpackModel;
};

}   // namespace zenka
