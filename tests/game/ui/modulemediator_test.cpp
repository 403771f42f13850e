#include "game/common/timemanager.h"
#include "game/player/usermodel.h"
#include "game/ui/modulemediator.h"
#include "game/ui/popupmanager.h"
#include "tests/game/ui/uiscene.h"

namespace zenka {

namespace {

class Letters : public UltimateEditionBaseView {};

class LettersMediator : public UltimateEditionBaseMediator<Letters> {
public:
    static inline int built = 0;
    LettersMediator() { load({.group = "mail", .name = "邮件", .atlas = "new_mail_gpu"}); }

private:
    void onResourceLoaded() override { ++built; }
};

class NoRemote : public Model, public IRemote {
public:
    void load(std::string_view, Value, Callback<const Value&>, const CallOptions&) override {}
};

}   // namespace

TEST_F(UiScene, AFullScreenWindowNeedsNoMoreThanItsGroup) {
    cache("new_mail_gpu", {{"letter", 10, 10}});
    const Ref<Context> context = make<Context>(game.get());
    context->map<TimeManager>();
    context->map<IRemote, NoRemote>();
    context->map<UserModel>();
    context->mediate<LettersMediator>();
    PopupManager::getInstance()->setCanvas(root);

    const Weak<Letters> window = PopupManager::getInstance()->showTopPanel<Letters>({.urgent = true});
    EXPECT_EQ(LettersMediator::built, 1);
    wait(1.2);
    tap(window.get()->closeButton), tap(window.get()->closeButton);
    wait(0.3);
    EXPECT_FALSE(window.get());
    EXPECT_FALSE(ZenkaTextureManager::getInstance()->isExistMcCachedTexture("new_mail_gpu")) << "its art went with it";
    context->dispose();
}

}   // namespace zenka
