// The farm: fifteen fields on which seeds grow while the player does something else. The login fills them; from then on
// they ripen by the second, whether or not the farm is open.
#pragma once

#include "game/farm/fieldvo.h"
#include "game/player/basemodel.h"

namespace zenka {

class BackpackModel;
class BugabooModel;
class ItemConusmerModel;
class TimeManager;

class PlantModel : public BaseModel {
public:
    using Fields = std::vector<Ref<FieldVo>>;
    static constexpr unsigned FIELDCOUNT = 15;
    static constexpr int PAID_FIELDS = 10;   // the others come with the VIP grade

    PlantModel();

    const Fields& fieldVector() const { return fieldVector_; }
    void setFieldVector(const Fields& fields) { fieldVector_ = fields; }
    const Fields& friendfieldVector() const { return friendfieldVector_; }   // of the friend who is visited
    FieldVo* getOneFieldByIndex(int index) const;                            // none if there is no such field
    bool isAnyPlantMature() const;
    int getOKPlant() const { return count(FieldVo::RIPE); }
    int getProceedPlant() const { return count(FieldVo::GROWING); }
    int getEmptyPlant() const { return count(FieldVo::EMPTY); }

    void getDataOver(const Value& record);   // the login's
    void getDataFromSever();                 // tells of the fields; asks for them first if the login brought none
    void requestPlantData();
    void joinToTimeMgr();
    void tellSenceUpdate() { everywhere->raise(PlantDataEvent::MATURE_STATE_CHANGE); }

    // Fields by their number. Refusals are told to the player.
    void sendPlant(int index, int seedId);
    void sendFertilize(int index, int itemId);
    void sendGain(int index);
    void sendOpenField(const FieldVo& field);   // the first ten are paid for
    void openFieldOver(const Value& reply);

    void sendEnterFriendPlant(int friendId);
    bool isFriendHome = false;   // the player looks at a friend's farm
    int friendId = 0;

private:
    static Fields lockedFields();
    int count(int style) const;
    void fill(const Fields& fields, const Value& plants);
    void tick();
    void sendAbout(std::string_view key, int index, Value params, const Callback<const Value&>& over);
    void onPlanted(int index, int seedId, const Value& reply);
    void onFertilized(int index, int itemId, const Value& reply);
    void onGained(int index, const Value& reply);
    void harvest(const Value& reply);
    void sendOpen(const Value& params);
    void onFriend(const Value& reply);

    Fields fieldVector_ = lockedFields(), friendfieldVector_;
    bool hasData_ = false;
    int opening_ = 0;   // the field that the last request was to open

    Inject<BackpackModel> backpackModel;
    Inject<BugabooModel> bugabooModel;
    Inject<ItemConusmerModel> paidReplies;
    Inject<TimeManager> timeManager;
};

}   // namespace zenka
