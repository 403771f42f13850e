// The player's bag: the one store of everything that the player owns. The login fills it; features put things in,
// change counts and ask what is there. It also sends the bag's own commands (backpackcommands.cpp).
#pragma once

#include "game/player/bagitems.h"
#include "game/player/basemodel.h"

namespace zenka {

class BagExtendInfo;
class HeroModel;
class UserModel;

class BackpackModel : public BaseModel {
public:
    using Items = std::vector<BaseItemVo*>;

    // What the bag's window shows together
    enum Tab {
        ALL = 0,
        EQUIPMENT_AND_MORE = 1,
        MATERIALS = 2,
        GEMS = 3,
        SEEDS = 5,
        SKILL_BOOKS = 10,
        HERO_POTIONS = 19
    };

    BackpackModel();   // an error if there is one already
    ~BackpackModel() override;
    static BackpackModel* instance();

    // Equipment goes by its place in the bag, everything else by its static id.
    void updateDataToVo(const Value& rows);                                     // the login's
    Ref<EquipmentVo> parseEquipData(const Value& row, bool skipHero = false);   // a login row; puts it on its hero
    static void initHoleInfo(EquipmentVo& piece, const Value& ps);
    void insetItemIntoBag(const Ref<BaseItemVo>& item);           // adds to the stack, if there is one
    void updateItemCountById(const std::string& id, int delta);   // equipment goes with any delta that is not positive
    void autoInsert(const Value& rows);                           // a reward's
    static Ref<BaseItemVo> makeReward(const Value& row);
    void updateDataToView() { everywhere->raise(BackpackDataEvent::BACKPACKUPDATA); }

    static BaseItemVo* getBagItemVo(const std::string& id);          // all but seeds
    static unsigned getBagItemCount(const std::string& itemId);      // 0 for equipment
    BaseItemVo* getBagItemVoByItemId(const std::string& id) const;   // seeds, too
    unsigned getBagItemCountByItemId(const std::string& itemId) const;
    Items getBagItemsByType(int tab, bool withWorn = false) const;
    Items getItemVoByTypes(std::span<const int> types, bool withWorn = false) const;
    std::vector<EquipmentVo*> getEquipByType(int type) const;   // not worn; 0: of all types
    std::vector<EquipmentVo*> getHeroEquipMent() const;         // worn
    std::vector<EquipmentVo*> getAllEquipmentData() const;      // but wings; the line-up's first
    std::vector<EquipmentVo*> getAllEquipmentData2() const;     // the same, type by type
    Items getSeedData() const;
    bool isFull() const { return isKongNum() <= 0; }
    int isKongNum() const;   // free cells; below 0 if the bag holds too much

    // Commands. Refusals are told to the player; where a callback is given, it gets the reply and applies it.
    void oneKeyExchangeEquipment(int userHeroId);        // the best for a hero
    void oneKeyExchangeGem(const std::string& soleId);   // the best for a piece
    void sendEnlargeBag(const Callback<const Value&>& done, const BagExtendInfo& price, const Value& params);
    void sendFun(const Value& params);
    void expandBagResult(const Value& reply);
    void sendGemHechengPay(const Value& params);   // pays for the missing ones
    void sendGemHecheng(const Value& params);
    void sendGemHechengOver(const Value& reply);
    void sendSellBagItem(const std::string& itemInfo, const Callback<const Value&>& done = {});   // "11,2;12,1"
    void useBagItems(const Callback<const Value&>& done, const std::string& soleId);

private:
    void store(const Ref<BaseItemVo>& item);
    void changeStack(BagItemVo& stack, int delta);
    void changeSeeds(BagItemVo& seeds, int delta);
    std::vector<EquipmentVo*> equipment(auto test) const;

    void onWorn(const Value& reply);
    void onGemsSet(const Value& reply);
    void onComposed(const Value& asked, const Value& reply);
    void onSold(const Callback<const Value&>& done, const Value& reply);

    std::unordered_map<std::string, Ref<BaseItemVo>> itemDataList_;
    std::unordered_map<std::string, Ref<BagItemVo>> seedDataList_;
    std::unordered_map<int, std::vector<Ref<BaseItemVo>>> itemTypeList_;   // in the order in which they came

    Callback<const Value&> enlarged_;
    Value composing_;   // what the hosting page has been asked for

    Inject<UserModel> userModel;
    Inject<HeroModel> heroModel;
};

}   // namespace zenka
