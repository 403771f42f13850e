// The mailbox on the screen: the letters on the left, the open one with what is enclosed on the right. Opened by the
// town's letter button and by links.
#pragma once

#include "game/mail/mailmodel.h"
#include "game/ui/itemicon.h"
#include "game/ui/modulemediator.h"
#include "runtime/display/touch.h"

namespace zenka {

class ZenkaScroller;

// Among the parts of the window.
struct MailHandlerEvent : MyEvent {
    static constexpr EventName<MailVo&> MAIL_SELECTED{"mail_selected"};
};

// Something enclosed. A tap on a thing shows what is known about it; money has nothing to show.
class RewardItemView : public Display {
public:
    static constexpr float WIDTH = 98;

    RewardItemView() : icon_(addChild(make<ItemIcon>())) {}
    void setData(int count, const std::string& picture, const BaseItemInfo* item = nullptr);
    float width() const override { return WIDTH; }

private:
    ItemIcon* icon_;
};

class MailItemView : public Display {
public:
    static constexpr float HEIGHT = 125;

    explicit MailItemView(MailVo* mail);
    void change(const MailVo& mail) { hasReadedImage->setVisible(mail.read); }
    void checkSelectedState(const std::string& id) { back_->setFrame(vo->id == id ? 1 : 0); }

    const Ref<MailVo> vo;

private:
    static const Layout LAYOUT;
    void showEnclosed();

    FrameClip* back_ = nullptr;
    Display *hasReadedImage = nullptr, *systemImage = nullptr;
    MiniLoader* picture_ = nullptr;
    Label *count_ = nullptr, *txtName = nullptr, *date_ = nullptr;
};

class MailUI : public Display {
public:
    MailUI();

    void maskMailList(const MailModel::Mails& mails);
    void setSeletedState(const std::string& id);
    void showMailByVod(MailVo* mail);   // none: an empty desk
    MailVo* currentVo() const { return current_; }

    GpuReelButton *deleteBtn = nullptr, *getBtn = nullptr;

private:
    static const Layout LAYOUT;
    void showEnclosed(const MailVo& mail);

    Ref<MailVo> current_;
    std::vector<Ref<MailItemView>> rows_;
    ZenkaScroller *list_ = nullptr, *enclosed_ = nullptr;
    Display* nothing_ = nullptr;   // where the list would be
    Label *mailName = nullptr, *mailTitle = nullptr, *content = nullptr;
    Display* taken_ = nullptr;
};

class MailView : public UltimateEditionBaseView {
private:
    void $createChildren() override;
};

// Between the window and the mailbox

class MailItemMediator : public Mediator<MailItemView> {
public:
    MailItemMediator();

private:
    void onTouch(const Touch& touch);
    void onStatus(const MailVo& mail);

    Tap tap_{view, taps::UPRIGHT_5};   // upright is a drag of the list
};

class MailUIMediator : public Mediator<MailUI> {
public:
    MailUIMediator();

private:
    void showMails();
    void onSelected(MailVo& mail);
    void onGet();
    void onGot(MailVo& mail) { view->showMailByVod(&mail); }
    void onGetFailed(const std::string& code);
    void onDelete();
    void deleteMail(MailVo* mail) { mailModel->deleteMail(mail->id); }
    void onDeleted();

    Inject<MailModel> mailModel;
};

class MailMediator : public UltimateEditionBaseMediator<MailView> {
public:
    MailMediator() { load({.group = "mail", .name = "邮件", .atlas = "new_mail_gpu"}); }
};

// Runs once when the main module starts.
class MailStartCommand : public Command {
public:
    void run();
};

}   // namespace zenka
