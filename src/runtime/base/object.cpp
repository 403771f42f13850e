#include "runtime/base/object.h"

#include "runtime/base/errors.h"
#include "runtime/base/listeners.h"

#include <cxxabi.h>
#include <typeinfo>

namespace zenka {

namespace {
int alive = 0;
Making* innermost = nullptr;

// Never destroyed, so that objects may still be released while the program ends.
std::vector<Object*>& released() {
    static auto& list = *new std::vector<Object*>;
    return list;
}

// Holds an object, and the module it works in, until a reply has been booked.
struct StayWithHome : Held {
    StayWithHome(Object* object, Object* home) : object(object), home(home) {}
    Ref<Object> object;
    Ref<Object> home;
};
}   // namespace

int Object::living() { return alive; }

Object::Object() { ++alive; }

Object::~Object() {
    --alive;
    if (life_) life_->object = nullptr;
}

void Object::dispose() {
    if (state_ != State::ALIVE) return;

    const Running running;
    state_ = State::LEAVING;
    leave();
    state_ = State::DISPOSED;
    try {
        onDispose();
    } catch (...) {
        reportError(classOf(*this), "its end");
    }
}

void Object::listForRelease() const {
    listed_ = true;
    released().push_back(const_cast<Object*>(this));
}

void freeReleased() {
    static bool freeing = false;
    if (freeing || Running::any()) return;

    freeing = true;
    std::vector<Object*> batch;
    while (!released().empty()) {
        batch.clear();
        batch.swap(released());
        for (Object* object : batch) {
            if (object->references_ == 0) object->Object::dispose();
            object->listed_ = false;
            if (object->references_ == 0) delete object;
        }
    }
    freeing = false;
}

void Object::listenWith(Object* source, const EventText& name, Bound call, bool wantsPayload, Hearing hearing) {
    if (!source->listeners_) source->listeners_ = std::make_unique<Listeners>();
    source->listeners_->add(name, std::move(call), wantsPayload, hearing);
}

void Object::unlistenWith(Object* source, const EventText& name, const Bound& call) {
    if (source->listeners_) source->listeners_->remove(name, call);
}

// A disposed object says nothing more, but what it had begun to say is heard to the end:
// a view may be disposed by the first who hears it leave, and its mediator must still hear.
void Object::deliver(const EventText& name, void* const* arguments, void** event) {
    if (disposed()) return;

    Event raised{name, *this};
    *event = &raised;
    listeners_->raise(raised, arguments);
}

void Object::deliverUp(const EventText& name, void* const* arguments, void** event) {
    std::vector<Object*> way;   // as it was at the beginning, wherever the listeners move things
    for (Object* object = this; object; object = object->above())
        if (object->listeners_) way.push_back(object);

    Event raised{name, *this};
    *event = &raised;
    for (Object* object : way)
        if (!object->disposed()) object->listeners_->raise(raised, arguments);
}

Ref<Life> Object::life() {
    if (!life_) life_ = new Life{this};
    return life_;
}

Ref<Held> Object::stay() { return new StayWithHome(this, home()); }

std::string classOf(const Object& object) {
    const char* name = typeid(object).name();
    int status = 0;
    const std::unique_ptr<char, void (*)(void*)> plain(abi::__cxa_demangle(name, nullptr, nullptr, &status), std::free);
    return status == 0 ? plain.get() : name;
}

Making::Making(Object* home, Object* about) : home_(home), about_(about), outer_(innermost) { innermost = this; }

Object* Making::home() { return innermost ? innermost->home_ : nullptr; }
Object* Making::about() { return innermost ? innermost->about_ : nullptr; }

Making::~Making() {
    if (innermost == this) innermost = outer_;
}

void Making::finish(Object& object) {
    innermost = outer_;
    for (std::size_t i = 0; i < waiting_.size(); ++i) waiting_[i].first(waiting_[i].second);
    object.onMade();
}

void Making::afterwards(void (*step)(void*), void* what) {
    if (innermost) innermost->waiting_.emplace_back(step, what);
    else step(what);
}

namespace {

bool holds(const Weak<Object>& who) { return who.get() && !who.get()->silent(); }

}   // namespace

void Holders::add(Object* who) {
    std::erase_if(all_, std::not_fn(holds));
    all_.emplace_back(who);
}

void Holders::remove(Object* who) {
    const auto his = std::ranges::find(all_, who, &Weak<Object>::get);
    if (his != all_.end()) all_.erase(his);
}

bool Holders::any() const { return std::ranges::any_of(all_, holds); }

}   // namespace zenka
