#include "game/ui/gainfigure.h"

#include "game/ui/layout.h"

namespace zenka {

Ref<Display> gainFigure(int gain) {
    constexpr float DIGIT = 10;
    const LayoutPictures pictures("base_ui_gpu");
    const auto figure = make<Display>();
    figure->setTouchable(false);
    figure->addChild(make<Image>(pictures.texture("numAdd")));
    for (const char digit : std::to_string(gain))
        figure->addChild(make<Image>(pictures.texture(std::string("num") + digit)))
            ->setX(DIGIT * static_cast<float>(figure->children().size() - 1));
    return figure;
}

}   // namespace zenka
