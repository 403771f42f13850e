// The pictures of the account's screens. They are there before any of these screens is, and go with the last one.
#pragma once

#include "game/account/simpleloaderqueue.h"
#include "runtime/display/image.h"

namespace zenka::account {

class RES : public Object {
public:
    static constexpr const char* FOLDER = "image/loginRes/";
    static RES* getInstance();

    std::string resPath;   // the resource folder; ends in "/"

    void initRES(const Callback<>& onReady, const Callback<const std::string&>& onFailed = {});
    void clear();
    Texture* getRES(const std::string& path) const;   // none for a file that is not one of these

    // By their names in the folder. A family of frames is counted from 1: "EnterButton0001.png".
    static Ref<Image> image(const std::string& file);
    static std::vector<Ref<Texture>> frames(const std::string& family);

private:
    void onComplete();
    void onError(const std::string& which);

    Ref<SimpleLoaderQueue> queue_;
    std::map<std::string, SkinFile> content_;
    Callback<> onReady_;
    Callback<const std::string&> onFailed_;
};

}   // namespace zenka::account
