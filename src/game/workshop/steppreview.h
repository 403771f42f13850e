// What a piece of equipment is, and what it is after one more step, side by side; below that what the step costs.
#pragma once

#include "game/player/attributehelp.h"
#include "game/ui/itemicon.h"
#include "game/ui/layout.h"
#include "game/workshop/factorymodel.h"

namespace zenka {

class StepPreview : public Display {
public:
    static constexpr EventName<> LEAVES{"leaves"};   // goes up: the player is taken to where a material can be had
    static constexpr int ROWS = 4, PLACES = 4;
    static constexpr const char* TOP = "顶级";

    struct Cell {
        std::string name, value;
    };
    struct Row {
        Cell now, next;
    };
    struct Need {
        const BaseItemInfo* item;
        std::string count;   // markup
    };

    StepPreview();
    void show(const std::vector<Row>& rows, const std::string& cost,
              const std::vector<Need>& needs = {});   // no cost: no line for it

    // The next strengthen level, or the next rank; false if there is none.
    bool showLevel(const EquipmentStaticInfo& row);
    bool showRank(const EquipmentStaticInfo& row, bool withLevel);

    static Cell attribute(const std::vector<AttributeRow>& attributes,
                          std::size_t place = 0);   // empty if it has fewer
    static Cell level(int level) { return {"强化等级", "+" + std::to_string(level)}; }

private:
    static const Layout LAYOUT;
    void onGoGet(const BaseItemInfo* item, bool& closes);

    struct Line {
        Display* line;
        Label *name, *now, *nextName, *next;
    };
    std::array<Line, ROWS> lines_{};
    std::array<ItemIcon*, PLACES> icons_{};
    Display* cost_ = nullptr;
    Label* amount_ = nullptr;
};

}   // namespace zenka
