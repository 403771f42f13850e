// The bases of the mediators of full-screen windows. A window's mediator says what the window needs; once that is there,
// the window is built, and the mediator goes on in onResourceLoaded().
//
//   class MailMediator : public UltimateEditionBaseMediator<MailView> {
//   public:
//       MailMediator() { load({.group = "mail", .name = "邮件", .atlas = "new_mail_gpu"}); }
//   private:
//       void onResourceLoaded() override { listen(everywhere, MailEvent::MAILS, &MailMediator::show); }
//   };
#pragma once

#include "game/resources/moduleresourceloader.h"
#include "game/resources/zenkatexturemanager.h"
#include "game/ui/pointoutfloatflash.h"
#include "game/ui/ultimateeditionbaseview.h"
#include "runtime/module/module.h"

namespace zenka {

class UserModel;

// What a window needs from the asset list.
struct ModuleGroup {
    const char* group;
    const char* name;         // for the player, while it loads
    const char* atlas = "";   // goes with the window
};

template <class View> class BaseModuleMediator : public Mediator<View> {
protected:
    // What is there already is there at once: the window is built before this returns.
    void load(const ModuleGroup& module) {
        atlas_ = module.atlas;
        ModuleResourceLoader::loadByModule(module.group, this->bind(&BaseModuleMediator::onLoaded), module.name, true,
                                           this->bind(&BaseModuleMediator::onGivenUp));
    }
    virtual void onResourceLoaded() {}   // the window is built

    void onDispose() override {
        if (!atlas_.empty()) ZenkaTextureManager::getInstance()->clearDisposeTextureCache(atlas_);
    }

    Inject<UserModel> userModel;

private:
    virtual void onLoaded() {
        this->view->onLoadComplete();
        onResourceLoaded();
    }
    void onGivenUp() { this->view->showOut(); }

    std::string atlas_;
};

// Of windows with a return button, which closes them.
template <class View> class UltimateEditionBaseMediator : public BaseModuleMediator<View> {
private:
    void onLoaded() override {
        this->view->onLoadComplete();
        this->listen(this->view->closeButton, GpuReelButton::MOUSE_CLICK, &UltimateEditionBaseMediator::onReturn);
        this->onResourceLoaded();
    }
    void onReturn() { this->view->showOut(); }
};

}   // namespace zenka
