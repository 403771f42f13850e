// Signing in once a day, and making up for missed days of the month. The server keeps the record and gives the rewards;
// the sign-in window shows both.
#pragma once

#include "game/common/myevent.h"
#include "game/player/basemodel.h"

#include <optional>

namespace zenka {

class ItemConusmerModel;

struct SignEvent : MyEvent {
    static constexpr EventName<> GET_SIGN_INFO_COMPLETE{
        "get_sign_info_complete"};   // the record is there, or has changed
};

// What a number of signed days brings, as lists by place: "1120032,money" and "2,5000".
struct SignBox {
    std::string ids, idCount;
};

struct SignInfo {
    std::vector<int> signDates, lastSignDates;   // this month and the last one: 1 for a signed day, from the first on
    bool freeState = false;                      // today's free make-up is left
    std::vector<SignBox> rewardList;             // for 10, 20 and 30 days
};

class SignModel : public BaseModel {
public:
    static constexpr const char* SIGN_CARD_ID = ItemId::SIGNING_PEN;

    SignModel();

    const std::optional<SignInfo>& signInfo() const { return signInfo_; }
    void getSignInfoFromServer();
    void getSignInfo();   // the held record again; from the server if it is of another day

    // The callback gets the reply, with the rewards, before the record changes.
    void sign(int date, const Callback<const Value&>& callback);
    void addSign(int date, int month, const Callback<const Value&>& callback);
    void addSignBack(const Value& reply);

    static std::vector<int> daysOf(unsigned mask);   // bit 0 is the first day

private:
    void onDispose() override { signCallback_ = addSignCallback_ = {}; }   // they keep whoever waits for them
    void onInfo(const Value& reply);
    void onSigned(const Value& reply);
    void sendAddSign(const Value& params);
    void setDates(const Value& reply);
    std::string today() const;

    std::optional<SignInfo> signInfo_;
    std::string fetchedOn_;
    Callback<const Value&> signCallback_, addSignCallback_;

    Inject<ItemConusmerModel> paidReplies;
};

}   // namespace zenka
