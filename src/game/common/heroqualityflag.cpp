#include "game/common/heroqualityflag.h"

namespace zenka {

const std::array<Colour, 9> HeroQualityFlag::COLCORARR{0xFFFFFF, 0xFFFFFF, 0x93FF6D, 0x00D8FF, 0xCC00FF,
                                                       0xFFFD46, 0xFF1B2A, 0xFF3300, 0xFF3300};
const std::array<const char*, 9> HeroQualityFlag::HTML_COLCORARR{"",        "#FFFFFF", "#93FF6D", "#00D8FF", "#CC00FF",
                                                                 "#FFFD46", "#FF1B2A", "#FF3300", "#FF3300"};
const std::array<const char*, 9> HeroQualityFlag::qualityName{"",     "普通", "优秀", "精良", "史诗",
                                                              "传说", "暗金", "",     ""};
const std::array<const char*, 9> HeroQualityFlag::colorName{"", "白色", "绿色", "蓝色", "紫色", "金色", "红色", "", ""};

Colour HeroQualityFlag::getColorByType(int grade) {
    return grade >= 0 && grade < std::ssize(COLCORARR) ? COLCORARR[grade] : 0;
}

void HeroQualityFlag::changeSpColor(Display* object, Colour colour) {
    object->setGrey(true);   // with grey, the tint colours fully
    object->setTint(colour);
}

}   // namespace zenka
