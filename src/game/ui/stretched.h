// Pictures of the HUD that stretch around a middle. Their atlas does not say which part that is.
#pragma once

#include "game/ui/layout.h"

namespace zenka::layout {

inline Part stretched(const std::string& name, const Rect& middle, const Rect& place) {
    return {place, [=](const LayoutPictures& pictures) { return make<NineSlice>(pictures.texture(name), middle); },
            name};
}

}   // namespace zenka::layout
