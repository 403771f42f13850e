#include "game/resources/loadqueue.h"

#include "game/resources/pools.h"
#include "runtime/device/program.h"

namespace zenka {

LoadQueue* LoadQueue::getInstance() { return program()->only<LoadQueue>(); }

void LoadQueue::addOne(BasePool* pool, LoaderVO* vo) {
    waiting_.push_back({pool, vo});
    check();
}

void LoadQueue::completeOne(LoaderVO* vo) {
    std::erase_if(active_, [vo](const QueueVO& one) { return one.vo == vo; });
    check();
}

void LoadQueue::removeOne(LoaderVO* vo) {
    std::erase_if(waiting_, [vo](const QueueVO& one) { return one.vo == vo; });
    completeOne(vo);
}

void LoadQueue::check() {
    if (waiting_.empty() || active_.size() >= ResourceConfig::MAX_CONNECTIONS) return;

    const QueueVO next = waiting_.front();   // it may fail at once, and come here again
    waiting_.erase(waiting_.begin());
    active_.push_back(next);
    next.pool->doLoad(next.vo);
}

}   // namespace zenka
