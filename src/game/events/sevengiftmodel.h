// Seven boxes for the player's first seven days, opened from the player panel. The login brings them; a new day's box
// comes with the next login.
#pragma once

#include "game/player/basemodel.h"
#include "game/tables/gifts.h"

namespace zenka {

class CheckModel;

class SevenGiftModel : public BaseModel {
public:
    struct Box {
        int boxId = 0;   // the day
        Gifts gifts;
    };

    void initData(const Value& status);
    void checkHasGift();   // tells everybody whether a box waits; nothing before the login
    void getSevenGift(int boxId);

    void viewSevenGift(const Callback<>& done);
    void refreshSevenGiftTep(const Callback<>& done);   // the next day has come

    const std::vector<Box>& sevenGiftList() const { return boxes_; }
    const std::vector<int>& hasBoxIds() const { return claimed_; }
    const std::optional<std::vector<Box>>& canHasGiftList() const { return waiting_; }   // none before the login
    int maxBoxId() const { return maxBoxId_; }   // the last one that may be claimed
    int curBoxId() const { return curBoxId_; }   // the one that is being claimed, or was last

private:
    void read(const Value& status);
    void onView(const Callback<>& done, const Value& reply);
    void onClaimed(const Value& reply);

    std::vector<Box> boxes_;
    std::vector<int> claimed_;
    std::optional<std::vector<Box>> waiting_;
    int maxBoxId_ = 0;
    int curBoxId_ = 0;

    Inject<CheckModel> checkModel;
};

}   // namespace zenka
