// What a touch on something tells about it, in a bubble.
//   ToolTip::getInstance()->setTip<GpuHtmlTootip>(btnHelp, {.tooltip = _lang("fish_aoyi"), .width = 400});
// Whatever leaves the stage loses its tip.
#pragma once

#include "runtime/controls/callout.h"

#include <functional>

namespace zenka {

class ToolTip : public Object {
public:
    static ToolTip* getInstance();

    template <class Tip>
    void setTip(Display* target, const typename Tip::Data& data, Callout::Side side = Callout::ANY) {
        setRecord(
            target, [data]() -> Ref<Display> { return make<Tip>(data); }, side);
    }
    void removeTip(Display* target);
    void hiddenAll();   // closes them all; a touch opens them again
    void removeAllTip();

private:
    struct Record {
        Weak<Display> target;
        std::function<Ref<Display>()> make;
        Callout::Side side;
        Weak<Callout> open = {};
    };

    void setRecord(Display* target, std::function<Ref<Display>()> make, Callout::Side side);
    std::vector<Record>::iterator find(const Object* target);
    static void close(Record& record);
    void onTouch(const Touch& touch, const Event& event);
    void onRemoved(const Event& event);

    std::vector<Record> records_;
};

// A text with markup on a dark ground.
class GpuHtmlTootip : public Display {
public:
    struct Data {
        std::string tooltip;
        float width;   // of the text
    };
    explicit GpuHtmlTootip(const Data& data);
};

}   // namespace zenka
