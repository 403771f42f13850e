#include "runtime/device/hostpage.h"

#include <SDL_misc.h>

namespace zenka {

namespace {
Ref<HostPage> page;
std::function<void(const std::string&)> browser;
}   // namespace

HostPage* hostPage() { return page; }
void setHostPage(HostPage* host) { page = host; }

void openAddress(const std::string& address) {
    if (browser) browser(address);
    else SDL_OpenURL(address.c_str());   // starts no shell
}
void setBrowser(std::function<void(const std::string&)> open) { browser = std::move(open); }

}   // namespace zenka
