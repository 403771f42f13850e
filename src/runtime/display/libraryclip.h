// Library clips: display objects that are known by the name of their class, such as the skins of the old controls.
// A clip has frames, which may have labels. What lies in a frame is there only while that frame is shown.
#pragma once

#include "runtime/base/clock.h"
#include "runtime/display/display.h"

#include <map>

namespace zenka {

class LibraryClip : public Display {
public:
    static constexpr EventName<> END{"clipEnd"};   // its last frame is over; it begins again unless it is stopped

    // For whoever makes the clip. Common parts are plain children, below those of the frames.
    Display* addFrame(const std::string& label = "");

    int count() const { return static_cast<int>(frames_.size()); }
    int frame() const { return frame_; }
    const std::string& label() const;   // of the frame that is shown, or of the last one before it
    bool has(const std::string& label) const { return find(label) >= 0; }
    void setFrame(int frame);
    bool setFrame(const std::string& label);   // false if there is none: it stays as it is
    void playOn(Clock* clock);                 // a frame a step, from here on
    void stop();

    // Calls whenever this frame comes; none takes the call away.
    void callAt(int frame, const Callback<>& call) { calls_[frame] = call; }
    void callAt(const std::string& label, const Callback<>& call) { calls_[find(label)] = call; }

    // A named part as it lies in the frame that is shown; none if there is none, or if it is of another kind.
    template <class T = Display> T* part(std::string_view name) const {
        Display* found = child(name);
        if (!found && frame_ < count()) found = frames_[static_cast<std::size_t>(frame_)].content->child(name);
        return dynamic_cast<T*>(found);
    }

private:
    struct Frame {
        std::string label;
        Ref<Display> content;
    };
    int find(const std::string& label) const;
    void step();

    std::vector<Frame> frames_;
    std::map<int, Callback<>> calls_;
    Ref<Clock> clock_;
    int frame_ = 0;
};

// What can be made by the name of its class: clips, and textures. Whoever has one registers it once:
//     const Library::Entry BUTTON_SKIN{"buttonSkin", [] { return Ref<Object>(makeButtonSkin()); }};
class Library {
public:
    using Maker = Ref<Object> (*)();

    struct Entry {
        Entry(const std::string& name, Maker maker) { makers()[name] = maker; }
    };
    static bool has(const std::string& name) { return makers().contains(name); }
    // A new one; none if the name is unknown or stands for something of another kind.
    template <class T> static Ref<T> make(const std::string& name) {
        const auto found = makers().find(name);
        return found == makers().end() ? nullptr : Ref<T>(dynamic_cast<T*>(found->second().get()));
    }

private:
    static std::map<std::string, Maker>& makers();
};

}   // namespace zenka
