#include "game/shell/stringmobilezenka.h"

#include "runtime/display/image.h"
#include "runtime/text/label.h"

namespace zenka {

void StringMobileZenka::setAssetFolderUrl(const std::string&) {
    name = "title";
    addChild(make<Quad>(960, 640, 0x1d3a4a));
    Label* title = addChild(make<Label>("星垣奇谭", TextStyle{.size = 72, .colour = 0xffd77a, .outline = 3}));
    title->moveTo((960 - title->width()) / 2, 240);
}

} // namespace zenka
