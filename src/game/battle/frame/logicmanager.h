// The records and models of a battle know each other through one registry: every record has a number and is shown to all
// models when it is made, and when the battle ends all records are released and all models reset.
//
// A record is made with make<MonsterVo>() and ended with dispose(): first it raises VOISRELEASE, then it is silent and
// disposed(). Whoever keeps a list of records passes over disposed ones and drops them.
#pragma once

#include "game/battle/frame/events.h"
#include "runtime/module/module.h"

#include <map>

namespace zenka::battle {

class BaseVo : public Object {
public:
    int voId() const { return voId_; }   // 1, 2, 3 ... within a battle

private:
    friend class LogicManager;
    void onMade() final;
    void leave() final { raise(BaseEvent::VOISRELEASE); }
    void onDispose() override;

    int voId_ = 0;
};

// Not the base of the same name that feature models have.
class BaseModel : public Model {
public:
    virtual void init() {}                // when all models are there: joins the clock
    virtual void registerVo(BaseVo&) {}   // each new record. Of its values only those of its constructor are set
    virtual void reset() {}               // the battle is over: forgets its records
};

class LogicManager : public Object {
public:
    static LogicManager* getInstance() { return instance_; }   // none outside a battle
    static void open();
    static void close();   // all records end, all models are reset

    void registerModel(BaseModel* model);   // in this order they are shown records, and reset
    const std::vector<Ref<BaseModel>>& modelVector() const { return modelVector_; }

    BaseVo* getVoById(int id) const;   // none if there is none, or no longer
    const std::map<int, Ref<BaseVo>>& voMap() const { return voMap_; }

private:
    friend class BaseVo;
    void registerVo(BaseVo* vo);
    void delVo(BaseVo* vo);
    void reset();

    static inline Ref<LogicManager> instance_;

    int voIdCount_ = 0;
    std::map<int, Ref<BaseVo>> voMap_;
    std::vector<Ref<BaseModel>> modelVector_;
};

}   // namespace zenka::battle
