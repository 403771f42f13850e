// One of the farm's fields. It tells those who listen to it what changes.
#pragma once

#include "game/farm/plantdataevent.h"

#include <limits>

namespace zenka {

class FieldInfo;

class FieldVo : public Object {
public:
    enum Style { LOCKED, EMPTY, GROWING, RIPE };

    explicit FieldVo(int index) : index(index) {}

    const int index;   // 1 to 15
    int plantId = 0;   // the server's id; commands about the field carry it
    int seedId = 0;    // of the item that was planted; 0: none
    int productId = 0;

    int style() const { return style_; }
    double timeMature() const { return timeMature_; }   // seconds to go; not a number until the server says so
    int fertilizeId() const { return fertilizeId_; }    // of the item that raises the yield; 0: none
    void setStyle(int style);
    void setTimeMature(double seconds);
    void setFertilizeId(int itemId);

    bool isUsedWater() const { return fertilizeId_ != 0; }
    int add() const;                      // more yield, in percent
    const FieldInfo* fieldInfo() const;   // none if the tables lack it

private:
    int style_ = LOCKED;
    int fertilizeId_ = 0;
    double timeMature_ = std::numeric_limits<double>::quiet_NaN();
};

}   // namespace zenka
