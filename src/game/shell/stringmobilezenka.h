// The game's root object: the launcher makes it, hands over the channel runner and the resource folder, and adds it to
// the overlay. From then on the game runs: first the account login, then, below the overlay, the game itself.
#pragma once

#include "handover/iapppatch.h"

namespace zenka {

struct KeyPress;
class GpuZenkaView;
namespace account {
class LoginZenka;
}

class StringMobileZenka : public Display, public IAppPatch {
public:
    StringMobileZenka();

    void setPlatformRunner(IPlatformRun* runner) override;
    void setAssetFolderUrl(const std::string& url) override;

    GpuZenkaView* getGpuZenkaView() const { return gpuZenkaView_; }   // none during the account login

protected:
    ~StringMobileZenka() override;

private:
    void setUp();
    void onLoginComplete(const Value& reply);
    void startGame();
    void onKey(KeyPress& key);
    void onDeactivate();
    void onActivate();

    Ref<account::LoginZenka> loginZenka_;
    GpuZenkaView* gpuZenkaView_ = nullptr;
};

}   // namespace zenka
