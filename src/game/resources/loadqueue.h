// Lets so many resources load at a time, whatever their type, and the others wait in the order in which they came.
#pragma once

#include "runtime/base/object.h"

namespace zenka {

class BasePool;
class LoaderVO;

class LoadQueue : public Object {
public:
    static LoadQueue* getInstance();

    void addOne(BasePool* pool, LoaderVO* vo);
    void completeOne(LoaderVO* vo);
    void removeOne(LoaderVO* vo);   // whether it waits or loads

private:
    struct QueueVO {
        Ref<BasePool> pool;
        Ref<LoaderVO> vo;
    };
    void check();   // starts one more, if there is room

    std::vector<QueueVO> waiting_;
    std::vector<QueueVO> active_;
};

}   // namespace zenka
