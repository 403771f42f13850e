#include "game/common/platformconfig.h"

#include "game/common/zenkaconfig.h"
#include "runtime/device/program.h"

namespace zenka {

void PlatformConfig::buyProduct(const RechargeVO& offer, const Value& user) {
    if (!runner_) return;
    const ZenkaConfig* const config = ZenkaConfig::getInstance();
    const std::string id = std::to_string(offer.id);
    runner_->gotoBuyProduct({{"userId", user["uid"]},
                             {"name", user["username"]},
                             {"lv", user["grade"]},
                             {"attach", config->userName + "," + std::to_string(config->loginServerId) + "," + id},
                             {"productName", offer.name},
                             {"productPrice", offer.amount},
                             {"productId", offer.id}});
}

RuntimePlatformCore* RuntimePlatformCore::getInstance() { return program()->only<RuntimePlatformCore>(); }

}   // namespace zenka
