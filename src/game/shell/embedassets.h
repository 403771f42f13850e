// What is shown before anything has been loaded: read at once, and not through the pools.
#pragma once

namespace zenka {

struct EmbedAssets {
    static constexpr const char* LOADING = "lib_loading_gpu";   // the atlas of the start-up's loading screen
    static constexpr const char* DIALOGS = "exit_dialog";   // a board and buttons, for as long as there is nothing else

    static void open();   // puts both among the other atlases; raises an error if the resource folder lacks one
};

}   // namespace zenka
