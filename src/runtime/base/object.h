// The base of everything counted: display objects, records, models, mediators, commands.
// Made by make<T>(...). It raises events and listens to others, and what it has started falls silent with it.
#pragma once

#include "runtime/base/event.h"

#include <cassert>
#include <string>
#include <vector>

namespace zenka {

class Listeners;

class Object {
public:
    Object();
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    // Silences the object at once; a second time does nothing. Its memory goes when the step ends in which
    // the last reference went. What is merely let go is silent, too, but may be taken again in the same step.
    virtual void dispose();
    bool disposed() const { return state_ == State::DISPOSED; }
    bool silent() const { return disposed() || references_ == 0; }

    // Tells those who listen to this object.
    template <class... P> void raise(const EventName<P...>& name, Passed<std::type_identity_t<P>>... payload) {
        if (!listeners_) return;
        void* arguments[] = {detail::addressOf(payload)..., nullptr};
        deliver(name, arguments, &arguments[sizeof...(P)]);
    }
    // Tells those who listen to this object, then to each of its parents.
    template <class... P> void raiseUp(const EventName<P...>& name, Passed<std::type_identity_t<P>>... payload) {
        void* arguments[] = {detail::addressOf(payload)..., nullptr};
        deliverUp(name, arguments, &arguments[sizeof...(P)]);
    }

    Ref<Life> life();

    void retain() const { ++references_; }
    void release() const {
        if (--references_ == 0 && !listed_) listForRelease();
    }

    static int living();   // how many objects there are, for tests

protected:
    virtual ~Object();
    bool ending() const { return state_ != State::ALIVE; }   // in dispose() or through it

    virtual void onMade() {}      // its first own step: it is whole, and what subclasses override may be called
    virtual void onDispose() {}   // runs once: in dispose(), or at the end of the step in which it was let go

    // Hears an event of an object. The handler takes the payload and the Event, or only the first part of that.
    template <class... P, class Handler>
    void listen(Object* source, const EventName<P...>& name, Handler handler, Hearing hearing = {}) {
        listenWith(source, name, boundFor<Passed<P>..., const Event&>(bind(handler)),
                   detail::Member<Handler>::COUNT > 0, hearing);
    }
    template <class... P, class Handler> void unlisten(Object* source, const EventName<P...>& name, Handler handler) {
        unlistenWith(source, name, boundFor<Passed<P>..., const Event&>(bind(handler)));
    }
    static void listenWith(Object* source, const EventText& name, Bound call, bool wantsPayload, Hearing hearing);
    static void unlistenWith(Object* source, const EventText& name, const Bound& call);

    // A callback to one of its own functions: bind(&ShopModel::onGoods). It may hold values and objects, which the
    // function takes first: bind(&ShopModel::onBought, &goods). With these it equals only copies of itself.
    template <class Function, class... V>
    Binding<Function, typename detail::Kept<V>::Type...> bind(Function function, V... values) {
        return bindTo(this, function, std::move(values)...);
    }
    // For tables that name the functions of the object they are made for.
    template <class Function, class... V>
    static Binding<Function, typename detail::Kept<V>::Type...> bindTo(Object* object, Function function, V... values) {
        assert(dynamic_cast<typename detail::Member<Function>::Class*>(object) && "a function of another class");
        Ref<Held> held;
        if constexpr (sizeof...(V) > 0)
            held = new detail::Values<typename detail::Kept<V>::Type...>(std::move(values)...);
        return {object->life(), nullptr, function, held};
    }
    // For replies that book currency, items or progress: keeps the object and runs even if it was disposed.
    template <class Function, class... V>
    Binding<Function, typename detail::Kept<V>::Type...> bindToTheEnd(Function function, V... values) {
        auto binding = bind(function, std::move(values)...);
        binding.stay = stay();
        return binding;
    }

private:
    friend class Making;
    enum class State : char { ALIVE, LEAVING, DISPOSED };

    virtual void leave() {}                             // what must still be heard before it falls silent
    virtual Object* above() const { return nullptr; }   // where its events go up to
    virtual Object* home() const { return nullptr; }    // what it needs around it to work to the end

    void deliver(const EventText& name, void* const* arguments, void** event);
    void deliverUp(const EventText& name, void* const* arguments, void** event);
    void listForRelease() const;
    Ref<Held> stay();
    friend void freeReleased();

    mutable unsigned references_ = 1;   // born with one, which make() hands on
    mutable bool listed_ = false;       // to be looked at when the step ends
    State state_ = State::ALIVE;
    Ref<Life> life_;
    std::unique_ptr<Listeners> listeners_;
};

// Ends and frees what nobody holds any more. The clock calls it at the end of each turn, so letting go
// of something never runs anybody's code on the spot.
void freeReleased();

// The class name of an object, for traces.
std::string classOf(const Object& object);

// One object being made: for which module and about what, and what has to wait until its constructor is through.
class Making {
public:
    explicit Making(Object* home = nullptr, Object* about = nullptr);
    ~Making();
    void finish(Object& object);   // does what waits, then lets the object take its first own step

    // These tell a constructor about the object that is being made.
    static Object* home();
    static Object* about();
    static void afterwards(void (*step)(void*), void* what);

private:
    Object* const home_;
    Object* const about_;
    Making* const outer_;
    std::vector<std::pair<void (*)(void*), void*>> waiting_;
};

// Makes an object. Keep it or hand it on: what nobody holds is gone when the step ends.
template <class T, class... Args> [[nodiscard]] Ref<T> make(Args&&... args) {
    Making making;
    Ref<T> object = Ref<T>::adopt(new T(std::forward<Args>(args)...));
    making.finish(*object);
    return object;
}

// Looks at an object without holding it, and knows when it is gone.
template <class T> class Weak {
public:
    Weak() = default;
    Weak(T* object) : life_(object ? object->life() : nullptr), object_(object) {}
    T* get() const { return life_ && life_->object ? object_ : nullptr; }

private:
    Ref<Life> life_;
    T* object_ = nullptr;
};

// Those who hold something back for all, each until he lets go or ends.
class Holders {
public:
    void add(Object* who);
    void remove(Object* who);   // once, if he has come more than once
    bool any() const;

private:
    std::vector<Weak<Object>> all_;
};

}   // namespace zenka
