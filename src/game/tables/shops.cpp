#include "game/tables/shops.h"

#include "game/tables/lists.h"

namespace zenka {

void VipVo::item_id(const std::string& list) { itemArr = splitList(list); }
void VipVo::item_num(const std::string& list) { itemnumArr = splitList(list); }

}   // namespace zenka
