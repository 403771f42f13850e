#include "game/shops/rechargemodel.h"

#include "game/tables/staticinfomanager.h"

#include <algorithm>

namespace zenka {

RechargeModel::RechargeModel() {
    for (const auto& [id, row] : StaticInfoManager::getInstance()->rechargeInfo) {
        offers_.push_back(make<RechargeVO>());
        offers_.back()->update(row);
    }
    std::ranges::sort(offers_, {}, [](const Ref<RechargeVO>& offer) { return offer->id; });
}

RechargeVO* RechargeModel::getVO(int id) const {
    const auto found = std::ranges::find_if(offers_, [id](const Ref<RechargeVO>& offer) { return offer->id == id; });
    return found == offers_.end() ? nullptr : found->get();
}

}   // namespace zenka
