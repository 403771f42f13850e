// Does many things on all cores and shows how far it is.
#pragma once
#include <cstddef>
#include <functional>
#include <string>

namespace assets {

// Fails with the first reason after the others have ended.
void onAllCores(const std::string& title, size_t count, const std::function<void(size_t)>& work);

}   // namespace assets
