#include "game/resources/resourcepool.h"

#include "runtime/device/program.h"

namespace zenka {

ResourcePool* ResourcePool::getInstance() { return program()->only<ResourcePool>(); }

ResourcePool::ResourcePool() {
    for (const char* type : ResourceType::TYPE_LIST) {
        listen(poolOf(type), ResourceLoadEvent::LOAD_COMPLETE, &ResourcePool::relayLoaded);
        listen(poolOf(type), ResourceErrorEvent::LOAD_ERROR, &ResourcePool::relayError);
    }
}

BasePool* ResourcePool::poolOf(std::string_view type) const {
    BasePool* const pools[] = {swfsPool, txtsPool, imgsPool, binsPool, pagsPool, zipsPool, csvsPool};
    return pools[ResourceType::typeToId(type)];
}

template <class Do> void ResourcePool::eachShare(const ResourceVOList& records, Do action) const {
    for (const std::string_view type : ResourceType::TYPE_LIST) {
        ResourceVOList share;
        std::ranges::copy_if(records, std::back_inserter(share),
                             [type](ResourceVO* one) { return one && one->type == type; });
        if (!share.empty()) action(poolOf(type), share);
    }
}

void ResourcePool::load(const ResourceVOList& records, const Callback<>& callback) {
    const auto check = make<CompleteFunCheck>();
    check->realFun = callback;
    eachShare(records, [&](BasePool* pool, const ResourceVOList& share) {
        ++check->waiting;
        pool->load(share, bind(&ResourcePool::checkFun, check.get()));
    });
    checkFun(check);
}

void ResourcePool::checkFun(CompleteFunCheck* check) {
    if (--check->waiting == 0) check->realFun();
}

void ResourcePool::unload(const ResourceVOList& records) {
    eachShare(records, [](BasePool* pool, const ResourceVOList& share) { pool->unload(share); });
}

ResourceData ResourcePool::getData(const ResourceVO* record) const {
    return record ? poolOf(record->type)->getData(record) : ResourceData{};
}

void ResourcePool::setData(ResourceVO* record, std::shared_ptr<const std::string> bytes) {
    poolOf(record->type)->setData(record, std::move(bytes));
}

unsigned ResourcePool::getBytesLoaded(const ResourceVOList& records) const {
    unsigned sum = 0;
    eachShare(records, [&](BasePool* pool, const ResourceVOList& share) { sum += pool->getBytesLoaded(share); });
    return sum;
}

unsigned ResourcePool::getBytesTotal(const ResourceVOList& records) const {
    unsigned sum = 0;
    eachShare(records, [&](BasePool* pool, const ResourceVOList& share) { sum += pool->getBytesTotal(share); });
    return sum;
}

double ResourcePool::getProgressPercent(const ResourceVOList& records) const {
    if (records.empty()) return 0;
    double sum = 0;
    for (const ResourceVO* record : records)
        if (record->bytesTotal > 0) sum += record->bytesLoaded / record->bytesTotal;
    return sum / static_cast<double>(records.size());
}

}   // namespace zenka
