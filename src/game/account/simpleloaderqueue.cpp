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

struct GLoader::File {
    std::shared_ptr<const std::string> bytes;   // none if it cannot be read
    std::shared_ptr<const TextureFile> picture;
};

void GLoader::load(const std::string& url) {
    onDispose();
    reading_ = program()->workers->run(
        [path = localPath(url), asPicture = isPicture(url)] {
            File file;
            auto bytes = readFile(path);
            if (!bytes) return file;
            file.bytes = std::make_shared<const std::string>(std::move(*bytes));
            if (asPicture) file.picture = std::make_shared<const TextureFile>(file.bytes);
            return file;
        },
        bind(&GLoader::onRead));
}

void GLoader::onRead(const File& file) {
    reading_ = nullptr;
    if (!file.bytes) return raise(IO_ERROR);
    content_ = file.picture ? Content{file.picture->picture(), {}} : Content{nullptr, *file.bytes};
    raise(COMPLETE);
}

void GLoader::onDispose() {
    if (reading_) std::exchange(reading_, nullptr)->dispose();
}

void SimpleLoaderQueue::load(const std::vector<std::string>& list) {
    unload();
    waiting_.assign(list.begin(), list.end());
    all_ = list.size();
    fill();
}

void SimpleLoaderQueue::unload() {
    for (const auto& [path, loader] : loading_) loader->dispose();
    loading_.clear();
    waiting_.clear();
    content_.clear();
    all_ = 0;
}

void SimpleLoaderQueue::fill() {
    while (!waiting_.empty() && loading_.size() < maxThread_) {
        const std::string path = waiting_.front();
        waiting_.pop_front();
        const auto loader = loading_[path] = make<GLoader>();
        listenWith(loader, GLoader::COMPLETE, boundFor<>(bind(&SimpleLoaderQueue::onLoaded, path)), false, {});
        listenWith(loader, GLoader::IO_ERROR, boundFor<>(bind(&SimpleLoaderQueue::onFailed, path)), false, {});
        loader->load(path);
    }
}

void SimpleLoaderQueue::onLoaded(const std::string& path) {
    content_[path] = loading_[path]->content();
    loading_.erase(path);
    raise(PROGRESS, content_.size(), all_);
    if (content_.size() == all_) raise(COMPLETE);
    else fill();
}

void SimpleLoaderQueue::onFailed(const std::string& path) {
    unload();
    raise(IO_ERROR, path + "加载出错");
}

}   // namespace zenka::account
