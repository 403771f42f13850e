// A callback is an object and one of its functions. It can be compared, holds nothing alive, and does
// nothing once its object is disposed or gone. Calling it is the error boundary: nothing is thrown out of it.
#pragma once

#include "runtime/base/ref.h"

#include <bit>
#include <cstdint>
#include <memory>
#include <string>
#include <tuple>
#include <type_traits>

namespace zenka {

class Object;

// What outlives an object, so that callbacks can ask whether it is still there.
struct Life {
    Object* object;   // none once its memory is gone
    unsigned references = 0;

    void retain() { ++references; }
    void release() {
        if (--references == 0) delete this;
    }
};

// Exists while somebody's code is running. Nothing is freed meanwhile.
class Running {
public:
    Running() { ++count_; }
    ~Running() { --count_; }
    Running(const Running&) = delete;
    static bool any() { return count_ > 0; }

private:
    static int count_;
};

// What a callback may hold: values for its function, or its object until a reply has been booked.
struct Held {
    virtual ~Held() = default;
    unsigned references = 0;

    void retain() { ++references; }
    void release() {
        if (--references == 0) delete this;
    }
};

namespace detail {

template <class...> struct Types {};

template <class Function> struct Member;
template <class R, class T, class... P> struct Member<R (T::*)(P...)> {
    using Class = T;
    using Parameters = Types<P...>;
    static constexpr std::size_t COUNT = sizeof...(P);
};
template <class R, class T, class... P> struct Member<R (T::*)(P...) const> : Member<R (T::*)(P...)> {};

// A function may take all that the caller gives, or only the first part of it.
template <class... Given> constexpr bool takes(Types<>, Types<Given...>) { return true; }
template <class P, class... More> constexpr bool takes(Types<P, More...>, Types<>) { return false; }
template <class P, class... More, class G, class... Given> constexpr bool takes(Types<P, More...>, Types<G, Given...>) {
    return std::is_convertible_v<G, P> && takes(Types<More...>{}, Types<Given...>{});
}

template <class T> void* addressOf(const T& value) {
    return const_cast<void*>(static_cast<const void*>(std::addressof(value)));
}

// Any member function, as plain bytes that can be compared.
struct AnyFunction {
    std::uintptr_t words[2];
    bool operator==(const AnyFunction&) const = default;
};

using Invoke = void (*)(Object&, const AnyFunction&, const Held* values, void* const* arguments);

// A callback may be called steps later, so it holds the objects and texts that it was given as pointers.
template <class V> struct Kept { using Type = V; };
template <class T> struct Kept<T*> { using Type = Ref<T>; };
template <> struct Kept<const char*> { using Type = std::string; };

template <class... V> struct Values : Held {
    explicit Values(V... values) : values(std::move(values)...) {}
    const std::tuple<V...> values;
};

template <class G> G as(void* argument) { return static_cast<G>(*static_cast<std::remove_reference_t<G>*>(argument)); }

// Calls with the values that the callback holds, then with what the caller gives, as far as the function takes it.
template <class Function, class HeldTypes, class GivenTypes> struct Call;
template <class Function, class... V, class... Given> struct Call<Function, Types<V...>, Types<Given...>> {
    static void invoke(Object& object, const AnyFunction& function, const Held* held, void* const* arguments) {
        [&]<std::size_t... I, std::size_t... G>(std::index_sequence<I...>, std::index_sequence<G...>) {
            (static_cast<typename Member<Function>::Class&>(object).*
             std::bit_cast<Function>(function))(std::get<I>(static_cast<const Values<V...>*>(held)->values)...,
                                                as<std::tuple_element_t<G, std::tuple<Given...>>>(arguments[G])...);
        }
        (std::index_sequence_for<V...>{}, std::make_index_sequence<Member<Function>::COUNT - sizeof...(V)>{});
    }
};
template <class Function, class... Given> constexpr Invoke INVOKE = &Call<Function, Types<>, Types<Given...>>::invoke;

}   // namespace detail

// What bind() gives: it fits every callback and event whose arguments the function takes.
template <class Function, class... V>   // V: the values that it holds
struct Binding {
    Ref<Life> life;
    Ref<Held> stay;
    Function function;
    Ref<Held> values;
};

// A callback without its argument types, for lists that hold many kinds.
class Bound {
public:
    Bound() = default;

    bool silent() const;
    bool over() const;   // silent for ever: what was let go may still be taken again in the same step
    bool operator==(const Bound& other) const {
        return life_.get() == other.life_.get() && invoke_ == other.invoke_ && function_ == other.function_ &&
               values_.get() == other.values_.get();
    }

    // Calls the function unless it is silent. The occasion is named in the trace if it fails.
    void run(const char* occasion, void* const* arguments) const;

    Bound(Ref<Life> life, Ref<Held> stay, detail::AnyFunction function, detail::Invoke invoke, Ref<Held> values = {})
        : life_(std::move(life)), stay_(std::move(stay)), values_(std::move(values)), function_(function),
          invoke_(invoke) {}

private:
    Ref<Life> life_;
    Ref<Held> stay_;
    Ref<Held> values_;
    detail::AnyFunction function_{};
    detail::Invoke invoke_ = nullptr;
};

// Binds for a caller that gives these arguments.
template <class... Given, class Function, class... V> Bound boundFor(const Binding<Function, V...>& binding) {
    using Member = detail::Member<Function>;
    constexpr bool fits = Member::COUNT >= sizeof...(V) &&
                          detail::takes(typename Member::Parameters{}, detail::Types<const V&..., Given...>{});
    static_assert(fits, "this function takes other arguments than it will be given");
    if constexpr (fits)
        return {binding.life, binding.stay, std::bit_cast<detail::AnyFunction>(binding.function),
                &detail::Call<Function, detail::Types<V...>, detail::Types<Given...>>::invoke, binding.values};
    else return {};
}

template <class... Args> class Callback : public Bound {
public:
    Callback() = default;
    template <class Function, class... V> Callback(const Binding<Function, V...>& binding)
        : Bound(boundFor<Args...>(binding)) {}

    void operator()(Args... arguments) const {
        void* const all[] = {detail::addressOf(arguments)..., nullptr};
        run("a callback", all);
    }
};

}   // namespace zenka
