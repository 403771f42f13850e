// Stands for a clip that is not there yet. Whoever asked for it may place it, set its properties and call it by name; when
// the real clip comes, all that was done is done again on that one, and it takes the other's place.
#pragma once

#include "runtime/base/value.h"
#include "runtime/display/display.h"

#include <map>

namespace zenka {

class ProxyDisplayObject : public Object {
public:
    explicit ProxyDisplayObject(const Ref<Display>& body = nullptr, bool isRoot = true);   // none: an empty clip

    Display* body() const { return body_.get(); }
    void setDisplay(const Ref<Display>& newBody, bool isFinal = false);
    void clearAndStopRecord();
    ProxyDisplayObject* getChildByName(const std::string& name);

    Value get(const std::string& name) const;
    void set(const std::string& name, const Value& value);
    void call(const std::string& name, const std::vector<Value>& args = {});
    // The call's object hears the clip that this one stands for, whichever that is.
    template <class... P> void addEventListener(const EventName<P...>& name, const Callback<Passed<P>...>& call) {
        addListener(name, call, sizeof...(P) > 0);
    }

private:
    struct SaveVO {
        enum { TYPE_VAR = 0, TYPE_FUNCTIOIN = 1 } type;
        std::string name;
        std::vector<Value> args;
        const EventText* event = nullptr;   // of a listener
        Bound listener = {};
        bool wantsPayload = false;
    };
    void addListener(const EventText& name, const Bound& call, bool wantsPayload);
    void replay(const SaveVO& record, Display* on) const;

    Ref<Display> body_;
    const bool isRoot_;
    bool recording_ = true;
    std::vector<SaveVO> records_;
    std::map<std::string, Value> others_;   // what was set and is no property of clips
    std::vector<Ref<ProxyDisplayObject>> children_;
};

}   // namespace zenka
