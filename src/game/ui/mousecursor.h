// A picture in place of the system's pointer. Several owners may ask for one, each in a slot; the highest slot is shown.
#pragma once

#include "runtime/display/display.h"

#include <map>

namespace zenka {

class MouseCursor : public Object {
public:
    static constexpr int Map1Cursor = 2, Map2Cursor = 2, Map3Cursor = 2;   // all maps share one slot

    static void init(Display* layer);   // until then nothing is shown
    static void showMouseCursor(int slot, const Ref<Display>& image, float offsetX = 0, float offsetY = 0);
    static void hideMouseCursor(int slot);
    static void updateCursorXY();
    static void show();   // the system's own, and no other
    static void hide();   // none at all

private:
    struct Slot {
        Ref<Display> image;
        float offsetX = 0, offsetY = 0;
    };

    static MouseCursor& only();
    void choose();

    Ref<Display> layer_;
    std::map<int, Slot> slots_;
    Slot current_;
};

}   // namespace zenka
