// What stands where in a window: one constant table at the top of the window's source file.
//
//   using namespace layout;
//   const Layout MailDetail::LAYOUT{"new_mail_gpu", {
//       slice("bgIn", {17, 63, 455, 135}),
//       image("line", {36, 63, 400}),
//       text("邮  件", {151, 28, 187}, {.size = 24, .align = Align::CENTER}),
//       label({168, 81, 295}, {.size = 22}).as(&MailDetail::txtName),
//       button("btnGet", {60, 231}).as(&MailDetail::btnGet).click(&MailDetail::onGet),
//       control<ItemIcon>({58, 92}).as(&MailDetail::icon),
//   }};
//
// A place is x, y, width and height; what has no width or height keeps its own. Things lie as they are listed, the last
// on top. Pictures come from the window's own atlas, or from one of the base atlases if that has none of the name.
// Buttons and clips are named after their picture, so that the tutorial and the tests find them.
#pragma once

#include "game/ui/gpureelbutton.h"
#include "runtime/text/label.h"

#include <functional>

namespace zenka {

class Layout;

// Where the pictures of a layout come from. One that is missing shows nothing and leaves a trace line.
class LayoutPictures {
public:
    explicit LayoutPictures(std::string atlas) : atlas_(std::move(atlas)) {}

    Ref<Texture> texture(const std::string& name) const;
    std::vector<Ref<Texture>> textures(const std::string& prefix) const;   // at least one

private:
    const std::string atlas_;
};

namespace layout {

// One line of the table.
class Part {
public:
    using Make = std::function<Ref<Display>(const LayoutPictures& pictures)>;

    Part(Rect place, Make make, std::string name = "")
        : place_(place), make_(std::move(make)), name_(std::move(name)) {}

    // The field of the window that looks at this control.
    template <class Window, class Control> Part as(Control* Window::*field) const {
        return with([field](Object& window, Display& made) {
            dynamic_cast<Window&>(window).*field = &dynamic_cast<Control&>(made);
        });
    }
    // The window's function that hears this event of the control; it may take values first:
    // button("tab_mail", {20, 90}).click(&MailView::showTab, 1)
    template <class... P, class Function, class... V>
    Part on(const EventName<P...>& event, Function function, V... values) const {
        return with([&event, function, values...](Object& window, Display& made) {
            Wiring::wire(window, made, event, function, values...);
        });
    }
    template <class Function, class... V> Part click(Function function, V... values) const {
        return on(GpuReelButton::MOUSE_CLICK, function, values...);
    }

    Part named(const std::string& name) const;
    Part from(const std::string& atlas) const;
    Part alpha(float alpha) const;
    Part hidden() const;        // until the window shows it
    Part untouchable() const;   // touches go through it

private:
    friend class zenka::Layout;
    friend Part group(const Rect& place, std::vector<Part> inside);
    using Step = std::function<void(Object& window, Display& made)>;

    struct Wiring : Object {
        template <class... P, class Function, class... V>
        static void wire(Object& window, Display& made, const EventName<P...>& event, Function function, V... values) {
            listenWith(&made, event, boundFor<Passed<P>..., const Event&>(bindTo(&window, function, values...)),
                       detail::Member<Function>::COUNT > sizeof...(V), {});
        }
    };

    Part with(Step step) const;

    Rect place_;
    Make make_;
    std::string name_;
    std::string atlas_;
    std::vector<Step> steps_;
    std::vector<Part> inside_;
};

Part image(const std::string& name, const Rect& place);
Part slice(const std::string& name, const Rect& place);     // stretches as its atlas says
Part clip(const std::string& prefix, const Rect& place);    // plays, over and over
Part still(const std::string& prefix, const Rect& place);   // a clip at rest, whose frames are set
Part quad(Colour colour, const Rect& place);
Part text(const std::string& text, const Rect& place, const TextStyle& style = {});
Part lang(const std::string& id, const Rect& place, const TextStyle& style = {});   // a language text
Part label(const Rect& place, const TextStyle& style = {});                         // filled by the window
Part button(const std::string& prefix, const Rect& place);

// Anything else that can be shown, with what its constructor takes.
template <class Control, class... Args> Part control(const Rect& place, Args... args) {
    return {place, [args...](const LayoutPictures&) -> Ref<Display> { return make<Control>(args...); }};
}
// A page, a row: things that move, hide or clip together. Their places are in its own space.
Part group(const Rect& place, std::vector<Part> inside);

}   // namespace layout

class Layout {
public:
    Layout(std::string atlas, std::vector<layout::Part> parts) : atlas_(std::move(atlas)), parts_(std::move(parts)) {}
    Layout(std::vector<layout::Part> parts) : Layout("", std::move(parts)) {}

    // Makes everything and puts it into the container, or into the window itself.
    void build(Display* window, Display* into) const { build(*window, *into, parts_); }
    void build(Display* window) const { build(window, window); }

private:
    void build(Display& window, Display& into, const std::vector<layout::Part>& parts) const;

    const std::string atlas_;
    const std::vector<layout::Part> parts_;
};

}   // namespace zenka
