// Masters and disciples: players who help one another along, and what comes of it. The offer of a master is answered in
// the tip bubble; no window lists them yet.
#pragma once

#include "game/common/myevent.h"
#include "game/player/basemodel.h"
#include "runtime/base/record.h"

namespace zenka {

class BackpackModel;
class FishingModel;
class HeroModel;

class MasterVo : public Record {
public:
    enum { MASTER = 1 };

    int userId = 0, otherId = 0;
    std::string name;   // of the other one, and so is what follows
    int type = 0;       // any other than MASTER: a disciple
    int level = 0, arenaRank = 0, status = 0;
    double intimacy = 0;
    int sex = 1;
    double maxIntimacy() const;   // from there on they are closer by a level
    int intimacyLv() const;
    FIELDS(MasterVo, Record, userId, otherId, name, type, level, arenaRank, status, intimacy, sex)
};

struct MasterGift {
    Ref<MasterVo> vo;
    std::string msg;   // what came
};

struct MasterEvent : MyEvent {
    static constexpr EventName<std::string> ERROR_SERVER{"error_server"};   // the server's error code
    static constexpr EventName<> INIT_SUCCESS{"init_success"};
    static constexpr EventName<MasterGift> GET_GIFT_SUCCESS{"get_gift_success"};
    static constexpr EventName<std::string> RELIEVE_RELATION_SUCCESS{"relieve_relation_success"};   // the other's name
    static constexpr EventName<Value> ADD_RELATION_SUCCESS{"add_relation_success"};   // id, totalPoint, addPoint
};

class MasterModel : public BaseModel {
public:
    using Relations = std::vector<Ref<MasterVo>>;

    void initData();
    void takeDisciple(int takeWay, int discipleId, const std::string& discipleName);
    void takeDiscipleConfirm(int masterId, const std::string& name = "");   // yes to a master's offer
    void getDiscipleGift(int discipleId);
    void getMasterGift(int masterId);
    void relieveRelation(int type, int otherId);
    void addRelation(int type, int otherId);   // costs a letter of apprenticeship

    const Relations& masterArr() const { return masters_; }
    const Relations& discipleArr() const { return disciples_; }
    int discipleMaxNum() const { return discipleMaxNum_; }

private:
    bool refused(const Value& reply);
    void onRelations(const Value& reply);
    void onInvited(const Value& reply);
    void onConfirmed(const std::string& name, const Value& reply);
    void onGift(const Value& reply);
    void onRelieved(const Value& reply);
    void sendAddRelation(const Value& params);
    void onCloser(const Value& reply);
    std::string book(const Value& reply);

    Relations masters_, disciples_;
    int discipleMaxNum_ = 0;

    Inject<BackpackModel> backpackModel;
    Inject<FishingModel> fishingModel;
    Inject<HeroModel> heroModel;
};

}   // namespace zenka
