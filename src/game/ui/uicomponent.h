// The base of the old controls. Their look is a library clip, the skin, whose named parts become fields of the component:
//   class FightTip : public classic::UIComponent {
//       FightTip() { part("btnClose", btnClose), part("txtTip", txtTip); }
//       classic::Button* btnClose = nullptr;   // a component gets the skin's part as its own skin
//       Label* txtTip = nullptr;
//   };
// Whatever changes asks for an update, and gets one before the next picture.
#pragma once

#include "runtime/base/value.h"
#include "runtime/display/libraryclip.h"

#include <functional>

namespace zenka {

struct UIEvent {
    static constexpr EventName<> FullScreenUIComplete{"FullScreenUIComplete"};
    static constexpr EventName<> UICREATOVER{"uiCreatOver"};                           // a component has its skin
    static constexpr EventName<double> SLIDEBARCHANGEDVALUE{"slideBarChangedValue"};   // in percent
    static constexpr EventName<double> DRAGCHANGEDVALUE{"dragChangeValue"};
};

// What controls look like that are made without a skin; none by default.
struct SkinConfig {
    static inline Ref<Display> (*BUTTON_SKIN)() = nullptr;
    static inline Ref<Display> (*TEXT_BUTTON_SKIN)() = nullptr;
};

namespace classic {

class UIComponent : public Display {
public:
    static constexpr EventName<> RESIZE{"resize"};

    explicit UIComponent(const Ref<Display>& skin = {}, float x = 0, float y = 0) : firstSkin_(skin) { move(x, y); }

    Display* skin() const { return skin_; }
    void setSkin(const Ref<Display>& skin);

    const Value& data() const { return data_; }
    void setData(const Value& data);
    void move(float x, float y) { moveTo(std::round(x), std::round(y)); }

    // The size that was set last; or its real one, if it sizes itself. Setting it scales nothing.
    bool autoSize = false;
    float width() const override { return autoSize ? Display::width() : width_; }
    float height() const override { return autoSize ? Display::height() : height_; }
    void setWidth(float width) override {
        width_ = width;
        raise(RESIZE);
    }
    void setHeight(float height) override {
        height_ = height;
        raise(RESIZE);
    }

protected:
    template <class T> void part(const std::string& name, T*& field);

    void sendRender();   // asks for an update
    virtual void updateDisplayList() {}
    virtual void skinComplete() { raise(UIEvent::UICREATOVER); }
    virtual Ref<Display> getDefaultSkin() { return nullptr; }

private:
    struct Part {
        std::string name;
        std::function<void(Display* child)> take;
    };

    void onMade() final;
    void onAdded() {
        if (changed_) sendRender();
    }
    void onDraw();
    template <class T> void take(Display* child, T*& field);
    void takePlaceOf(Display* other, Display* instead);

    Ref<Display> firstSkin_, skin_;
    std::vector<Part> parts_;
    Value data_;
    float width_ = 0, height_ = 0;
    bool changed_ = false;
};

template <class T> void UIComponent::part(const std::string& name, T*& field) {
    parts_.push_back({name, [this, &field](Display* child) { take(child, field); }});
}
template <class T> void UIComponent::take(Display* child, T*& field) {
    if constexpr (std::is_base_of_v<UIComponent, T>) {
        const Ref<T> component = field ? Ref<T>(field) : make<T>();
        component->name = child->name;
        component->setSkin(child);
        field = component;
    } else if (field) {   // made by the subclass, or from the skin before
        takePlaceOf(child, field);
    } else {
        field = dynamic_cast<T*>(child);
    }
}

}   // namespace classic
}   // namespace zenka
