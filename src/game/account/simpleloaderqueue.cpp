#include "game/account/simpleloaderqueue.h"

#include "game/resources/resourcefacade.h"
#include "runtime/device/program.h"
#include "runtime/files/file.h"
#include "runtime/files/workers.h"
#include "runtime/render/texture_file.h"

#include <algorithm>

namespace zenka::account {

namespace {

bool isPicture(const std::string& path) {
    std::string ending = path.substr(path.rfind('.') + 1);
    std::ranges::transform(ending, ending.begin(), [](char letter) {
        return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter + 32) : letter;
    });
    return ending == "png" || ending == "jpg";
}

}   // namespace

struct SimpleLoaderQueue::File {
    std::shared_ptr<const std::string> bytes;   // none if it cannot be read
    std::shared_ptr<const TextureFile> picture;
};

Ref<Object> SimpleLoaderQueue::start(const std::string& path) {
    return program()->workers->run(
        [place = localPath(path), asPicture = isPicture(path)] {
            File file;
            auto bytes = readFile(place);
            if (!bytes) return file;
            file.bytes = std::make_shared<const std::string>(std::move(*bytes));
            if (asPicture) file.picture = std::make_shared<const TextureFile>(file.bytes);
            return file;
        },
        bind(&SimpleLoaderQueue::onRead, path));
}

void SimpleLoaderQueue::onRead(const std::string& path, const File& file) {
    if (!file.bytes) failed(path);
    else if (file.picture) loaded(path, {file.picture->picture(), {}});
    else loaded(path, {nullptr, *file.bytes});
}

}   // namespace zenka::account
