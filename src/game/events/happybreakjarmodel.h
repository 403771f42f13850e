// The happy jar: each draw costs a jar or its price and brings one prize; each sixth one counts double. Opened from the
// activity hub.
#pragma once

#include "game/player/basemodel.h"
#include "game/tables/events.h"

namespace zenka {

class BackpackModel;
class ItemConusmerModel;

class HappyBreakJarModel : public BaseModel {
public:
    static constexpr const char* JAR_ITEM_ID = ItemId::JAR_HAMMER;
    static constexpr int DOUBLE_EACH = 6;

    HappyBreakJarModel();

    int breakJarTimes = 0;                // all draws of the player so far; the login brings it
    Ref<BreakJarAwardVO> awardItemData;   // the last prize

    bool isDouble() const { return breakJarTimes % DOUBLE_EACH == 0; }   // the last draw was

    void start_break_jar();
    void start_break_jar_back(const Value& reply);

private:
    void send(const Value& params);
    void setPrize(const std::string& item, const std::string& other, double count);

    Inject<BackpackModel> bagModel;
    Inject<ItemConusmerModel> paidReplies;
};

}   // namespace zenka
