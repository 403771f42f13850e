/*
 * Lets callers use a clip before it is there: each property, call and listener is applied to the
 * present body at once and, while recording lasts, kept in a record too. When another body
 * arrives, setDisplay replays the records on it and puts it where the old one stood. Properties
 * and calls are found by name in two constant tables, which the first use and the replay share.
 * Children fetched by name are proxies themselves and are handed their part of the new body. Once
 * recording has ended, the body can no longer be replaced.
 */
#include "game/resources/proxydisplayobject.h"

#include "runtime/device/program.h"
#include "runtime/display/input.h"
#include "runtime/display/libraryclip.h"

namespace zenka {

namespace {

// What can be read and written by name.
struct Property {
    const char* name;
    Value (*get)(const Display&);
    void (*set)(Display&, const Value&);
};
// Getter and setter are template arguments, so the lambdas capture nothing and turn into the plain
// function pointers that a constexpr table can hold.
template <auto GET, auto SET> constexpr Property number(const char* name) {
    return {name, [](const Display& on) { return Value((on.*GET)()); },
            [](Display& on, const Value& value) { (on.*SET)(static_cast<float>(value.asNumber())); }};
}
template <auto GET, auto SET> constexpr Property flag(const char* name) {
    return {name, [](const Display& on) { return Value((on.*GET)()); },
            [](Display& on, const Value& value) { (on.*SET)(value.asFlag()); }};
}
constexpr Property PROPERTIES[] = {number<&Display::x, &Display::setX>("x"),
                                   number<&Display::y, &Display::setY>("y"),
                                   number<&Display::scaleX, &Display::setScaleX>("scaleX"),
                                   number<&Display::scaleY, &Display::setScaleY>("scaleY"),
                                   number<&Display::rotation, &Display::setRotation>("rotation"),
                                   number<&Display::alpha, &Display::setAlpha>("alpha"),
                                   number<&Display::width, &Display::setWidth>("width"),
                                   number<&Display::height, &Display::setHeight>("height"),
                                   flag<&Display::visible, &Display::setVisible>("visible"),
                                   flag<&Display::touchable, &Display::setTouchable>("touchable"),
                                   {"name", [](const Display& on) { return Value(on.name); },
                                    [](Display& on, const Value& value) { on.name = value.asText(); }}};

void play(LibraryClip& clip) { clip.playOn(program()->loop->overlay->clock); }
// The target is tried as text first, and as a number only if setFrame refuses the text. Without
// arguments the target is 0.
void go(LibraryClip& clip, const std::vector<Value>& args) {
    const Value to = args.empty() ? Value(0) : args[0];
    if (!clip.setFrame(to.asText())) clip.setFrame(to.asInt());
}

// Lets one thing at a time follow the finger.
class Dragging : public Object {
public:
    void start(Display& thing, bool byItsPivot) {
        // Has to come before where(), which asks this thing for its parent.
        thing_ = &thing;
        const Point finger = where();
        // The grip is the distance from finger to thing, kept for the whole drag: a thing at x 100
        // taken by a finger at 130 has a grip of -30, and lies at 120 once the finger is at 150.
        // By its pivot the grip is zero, so the thing jumps to the finger with the next frame.
        grip_ = byItsPivot ? Point{} : Point{thing.x() - finger.x, thing.y() - finger.y};
        listen(program()->loop->overlay->clock, Clock::FRAME, &Dragging::follow);
    }
    // A clip that is not the one being dragged cannot end the drag. Emptying the reference is
    // enough, since follow takes itself off the clock at the next frame.
    void stop(const Display& thing) {
        if (thing_.get() == &thing) thing_ = {};
    }

private:
    // The finger in the coordinates of the thing's parent, because x and y count from there;
    // without a parent, those of the window serve. The thing must be set.
    Point where() const {
        const Display* const parent = thing_.get()->parent();
        const Point finger = program()->loop->input->pointer();
        return parent ? parent->fromWindow(finger) : finger;
    }
    void follow() {
        Display* const thing = thing_.get();
        if (!thing) return unlisten(program()->loop->overlay->clock, Clock::FRAME, &Dragging::follow);
        const Point finger = where();
        thing->moveTo(finger.x + grip_.x, finger.y + grip_.y);
    }
    Weak<Display> thing_;
    Point grip_;
};

// What can be called by name. Of these a clip keeps only the last call each.
struct Control {
    const char* name;
    void (*call)(LibraryClip&, const std::vector<Value>&);
};
constexpr Control CONTROLS[] = {
    {"play", [](LibraryClip& clip, const std::vector<Value>&) { play(clip); }},
    {"stop", [](LibraryClip& clip, const std::vector<Value>&) { clip.stop(); }},
    {"gotoAndPlay", [](LibraryClip& clip, const std::vector<Value>& args) { go(clip, args), play(clip); }},
    {"gotoAndStop", [](LibraryClip& clip, const std::vector<Value>& args) { clip.stop(), go(clip, args); }},
    {"startDrag",
     [](LibraryClip& clip, const std::vector<Value>& args) {
         program()->only<Dragging>()->start(clip, !args.empty() && args[0].asFlag());
     }},
    {"stopDrag", [](LibraryClip& clip, const std::vector<Value>&) { program()->only<Dragging>()->stop(clip); }}};
// Known names that call refuses with a message of their own, before it looks into CONTROLS.
constexpr std::string_view CONTAINER_CALLS[] = {"addChild",      "addChildAt",    "getChildAt",   "removeChild",
                                                "removeChildAt", "setChildIndex", "swapChildren", "swapChildrenAt"};

// Gives a pointer into the table, or null for an unknown name.
template <class Table> auto* find(const Table& table, std::string_view name) {
    const auto found = std::ranges::find_if(table, [name](const auto& one) { return name == one.name; });
    return found == std::end(table) ? nullptr : &*found;
}

}   // namespace

// Without a body an empty clip stands in, so there is something to apply properties and calls to
// from the start.
ProxyDisplayObject::ProxyDisplayObject(const Ref<Display>& body, bool isRoot)
    : body_(body ? body : Ref<Display>(make<LibraryClip>())), isRoot_(isRoot) {}

// A property is read from the present body, not from the records, so it also shows what the body
// itself has changed. Any other name must have been set before, or this throws.
Value ProxyDisplayObject::get(const std::string& name) const {
    if (const Property* const property = find(PROPERTIES, name)) return property->get(*body_);
    const auto own = others_.find(name);
    if (own == others_.end())
        throw std::runtime_error("代理不能获取到没有设定过的属性，如果确实需要获取，请使用模板。");
    return own->second;
}

void ProxyDisplayObject::set(const std::string& name, const Value& value) {
    // Other names stay with the proxy: they are neither recorded nor passed to a body, and so
    // outlast its replacement.
    if (!find(PROPERTIES, name)) {
        others_[name] = value;
        return;
    }
    if (recording_) {
        const auto same = [&](const SaveVO& one) { return one.type == SaveVO::TYPE_VAR && one.name == name; };
        const auto known = std::ranges::find_if(records_, same);
        // One record for each property is enough: x set to 10 and then to 20 leaves a single
        // record with 20.
        if (known != records_.end()) known->args = {value};
        else records_.push_back({SaveVO::TYPE_VAR, name, {value}});
    }
    replay({SaveVO::TYPE_VAR, name, {value}}, body_);
}

void ProxyDisplayObject::call(const std::string& name, const std::vector<Value>& args) {
    if (std::ranges::find(CONTAINER_CALLS, name) != std::end(CONTAINER_CALLS))
        throw std::runtime_error("暂不提供此容器方法调用");
    // Thrown before anything is recorded, so replay can rely on finding each recorded name in its
    // table.
    if (!find(CONTROLS, name)) throw std::runtime_error("a clip has no " + name);

    const SaveVO record{SaveVO::TYPE_FUNCTIOIN, name, args};
    if (recording_) {
        const auto same = [&](const SaveVO& one) { return one.type == SaveVO::TYPE_FUNCTIOIN && one.name == name; };
        const auto known = std::ranges::find_if(records_, same);
        if (known != records_.end()) known->args = args;
        else records_.push_back(record);
    }
    replay(record, body_);
}

// Listeners are added without a search for an earlier one, as one event may have several. The
// record keeps the address of the name, not a copy, so the name must live as long as the record.
void ProxyDisplayObject::addListener(const EventText& name, const Bound& call, bool wantsPayload) {
    const SaveVO record{SaveVO::TYPE_FUNCTIOIN, "addEventListener", {}, &name, call, wantsPayload};
    if (recording_) records_.push_back(record);
    replay(record, body_);
}

void ProxyDisplayObject::replay(const SaveVO& record, Display* on) const {
    // The event is tested first: a listener's record has the type of a call, but its name is not
    // in CONTROLS, and the lookup below would give null.
    if (record.event) return listenWith(on, *record.event, record.listener, record.wantsPayload, {});
    if (record.type == SaveVO::TYPE_VAR) return find(PROPERTIES, record.name)->set(*on, record.args[0]);
    // Calls need a clip; on another kind of display they are passed over silently.
    if (auto* clip = dynamic_cast<LibraryClip*>(on)) find(CONTROLS, record.name)->call(*clip, record.args);
}

// Asking again for a name gives the same proxy, which this one owns. A part that the body lacks is
// replaced with an empty clip that carries only the name; by that name setDisplay finds the real
// part later.
ProxyDisplayObject* ProxyDisplayObject::getChildByName(const std::string& name) {
    for (const Ref<ProxyDisplayObject>& child : children_)
        if (child->body()->name == name) return child;

    const auto* const clip = dynamic_cast<LibraryClip*>(body_.get());
    Ref<Display> part = clip ? clip->part(name) : body_->child(name);
    if (!part) {
        part = make<LibraryClip>();
        part->name = name;
    }
    return children_.emplace_back(make<ProxyDisplayObject>(part, false));
}

void ProxyDisplayObject::setDisplay(const Ref<Display>& newBody, bool isFinal) {
    // Without the records, a new body could not be given what was done to the old one.
    if (!recording_) throw std::runtime_error("[ProxyDisplayObject]已经是最终版了，都没有记录了，不应该被替换！");

    const auto* const clip = dynamic_cast<LibraryClip*>(newBody.get());
    // A child whose name the new body lacks keeps its old body and its records, so a later
    // replacement can still serve it.
    for (const Ref<ProxyDisplayObject>& child : children_)
        if (Display* part = clip ? clip->part(child->body()->name) : newBody->child(child->body()->name))
            child->setDisplay(part);
    for (const SaveVO& record : records_) {
        replay(record, newBody);
        // The old body may live on elsewhere, so the listener is taken off it and hears the new
        // one alone.
        if (record.event) unlistenWith(body_, *record.event, record.listener);
    }
    // Only a root changes places in the display tree, since a child's part already sits inside the
    // new body. The parent is fetched first, because the old body no longer has one after its
    // removal.
    if (Display* const parent = isRoot_ ? body_->parent() : nullptr) {
        body_->removeFromParent();
        parent->addChild(newBody);
    }
    body_ = newBody;
    if (isFinal) clearAndStopRecord();
}

// From here on, properties, calls and listeners go straight to the body, and setDisplay throws.
void ProxyDisplayObject::clearAndStopRecord() {
    recording_ = false;
    records_.clear();
}

}   // namespace zenka
