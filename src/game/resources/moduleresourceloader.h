// Loads what a window needs before it can be built, the resources of its relate group, and covers the game with the
// loading overlay meanwhile:
//     ModuleResourceLoader::loadByModule("mail", bind(&MailMediator::build), "邮件", true, bind(&MailMediator::giveUp));
#pragma once

#include "game/resources/resourcevo.h"

namespace zenka {

struct ModuleResourceLoader {
    // The guide's story film is running, and nothing may cover it. The guide says so.
    static inline bool HL_PB_RUNING = false;

    // The callback comes at once if all is there already, and only as long as its object lives. If something cannot be
    // loaded, the overlay says what; the player taps it away, and then givenUp is called: the window that waited closes.
    static void loadByModule(std::string_view group, const Callback<>& callback = {},
                             const std::string& displayName = "", bool showLoading = true,
                             const Callback<>& givenUp = {});
    static void loadByResourceVOList(const ResourceVOList& records, const Callback<>& callback = {},
                                     const std::string& displayName = "", bool showLoading = true,
                                     const Callback<>& givenUp = {});
    static void loadWithText(const ResourceVOList& records, const std::string& text, const Callback<>& callback,
                             const Callback<>& givenUp);   // the overlay says this
    static void unloadByModule(std::string_view group);
};

}   // namespace zenka
