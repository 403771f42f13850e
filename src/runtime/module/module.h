// Modules: a context knows the models of a module, gives views their mediators and events their commands.
// Features write models, mediators and commands, and say with Inject<T> what they need.
#pragma once

#include "runtime/display/display.h"

#include <typeinfo>
#include <unordered_map>

namespace zenka {

class Context;

namespace detail {

// A class as a key, without needing its definition.
struct ClassKey {
    const char* spelled;
};
template <class T> constexpr const char* spell() { return __PRETTY_FUNCTION__; }
template <class T> inline constexpr ClassKey KEY{spell<T>()};

// What every Inject member is. It is filled as soon as its object is made, or earlier if the constructor uses it.
class Need {
public:
    explicit Need(const ClassKey& wanted);
    Need(const Need&) = delete;

protected:
    void* get() const {
        if (!life_ || !life_->object) find();
        return instance_;
    }

private:
    void find() const;

    const ClassKey& wanted_;
    Context* const context_;
    mutable void* instance_ = nullptr;
    mutable Ref<Life> life_;
};

}   // namespace detail

// Inject<ShopModel> shop;   In a header, a forward declaration of the class is enough.
// For models, mediators and commands; in anything else it looks in the root context.
template <class T> class Inject : detail::Need {
public:
    Inject() : Need(detail::KEY<T>) {}
    T* operator->() const { return static_cast<T*>(get()); }
    T& operator*() const { return *static_cast<T*>(get()); }
    operator T*() const { return static_cast<T*>(get()); }
};

// Whoever works in a module.
class Actor : public Object {
protected:
    Actor();

    Context* const context;
    const Ref<Object> here;         // raise and listen within this module
    const Ref<Object> everywhere;   // raise and listen across all modules

private:
    Object* home() const final;
};

// Knows the state of a feature. One a module, made when something first needs it.
class Model : public Actor {};

// Made anew for each event that it is mapped to. Its run() takes the payload, or nothing.
// It is gone afterwards, unless it waits for a reply with bindToTheEnd.
class Command : public Actor {};

class AnyMediator : public Actor {
protected:
    AnyMediator();
    const Ref<Display> anyView;

private:
    friend class Context;
    void viewLeft();

    const unsigned visit_;   // the one that it was made for
};

// Ties a view to its module. Made when the view reaches the stage, gone when it leaves.
template <class View> class Mediator : public AnyMediator {
public:
    using ItsView = View;

protected:
    View* const view = static_cast<View*>(anyView.get());
};

class Context : public Object {
public:
    static constexpr EventName<> ENDS{"moduleEnds"};   // those below it end with it

    // Serves the views at and below its own. The one without a parent is the root context.
    // A module that shares the inner events of another passes the other's "here".
    explicit Context(Display* view, Context* parent = nullptr, Ref<Object> here = nullptr);

    const Ref<Object> here;
    const Ref<Object> everywhere;

    // One instance of the class for this module and those below it, made when first needed.
    // Until then a second mapping replaces the first.
    template <class T> void map() { mapAs(detail::KEY<T>, {.make = &makeModel<T>}); }
    // Whoever asks for As gets the instance of T.
    template <class As, class T> void map() {
        static_assert(std::is_base_of_v<As, T>, "the second class has to be a kind of the first");
        if (!knows(detail::KEY<T>)) map<T>();
        mapAs(detail::KEY<As>, {.instead = &detail::KEY<T>, .convert = &convert<T, As>});
    }
    // This very object. It is not the module's own, so it does not end with it.
    template <class T> void mapValue(T* value) {
        mapAs(detail::KEY<T>, {.object = Ref<Object>(value), .instance = value});
    }
    template <class T> T* get() { return static_cast<T*>(find(detail::KEY<T>).instance); }

    // Each view of the mediator's view class gets one when it reaches the stage. Exactly that class counts;
    // a subclass that is to have the same mediator is mapped by itself: mediate<ListMediator, FriendList>().
    template <class M, class View = typename M::ItsView> void mediate() {
        static_assert(std::is_base_of_v<typename M::ItsView, View>, "this mediator is made for other views");
        mediations_[&typeid(View)] = &makeMediator<M>;
    }
    void mediateNow(Display* view);       // for a view that was there before its mapping
    void serveAlso(Display* otherRoot);   // the overlay root

    // Each such event in that place runs a new command.
    template <class C, class... P> void command(Object* place, const EventName<P...>& name, Hearing hearing = {}) {
        using Run = decltype(&C::run);
        constexpr bool fits =
            detail::takes(typename detail::Member<Run>::Parameters{}, detail::Types<Passed<P>..., const Event&>{});
        static_assert(fits, "the command's run() takes other arguments than the event brings");
        if constexpr (fits)
            listenWith(place, name,
                       {life(), nullptr, std::bit_cast<detail::AnyFunction>(&C::run),
                        &runCommand<C, Passed<P>..., const Event&>},
                       detail::Member<Run>::COUNT > 0, hearing);
    }

private:
    friend class detail::Need;
    friend class AnyMediator;

    // What a class stands for.
    struct Mapping {
        void (*make)(Context&, Mapping&) = nullptr;
        const detail::ClassKey* instead = nullptr;
        void* (*convert)(void*) = nullptr;
        Ref<Object> object = nullptr;
        void* instance = nullptr;
        bool making = false;
    };
    struct Found {
        Object* object;
        void* instance;
    };
    using MakeMediator = Ref<AnyMediator> (*)(Context&, Display&);

    template <class T, class As> static void* convert(void* object) {
        return static_cast<As*>(static_cast<T*>(object));
    }

    template <class T> static void makeModel(Context& context, Mapping& mapping) {
        Making making(&context);
        const Ref<T> model = Ref<T>::adopt(new T);
        mapping.object = model;   // before its own needs are filled, so that they may lead back to it
        mapping.instance = model.get();
        making.finish(*model);
    }
    template <class M> static Ref<AnyMediator> makeMediator(Context& context, Display& view) {
        Making making(&context, &view);
        const Ref<M> mediator = Ref<M>::adopt(new M);
        making.finish(*mediator);
        return mediator;
    }
    template <class C, class... Given>
    static void runCommand(Object& context, const detail::AnyFunction& run, const Held*, void* const* arguments) {
        Making making(&context);
        const Ref<C> command = Ref<C>::adopt(new C);
        making.finish(*command);
        const auto& event = *static_cast<const Event*>(arguments[sizeof...(Given) - 1]);
        const Bound call(command->life(), nullptr, run, detail::INVOKE<decltype(&C::run), Given...>);
        call.run(event.name.text, arguments);
    }

    void leave() final;
    void mapAs(const detail::ClassKey& key, Mapping mapping);
    bool knows(const detail::ClassKey& key) const;
    bool isMaking(const detail::ClassKey& key) const;
    Found find(const detail::ClassKey& key);
    bool serves(const Display& view) const;
    void moduleComes(ModuleEntry& entry);
    void viewComes(Display& view);

    const Ref<Context> parent_;
    std::vector<Weak<Display>> roots_;
    std::unordered_map<const detail::ClassKey*, Mapping> mappings_;
    std::vector<Object*> made_;   // in the order in which they were made
    std::unordered_map<const std::type_info*, MakeMediator> mediations_;
    std::vector<Ref<AnyMediator>> mediators_;
};

// The view that brings a module. It gets the root context before it hears that it is on stage,
// and builds the module's own there. The module ends with it.
class ModuleEntry : public Display {
public:
    virtual void build(Context& root) = 0;

protected:
    void onDispose() override {
        if (module) module->dispose();
    }

    Ref<Context> module;

private:
    ModuleEntry* moduleEntry() final { return this; }
};

}   // namespace zenka
