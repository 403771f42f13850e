// Loads a list of files of this device beside the game's thread: pictures, and texts.
#pragma once

#include "handover/loaderqueue.h"
#include "runtime/display/texture.h"

namespace zenka::account {

// A picture if the file's name ends like one, otherwise a text.
struct SkinFile {
    Ref<Texture> picture;
    std::string text;
};

class SimpleLoaderQueue : public LoaderQueue<SkinFile> {
public:
    explicit SimpleLoaderQueue(unsigned maxThread = 3) : LoaderQueue(maxThread) {}

private:
    struct File;

    Ref<Object> start(const std::string& path) override;
    void onRead(const std::string& path, const File& file);
};

}   // namespace zenka::account
