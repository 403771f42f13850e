// The spirits: the player summons them into a depot for a while, keeps the good ones in a second one, lets them merge, and
// gives them to his heroes, who grow stronger by them. Which spirit comes and what two become is the server's to say.
#pragma once

#include "game/player/basemodel.h"
#include "game/player/herovo.h"
#include "game/player/progress.h"

#include <set>

namespace zenka {

class ItemConusmerModel;

struct CallData {
    int callLv = 0;                              // of the next call: the higher, the better who comes, and the dearer
    int leftFreeTimes = 0, leftPropsTimes = 0;   // today: for nothing, and with a bell
    int chips = 0;
};

struct FairyGain {
    int index = 0;   // the new one's cell; 0: none came
    int chip = 0;
};

// A spirit has gone from one cell to another, or two have merged there.
struct FairyMove {
    int type = 0, currentId = 0;   // where from: a FairyModel::Store, and its cell
    int store = 0, targetId = 0;   // and where to
    Ref<HeroVo> heroVo;            // whose places they are, if any
};

class FairyEvent {
public:
    static constexpr EventName<FairyGain> CALL_FAIRY_SUCCESS{"call_fairy_success"};
    static constexpr EventName<FairyGain> CALL_FAIRY_ALL_SUCCESS{"call_fairy_all_success"};
    static constexpr EventName<> DEVOUR_FAIRY_ALL_SUCCESS{"devour_fairy_all_success"};
    static constexpr EventName<FairyGain> EXCHANGE_FAIRY_SUCCESS{"exchange_fairy_success"};
    static constexpr EventName<FairyMove> FAIRY_TMP_SUCCESS{"fairy_tmp_success"};
    static constexpr EventName<FairyMove> FAIRY_PMT_SUCCESS{"fairy_pmt_success"};
    static constexpr EventName<FairyMove> FAIRY_SLOT_SECCESS{"fairy_slot_seccess"};
};

class FairyModel : public BaseModel, public IFairyChips {
public:
    static constexpr const char* CALL_ITEM = ItemId::FAIRY_BELL;
    enum Store { TEMPORARY = 1, PERMANENT, HERO };   // cells are counted from 1
    static constexpr std::size_t TEMPORARY_CELLS = 16, PERMANENT_CELLS = 9;
    using Cells = std::vector<Ref<FairyInfoVo>>;

    FairyModel();

    const std::optional<CallData>& callData() const { return callData_; }   // none until the first view
    const Cells& tmpBagData() const { return tmpBagData_; }
    const Cells& pmtBagData() const { return pmtBagData_; }

    void viewFairy(const Callback<>& ready);
    enum Payment { GOLD, BELL };   // gold only once nothing is free any more
    void callFairy(int callId, Payment payment);
    void callFairyAll();
    void devourFairyAll();
    void exchangeFairy(const std::string& fairyId);

    // From a cell of any store to one of the store that is named. Who is there already merges with the one who comes.
    // Nobody sets off to a cell to which another one is on his way: it looks empty yet, and they would merge unasked. And
    // whoever is on his way sets off once, though he is still seen where he was.
    void fairyForTmp(int type, int currentId, int targetId);
    void fairyForPmt(int type, int currentId, int targetId, HeroVo* hero = nullptr);
    void fairyForSlot(int type, int currentId, int targetId, HeroVo* hero);

    int getTmpBagCount() const;
    int findEmptyIndexForPmt() const;                                        // nor is anybody on his way there; 0: none
    static bool checkFairyIsMax(const FairyInfoVo& fairy);                   // it can take in nobody more
    static bool devours(const FairyInfoVo& one, const FairyInfoVo& other);   // the other way round if not

    void addChips(int count) override;

private:
    using Moved = void (FairyModel::*)(const Ref<HeroVo>&, const Value&);
    using Cell = std::tuple<int, int, int>;   // its store, its number, and whose place it is; 0: nobody's

    void onView(const Callback<>& ready, const Value& reply);
    void sendCall(const Value& params);
    void callFairyResult(const Value& reply);
    void onCalledAll(const Value& reply);
    void onDevoured(const Value& reply);
    void onExchanged(const Value& reply);
    void move(std::string_view command, int type, int currentId, const Cell& target, HeroVo* hero, Moved moved);
    void onAnswer(const Cell& from, const Cell& target, Moved moved, const Ref<HeroVo>& hero, const Value& reply);
    void onTmp(const Ref<HeroVo>& hero, const Value& reply);
    void onPmt(const Ref<HeroVo>& hero, const Value& reply);
    void onSlot(const Ref<HeroVo>& hero, const Value& reply);
    FairyMove moveAway(int store, const Ref<HeroVo>& hero, const Value& reply);
    void resetCallTimes();
    void onVip();

    std::optional<CallData> callData_;
    Cells tmpBagData_, pmtBagData_;
    std::set<Cell> awaiting_;   // from these to those somebody is on his way

    Inject<ItemConusmerModel> paidReplies;
};

}   // namespace zenka
