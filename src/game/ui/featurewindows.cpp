#include "game/ui/featurewindows.h"

#include "game/ui/pointoutfloatflash.h"
#include "runtime/device/program.h"

namespace zenka {

FeatureWindows* FeatureWindows::getInstance() { return program()->only<FeatureWindows>(); }

void FeatureWindows::open(const detail::ClassKey& window, const Value::List& params) const {
    const auto found = windows_.find(&window);
    if (found == windows_.end()) return tell("功能暂未开放");
    found->second(params);
}

}   // namespace zenka
