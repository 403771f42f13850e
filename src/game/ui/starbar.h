// Rows of stars.
#pragma once

#include "runtime/display/image.h"

namespace zenka {

// Only as many stars as are earned are seen.
class StarBar : public Display {
public:
    explicit StarBar(int max = 4, float gap = 0) : gap_(gap) { setMax(max); }

    void setMax(int max);
    void setGap(float gap);
    float gap() const { return gap_; }
    void setProgress(double stars);   // whole ones count

private:
    void arrange();

    float gap_;
    int progress_ = 0;
};

// All stars are seen, lit or unlit.
class EquipStarListComponent : public Display {
public:
    explicit EquipStarListComponent(int allStar = 9, int stars = 0, float gap = 0);
    void setStarNum(int stars);
};

}   // namespace zenka
