// All static tables, for who asks for many rows: tables().heroInfoDic[id]
#pragma once

#include "game/tables/staticinfomanager.h"

namespace zenka {

inline const StaticInfoManager& tables() { return *StaticInfoManager::getInstance(); }

// Nobody writes into a row: a feature that notes on one what the player has done takes a copy.
template <class R> Ref<R> copyOf(const R& row) {
    auto copy = make<R>();
    copy->copy(row);
    return copy;
}
template <class R> std::vector<Ref<R>> copyOf(const std::vector<Ref<const R>>& rows) {
    std::vector<Ref<R>> copies;
    for (const auto& row : rows) copies.push_back(copyOf(*row));
    return copies;
}

}   // namespace zenka
