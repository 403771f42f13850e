// What ingots and the month card cost in real money.
#pragma once

#include "game/common/rechargevo.h"
#include "runtime/module/module.h"

#include <vector>

namespace zenka {

class RechargeModel : public Model {
public:
    static constexpr int MONTH_CARD = 1, TRIAL = 99;   // these have no card in the window

    RechargeModel();

    RechargeVO* getVO(int id) const;
    const std::vector<Ref<RechargeVO>>& getAllList() const { return offers_; }   // by their ids

private:
    std::vector<Ref<RechargeVO>> offers_;
};

}   // namespace zenka
