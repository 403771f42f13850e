// The loading overlay: a picture, a moving flame and what is being loaded, above everything in the game. It takes every
// touch, so that nothing beneath it can be tapped. It can be tapped away itself even while the game takes no touches, so it
// lies on the overlay stage, below that one's dialogs.
#pragma once

#include "game/common/zenkastage.h"
#include "runtime/text/label.h"

namespace zenka {

struct Touch;

class ILoadingModule {
public:
    // Comes, or comes back to the top. The percent may be a share of 1 or of 100; below 0 there is none.
    virtual void showLoading(const std::string& text = "", double percent = -1, bool modal = true) = 0;
    virtual void hideLoading() = 0;

protected:
    ~ILoadingModule() = default;
};

class LoadingModule : public Object, public ILoadingModule {
public:
    LoadingModule();
    static LoadingModule* getInstance();

    void showLoading(const std::string& text = "", double percent = -1, bool modal = true) override;
    void hideLoading() override;
    void onTap(const Callback<>& call) { tapped_ = call; }   // until it is shown or hidden again
    bool isShown() const;

private:
    class AlertPanel;
    ~LoadingModule() override;
    void onTouch(const Touch& touch);

    Ref<AlertPanel> panel_;
    Callback<> tapped_;
    double pictureSince_ = 0;
};

}   // namespace zenka
