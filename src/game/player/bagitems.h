// What lies in the player's bag. A stack has a count; of equipment each piece is a record of its own.
#pragma once

#include "game/common/backpackevents.h"
#include "game/common/itemtype.h"
#include "game/tables/items.h"

#include <map>

namespace zenka {

class BaseItemVo : public Object {
public:
    int type = 0;             // an ItemType, or any other number for a stack without rules of its own
    std::string itemSoleId;   // its row in the server's bag, "userPackageId"

    const std::string& itemStaticId() const { return itemStaticId_; }   // its row in the static tables
    void setItemStaticId(const std::string& id);                        // raises ITEMIDCHANGE on the record

private:
    std::string itemStaticId_;
};

class BagItemVo : public BaseItemVo {
public:
    int itemCount() const { return itemCount_; }
    void setItemCount(int count);               // raises ITEMCOUNTCHANGE on the record
    const BaseItemInfo* baseItemInfo() const;   // none if the tables lack it

private:
    int itemCount_ = 0;
};

class EquipmentVo : public BaseItemVo {
public:
    enum Attribute {
        STRENGTH,
        AGILE,
        WISDOM,
        BRAVE,
        PHYSIQUE,
        ATTACK,
        HIT,
        CRIT,
        SLAY,
        ARMOR,
        ATTACK_SPEED,
        ATTACK_RANGE,
        DEFENSE,
        M_DEFENSE,
        DODGE,
        TOUGHNESS,
        PARRY,
        LIFE,
        MOVE_SPEED
    };

    EquipmentVo() { type = ItemType::EQUIPMENT; }

    int equipmentStatus = 0;                           // 1: worn
    int userHeroId = 0;                                // by whom; 0: nobody
    int starlevel = 0;                                 // gild level
    std::map<std::string, std::string> equipHoleObj;   // gems by hole, from "1"; empty holes are not there
    bool ignoreGemAddition = false;

    const EquipmentStaticInfo* itemInfo() const;   // none if the tables lack it
    std::string equipType() const;   // "1" weapon, "2" hat, "3" clothes, "4" shoes, "5" necklace, "6" wings

    static Attribute attributeOf(std::string_view name);   // by its column, "attack_speed"; an error if there is none

    // Without gems. At another gild level than its own, if one is given.
    int getAttributeBase(Attribute attribute, int gildLevel = -1) const;
    int attribute(Attribute attribute) const;   // with them
};

// An item that is only shown, such as goods of a shop or what a letter brings.
class ItemVo : public Record {
public:
    std::string itemId;
    std::string itemType = "0";
    std::string itemName, itemDesc, itemPic;
    unsigned itemCount = 0;
    FIELDS(ItemVo, Record, itemId, itemType, itemName, itemDesc, itemPic, itemCount)
};

}   // namespace zenka
