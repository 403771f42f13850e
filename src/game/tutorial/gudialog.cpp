#include "game/tutorial/gudialog.h"

#include "game/common/guiderevent.h"
#include "game/common/zenkaconfig.h"
#include "game/common/zenkastage.h"
#include "game/player/guidermodel.h"
#include "game/player/usermodel.h"
#include "game/resources/zenkatexturemanager.h"
#include "game/tables/guide.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/apps.h"
#include "game/ui/goesonmark.h"
#include "game/ui/spokenline.h"
#include "runtime/base/errors.h"
#include "runtime/display/motion.h"

namespace zenka {

namespace {

constexpr float BOX = 172, PORTRAIT = 320;   // from the foot of the screen up
constexpr float PORTRAIT_WIDTH = 340, PORTRAIT_HEIGHT = 370;
constexpr float BESIDE_PORTRAIT = 350, NAME_TOP = 14, TEXT_TOP = 50, TEXT_WIDTH = 446.55f;
constexpr float MARK = 830, MARK_TOP = 150;
constexpr double BETWEEN_LINES = 0.1;   // seconds
constexpr int ROW_WITHOUT_TOWN = 9;     // of the guide: its story hides the town

}   // namespace

GuDialog::GuDialog(const std::string& dialogId, const UserVo* player, bool isRunGuider)
    : isRunGuider(isRunGuider), dialogId_(dialogId), userVo_(player) {
    const auto width = screenWidth();
    name = "GuDialog";
    addChild(make<Quad>(width, screenHeight()))->setAlpha(0.75f);
    box_ = addChild(make<Display>());
    if (const Ref<Image> back = ZenkaTextureManager::getInstance()->getImageByName("base_ui_gpu", "StoryTextBG"))
        box_->addChild(back)->setWidth(width);
    portrait_ = addChild(make<MiniLoader>(PORTRAIT_WIDTH, PORTRAIT_HEIGHT));
    name_ = addChild(make<Label>("", TextStyle{.size = 24, .colour = 0xffd97a}));
    text_ = addChild(make<Label>("", TextStyle{.size = 22}));
    goesOn_ = addChild(make<GoesOnMark>());
    createDialog();
    showDialog();
}

const DialogInfo* GuDialog::line() const { return StaticInfoManager::getInstance()->dialogInfoDic[dialogId_][stepId]; }

void GuDialog::createDialog() {
    showDialog(false);
    portrait_->unload();
    const DialogInfo* const now = line();
    if (!now) return;

    const bool isPlayer = now->roleName == "我";
    const std::string own = userVo_->sexHero == 1 ? "hero_mid_nanzhujue.png" : "hero_mid_nvzhujue.png";
    portrait_->load(imageUrl(isPlayer ? own : now->uiName));
    name_->setText(isPlayer ? userVo_->userName : now->roleName);
    speak(text_, now->language, TEXT_WIDTH);

    const bool isLeft = stepId % 2 == 1;
    const auto right = screenWidth(), foot = screenHeight();
    const auto place = [&](Display* part, float fromEdge, float width, float top) {
        part->moveTo(isLeft ? fromEdge : right - fromEdge - width, foot - BOX + top);
    };
    for (Display* mirrored : {box_, static_cast<Display*>(portrait_)}) mirrored->setScaleX(isLeft ? 1 : -1);
    box_->moveTo(isLeft ? 0 : right, foot - BOX);
    portrait_->moveTo(isLeft ? 0 : right, foot - PORTRAIT);
    place(name_, BESIDE_PORTRAIT, name_->width(), NAME_TOP);
    place(text_, BESIDE_PORTRAIT, text_->textWidth(), TEXT_TOP);
    place(goesOn_, MARK, 0, MARK_TOP);
}

void GuDialog::showDialog(bool shown) {
    for (Display* part : std::initializer_list<Display*>{name_, text_, portrait_, goesOn_}) part->setVisible(shown);
}

// ---- its taps

GuDialogMediator::GuDialogMediator() : hidesTown_(GuiderModel::flag() == ROW_WITHOUT_TOWN) {
    listen(view, Touch::EVENT, &GuDialogMediator::onTouch);
    if (hidesTown_) apps->showTown(false);
}

void GuDialogMediator::onTouch(const Touch& touch) {
    if (touch.phase != Touch::Phase::ENDED || touch.lost) return;
    ++view->stepId;
    if (!view->line()) return end();
    view->createDialog();
    view->stage()->clock->after(BETWEEN_LINES, bind(&GuDialogMediator::showNextLine));
}

// The next row may tell the next story at once, so this one has to be gone by then.
void GuDialogMediator::end() {
    const Ref<GuDialog> told = view;
    const Ref<GuDialogMediator> self = this;
    AddGuDialogCommand::PlayingGuDialog = nullptr;
    told->removeFromParent();
    if (told->isRunGuider) {
        GuiderModel::nextFlag();
        guiderModel->checkGuiderPoint();
    }
    here->raise(GuiderEvent::DIALOG_COMPLETE);
    apps->LAYER_GUIDER->setVisible(true);
    apps->LAYER_GUIDER_TIP->setVisible(true);
}

void GuDialogMediator::onDispose() {
    if (hidesTown_) apps->showTown(true);
}

// ---- how it opens

void AddGuDialogCommand::run(const Value& row) {
    if (PlayingGuDialog.get()) return;

    const bool isRunGuider = !row.find("isRunGuider") || row["isRunGuider"].asFlag();
    const auto dialog = make<GuDialog>(row["dialogId"].asText(), userModel->userVo(), isRunGuider);
    if (!dialog->line()) {
        writeTrace("the guide tells story " + row["dialogId"].asText() + ", which has no lines");
        if (isRunGuider) {
            GuiderModel::nextFlag();
            guiderModel->checkGuiderPoint();
        }
        return;
    }
    PlayingGuDialog = dialog.get();
    apps->LAYER_STORY->addChild(dialog);
    if (row.find("LAYER_GUIDER_VISIBLE")) return;
    apps->LAYER_GUIDER->setVisible(false);
    apps->LAYER_GUIDER_TIP->setVisible(false);
}

}   // namespace zenka
