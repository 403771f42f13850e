// Gets ready what a panel needs before it is shown: resource groups first, then data.
#pragma once

#include "runtime/base/object.h"

namespace zenka {

struct DataEvent {
    static constexpr EventName<> DATA_CHANGE{"dataChange"};
    static constexpr EventName<> DATA_READY{"dataReady"};
};

class IDataProxy : public Object {
public:
    virtual void prepareReady() = 0;   // raises DATA_READY, at once or later
};

class ResourceAndDataPreparator : public Object {
public:
    void addRelateObject(const std::string& group) { groups_.push_back(group); }
    void addDataProxy(IDataProxy* proxy);
    void prepareAll(const Callback<>& onComplete);

private:
    void onResources();
    void onData(const Event& event);

    std::vector<std::string> groups_;
    std::vector<Ref<IDataProxy>> proxies_;   // that are not ready yet
    Callback<> onComplete_;
};

}   // namespace zenka
