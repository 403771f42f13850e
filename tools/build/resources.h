// The resource folder, as the game reads it.
#pragma once
#include "tools/build/tree.h"

namespace assets {

class Resources {
public:
    Resources(const Keep& keep, const fs::path& programs);   // runs `art` and `soundkit` from there

    Tree game;       // the resource folder
    Tree loose;      // what local mode reads besides: plain pictures and tables
    Tree launcher;   // what is installed: the launcher's own pictures, and those of the device's dialogs

private:
    void addPictures();
    void addFinished();
    void addAtlases(const std::string& from, const std::string& to, Tree& tree, Tree* loose = nullptr);

    const Keep& keep_;
    std::map<std::string, fs::path> art_;   // what the art kit has drawn, by its name there
};

fs::path makeSounds(const Keep& keep, const fs::path& programs);   // a folder with all MP3 files

}   // namespace assets
