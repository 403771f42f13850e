// Loads a list of files of this device, a few at a time: pictures, and texts.
#pragma once

#include "runtime/display/texture.h"
#include "runtime/files/answers.h"

#include <deque>
#include <map>

namespace zenka::account {

// One file: a picture if its name ends like one, otherwise a text.
class GLoader : public Object {
public:
    struct Content {
        Ref<Texture> picture;
        std::string text;
    };
    static constexpr EventName<> COMPLETE{"complete"};
    static constexpr EventName<> IO_ERROR{"ioError"};

    void load(const std::string& url);
    const Content& content() const { return content_; }

private:
    struct File;
    void onRead(const File& file);
    void onDispose() override;

    Ref<Question> reading_;
    Content content_;
};

class SimpleLoaderQueue : public Object {
public:
    static constexpr EventName<> COMPLETE{"complete"};
    static constexpr EventName<std::size_t, std::size_t> PROGRESS{"progress"};   // files that are there, and all
    static constexpr EventName<std::string> IO_ERROR{"ioError"};                 // the rest of the list is dropped then

    explicit SimpleLoaderQueue(unsigned maxThread = 3) : maxThread_(maxThread) {}

    void load(const std::vector<std::string>& list);
    void unload();
    const std::map<std::string, GLoader::Content>& content() const { return content_; }   // by the texts of the list

private:
    void fill();
    void onLoaded(const std::string& path);
    void onFailed(const std::string& path);
    void onDispose() override { unload(); }

    const unsigned maxThread_;
    std::deque<std::string> waiting_;
    std::map<std::string, Ref<GLoader>> loading_;
    std::map<std::string, GLoader::Content> content_;
    std::size_t all_ = 0;
};

}   // namespace zenka::account
