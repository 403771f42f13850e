// Gets ready what a panel needs before it is shown.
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
    void addDataProxy(IDataProxy* proxy);
    void prepareAll(const Callback<>& onComplete);

private:
    void onData(const Event& event);

    std::vector<Ref<IDataProxy>> proxies_;   // that are not ready yet
    Callback<> onComplete_;
};

} // namespace zenka
