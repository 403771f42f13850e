// Gift packs that wait for the player: each day's, the VIP's, the endless mode's, the world bosses' and the arena's.
// Asked for at the login, at each new day and with a new VIP grade; claimed one at a time in the gift centre.
#pragma once

#include "game/common/answering.h"
#include "game/player/basemodel.h"
#include "game/tables/events.h"

namespace zenka {

class CheckModel;

class IArenaReward : public Answering<IArenaReward> {   // the arena's model: it claims its own pack
public:
    virtual void getReward() = 0;   // raises GiftCenterEvent::GET_GIFT_SUCCESS with the reply
};

class GiftCenterModel : public BaseModel {
public:
    using Packs = std::vector<Ref<GiftPackVo>>;
    enum Kind { ARENA = 3, SHENLONG = 7, DAMOWANG = 8 };   // the two world bosses' packs

    GiftCenterModel();

    void getInfo();
    void getGift(const GiftPackVo* pack);   // all but the arena's, which the arena's model claims
    void getGiftComplete(const Value& reply);
    void gone(int packId, int packLv = 0);   // claimed: leaves the list
    void checkHasGift();                     // tells everybody whether a pack waits; nothing before the first answer

    const std::optional<Packs>& userGifts() const { return packs_; }   // none before the first answer

private:
    void onInfo(const Value& reply);
    void onVip();

    std::optional<Packs> packs_;
    Ref<const GiftPackVo> curVo_;   // the one that is being claimed

    Inject<CheckModel> checkModel;
};

}   // namespace zenka
