// All static tables, for who asks for many rows: tables().heroInfoDic[id]
#pragma once

#include "game/tables/staticinfomanager.h"

namespace zenka {

inline const StaticInfoManager& tables() { return *StaticInfoManager::getInstance(); }

}   // namespace zenka
