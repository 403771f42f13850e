// How attributes are called and described, and what a hero's experience amounts to.
#pragma once

#include "runtime/base/record.h"

namespace zenka {

class EquipmentVo;
class ExpInfo;

struct AttributeRow {
    std::string name;   // "攻击"
    double value;
    std::string attributeName;   // "attack"
};

struct AttributeHelp {
    // All that are not 0, the main one first. None for no source.
    static std::vector<AttributeRow> getAttributeArr(const Record* row);
    static std::vector<AttributeRow> getAttributeArr(EquipmentVo* piece, bool ignoreGems = false);

    static std::string getAttributeDesc(std::string_view attributeName);
};

// As markup: "攻击+8 破甲+2 ", the values in green. 0: all on one line.
std::string attributeText(const std::vector<AttributeRow>& attributes, int inLine = 0);

struct HeroExpHelp {
    static const ExpInfo& getExpInfo(double level);       // a level beyond the table is like its last one
    static unsigned getNextExpByLevel(unsigned level);    // from this level to the next
    static unsigned getTotalExpByLevel(unsigned level);   // up to this level
    static unsigned getLevelByTotalExp(unsigned exp);
};

}   // namespace zenka
