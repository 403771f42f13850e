// The web page that hosts the game in a browser: each side may call functions of the other by their names. On a phone or
// a desktop there is no such page.
#pragma once

#include "runtime/base/object.h"
#include "runtime/base/value.h"

#include <functional>

namespace zenka {

class HostPage : public Object {
public:
    virtual Value call(const std::string& function, const Value::List& arguments = {}) = 0;
    virtual void offer(const std::string& function, Callback<const Value&> call) = 0;   // gets the list of arguments
};

HostPage* hostPage();   // none, mostly
void setHostPage(HostPage* page);

// Shows a web page in the player's browser.
void openAddress(const std::string& address);
void setBrowser(std::function<void(const std::string& address)> open);   // for tests; the device's own if there is none

}   // namespace zenka
