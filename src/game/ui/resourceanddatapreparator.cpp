#include "game/ui/resourceanddatapreparator.h"

#include "game/resources/resourcefacade.h"

#include <algorithm>

namespace zenka {

void ResourceAndDataPreparator::addDataProxy(IDataProxy* proxy) {
    proxies_.emplace_back(proxy);
    listen(proxy, DataEvent::DATA_READY, &ResourceAndDataPreparator::onData);
}

void ResourceAndDataPreparator::prepareAll(const Callback<>& onComplete) {
    onComplete_ = onComplete;
    if (groups_.empty()) onResources();
    else ResourceLoadHelper::loadByRelateObjectArr(groups_, bind(&ResourceAndDataPreparator::onResources));
}

void ResourceAndDataPreparator::onResources() {
    if (proxies_.empty()) return onComplete_();
    for (const Ref<IDataProxy>& proxy : std::vector(proxies_)) proxy->prepareReady();
}

void ResourceAndDataPreparator::onData(const Event& event) {
    const auto ready = std::ranges::find(proxies_, &event.source, [](const auto& one) -> Object* { return one; });
    if (ready == proxies_.end()) return;

    unlisten(&event.source, DataEvent::DATA_READY, &ResourceAndDataPreparator::onData);
    proxies_.erase(ready);
    if (proxies_.empty()) onComplete_();
}

}   // namespace zenka
