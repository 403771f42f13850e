#include "runtime/base/callback.h"

#include "runtime/base/errors.h"
#include "runtime/base/object.h"

namespace zenka {

int Running::count_ = 0;

bool Bound::silent() const { return !life_ || !life_->object || (life_->object->silent() && !stay_); }

bool Bound::over() const { return !life_ || !life_->object || (life_->object->disposed() && !stay_); }

void Bound::run(const char* occasion, void* const* arguments) const {
    if (silent()) return;

    // The call may destroy or move this very callback, but not the object: that is freed after the step.
    Object& object = *life_->object;
    const Ref<Held> values = values_;
    const detail::AnyFunction function = function_;
    const Running running;
    try {
        invoke_(object, function, values.get(), arguments);
    } catch (...) {
        reportError(classOf(object), occasion);
    }
}

}   // namespace zenka
