/*
 * Loads the pictures of the account's screens in one go and then hands them out by file name.
 * initRES() lists the files and starts a queue, which ends in either onReady_ or onFailed_. Only
 * after success does content_ hold the pictures that getRES(), image() and frames() look up, so
 * screens are built after that.
 */
#include "game/account/res.h"

#include "runtime/device/program.h"

namespace zenka::account {

namespace {

// Frames count from 1, so "RedButtonBG" with 4 stands for RedButtonBG0001.png to
// RedButtonBG0004.png.
constexpr struct {
    const char* family;
    int frames;
} FAMILIES[] = {{"RedButtonBG", 4},         {"confirmButtonLabel", 4}, {"LoginButtonLabel", 4},
                {"RegisterButtonLabel", 4}, {"RetrunButtoLabel", 4},   {"CloseButton", 4},
                {"EnterButton", 4},         {"SelectServerButton", 4}, {"HeroIcon", 5}};

// A picture has to be listed here or above to be loaded; for others getRES() gives null. The
// numbered names here follow frameName(), so frames("NewHot") finds its two as well.
constexpr const char* SINGLE_FILES[] = {"AllServerImageLabel.png",
                                        "ConfirmPasswrodImageLabel.png",
                                        "OldLoginServerImageLabel.png",
                                        "ServerImageLabel.png",
                                        "UserNameImageLabel.png",
                                        "UserPasswrodImageLabel.png",
                                        "CheckButtonHook.png",
                                        "LoginBG.jpg",
                                        "SmallWindowBG.png",
                                        "GameLogo.png",
                                        "TextBAG.png",
                                        "SelectServerBG.png",
                                        "ServerItemBG.png",
                                        "LinkState0001.png",
                                        "LinkState0002.png",
                                        "NewHot0001.png",
                                        "NewHot0002.png",
                                        "SelectServerBGColor.png",
                                        "guang.png"};

// The three zeros are fixed, so the pattern of four digits holds for frames 1 to 9.
std::string frameName(const std::string& family, int frame) { return family + "000" + std::to_string(frame) + ".png"; }

}   // namespace

RES* RES::getInstance() { return program()->only<RES>(); }

// resPath has to be set before, as it becomes part of each file's name in the list.
void RES::initRES(const Callback<>& onReady, const Callback<const std::string&>& onFailed) {
    onReady_ = onReady, onFailed_ = onFailed;
    std::vector<std::string> list;
    for (const auto& [family, frames] : FAMILIES)
        for (int frame = 1; frame <= frames; ++frame) list.push_back(resPath + FOLDER + frameName(family, frame));
    for (const char* file : SINGLE_FILES) list.push_back(resPath + FOLDER + file);

    // A new start drops the queue still under way, so that its end cannot use up the new
    // callbacks.
    if (queue_) queue_->dispose();
    queue_ = make<SimpleLoaderQueue>();
    listen(queue_, SimpleLoaderQueue::COMPLETE, &RES::onComplete);
    listen(queue_, SimpleLoaderQueue::ERROR, &RES::onError);
    queue_->load(list);
}

void RES::onComplete() {
    content_ = std::exchange(queue_, nullptr)->content();
    // The callback is taken out of the field before it runs. If it calls initRES() again, the
    // callbacks stored then are not wiped afterwards.
    std::exchange(onReady_, {})();
}

void RES::onError(const std::string& which) {
    // The failed queue is let go first, so a retry from the callback starts afresh.
    queue_ = nullptr;
    std::exchange(onFailed_, {})(which);
}

void RES::clear() {
    if (queue_) std::exchange(queue_, nullptr)->dispose();
    content_.clear();
}

Texture* RES::getRES(const std::string& path) const {
    // The keys contain resPath as it was when loading began. Changing it later makes each lookup
    // miss until the pictures are loaded again.
    const auto found = content_.find(resPath + path);
    return found == content_.end() ? nullptr : found->second.picture.get();
}

Ref<Image> RES::image(const std::string& file) { return make<Image>(getInstance()->getRES(FOLDER + file)); }

std::vector<Ref<Texture>> RES::frames(const std::string& family) {
    std::vector<Ref<Texture>> frames;
    // The first frame not found ends the loop: HeroIcon gives five pictures, as the sixth lookup
    // is null. An unknown family gives an empty list.
    for (int frame = 1; Texture* picture = getInstance()->getRES(FOLDER + frameName(family, frame)); ++frame)
        frames.emplace_back(picture);
    return frames;
}

}   // namespace zenka::account
