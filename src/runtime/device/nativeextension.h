// What only the device itself can do for the launcher: downloads, archives, copies out of the install folder, dialogs,
// the package installer. A function is called by its name; what takes longer comes back as status reports, never
// inside the call. DesktopExtension is the real one on this kind of device; tests bring a scripted one.
#pragma once

#include "runtime/base/object.h"
#include "runtime/base/value.h"
#include "runtime/net/http.h"

namespace zenka {

class NativeExtension : public Object {
public:
    static constexpr EventName<std::string, std::string> STATUS{"status"};   // code, and what goes with it
    static constexpr const char* NO_ROOM = HttpReply::NO_ROOM;               // may go with an error

    virtual Value call(const std::string& function, const Value::List& arguments) = 0;
};

}   // namespace zenka
