// All pools as one: loads lists of resources of any type, and tells what happens to them.
#pragma once

#include "game/resources/pools.h"

namespace zenka {

class ResourcePool : public Object {
public:
    ResourcePool();
    static ResourcePool* getInstance();

    const Ref<SWFsPool> swfsPool = make<SWFsPool>();
    const Ref<TXTsPool> txtsPool = make<TXTsPool>();
    const Ref<IMGsPool> imgsPool = make<IMGsPool>();
    const Ref<BINsPool> binsPool = make<BINsPool>();
    const Ref<PAGsPool> pagsPool = make<PAGsPool>();
    const Ref<ZIPsPool> zipsPool = make<ZIPsPool>();
    const Ref<CSVsPool> csvsPool = make<CSVsPool>();

    // Calls back once, when all are there: at once if they are already. If one fails it does not call, and raises
    // LOAD_ERROR of ResourceErrorEvent; the list is complete when that one has been unloaded and loaded again.
    void load(const ResourceVOList& records, const Callback<>& callback = {});
    void unload(const ResourceVOList& records);
    ResourceData getData(const ResourceVO* record) const;
    void setData(ResourceVO* record, std::shared_ptr<const std::string> bytes);

    unsigned getBytesLoaded(const ResourceVOList& records) const;
    unsigned getBytesTotal(const ResourceVOList& records) const;
    double getProgress(const ResourceVOList& records) const { return getProgressPercent(records); }
    double getProgressPercent(const ResourceVOList& records) const;   // 0 to 1: the mean of all records

private:
    struct CompleteFunCheck : Object {
        int waiting = 1;   // pools that have not called yet, and the handing over itself
        Callback<> realFun;
    };
    BasePool* poolOf(std::string_view type) const;
    template <class Do> void eachShare(const ResourceVOList& records, Do action) const;
    void checkFun(CompleteFunCheck* check);
    void relayLoaded(const ResourceLoadEvent& event) { raise(ResourceLoadEvent::LOAD_COMPLETE, event); }
    void relayError(const ResourceErrorEvent& event) { raise(ResourceErrorEvent::LOAD_ERROR, event); }
};

}   // namespace zenka
