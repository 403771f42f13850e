#include "game/guild/myconferenceui.h"

#include "game/guild/partnerview.h"
#include "game/guild/shenxiangview.h"
#include "game/resources/htmltext.h"
#include "game/resources/languagemanager.h"
#include "game/ui/apps.h"
#include "game/ui/pointoutfloatflash.h"

namespace zenka {

using namespace layout;

namespace {

constexpr float TAB_WIDTH = 156, PAGE_WIDTH = 930, PAGE_HEIGHT = 460;
const TextStyle BIG_CAPTION{.size = 22, .colour = 0xffd890}, BIG_PLAIN{.size = 22};

// A line of the log, as high as its words
class LogItemView : public Display {
public:
    explicit LogItemView(const GuildLogVO& log) {
        Label* const words = addChild(make<Label>("", TextStyle{.size = 20, .lineSpacing = 3}));
        words->setLineWidth(700);
        words->setMarkup(log.msg);
        words->moveTo(24, 10);
        Label* const time = addChild(make<Label>(log.timeStr, TextStyle{.size = 18, .colour = 0xb8d0cc}));
        time->moveTo(780, 11);
        height_ = words->y() + words->height() + 10;
    }
    float height() const override { return height_; }

private:
    float height_ = 0;
};

// Somebody who wants to join
class DealItemView : public Display {
public:
    static constexpr float HEIGHT = 64;

    explicit DealItemView(GuildApplicationVO* who) : who_(who) {
        LAYOUT.build(this);
        name_->setText(who->userName);
        level_->setText(std::to_string(who->userLevel));
        arena_->setText(std::to_string(who->jjcOrder));
        time_->setText(who->applyTime);
    }

private:
    static const Layout LAYOUT;
    void onButton(bool isReject) {
        for (Display* above = parent(); above; above = above->parent())
            if (dynamic_cast<DealView*>(above))
                return above->raise(ConferenceModulerEvent::CHOOSE_DEAL, *who_, isReject);
    }

    const Ref<GuildApplicationVO> who_;
    Label *name_ = nullptr, *level_ = nullptr, *arena_ = nullptr, *time_ = nullptr;
};

constexpr bool REJECT = true, AGREE = false;

// clang-format off
const Layout DealItemView::LAYOUT{GUILD_ATLAS, {
    column(130, 20, 200).as(&DealItemView::name_),
    column(300, 20, 100).as(&DealItemView::level_),
    column(440, 20, 120).as(&DealItemView::arena_),
    column(590, 20, 160, 20).as(&DealItemView::time_),
    button("resRejectBtn", {684, 7}).click(&DealItemView::onButton, REJECT),
    button("resAgreeBtn", {800, 7}).click(&DealItemView::onButton, AGREE),
    image("line", {20, 60, 880}).untouchable(),
}};
// clang-format on

}   // namespace

// ---- The strip of tabs

// clang-format off
const Layout MyConferenceUI::LAYOUT{GUILD_ATLAS, {
    image("line", {20, 80, 920}).untouchable(),
    group({15, 92}, {}).as(&MyConferenceUI::contentContainer),
}};
// clang-format on

MyConferenceUI::MyConferenceUI() {
    LAYOUT.build(this);
    contentContainer->setClip({0, 0, PAGE_WIDTH, PAGE_HEIGHT});
    constexpr const char* BUTTONS[] = {"resPartnerBtn", "resActiveBtn", "resLogBtn", "resDealBtn", "resInfoBtn"};
    for (std::size_t i = 0; i < tabs.size(); ++i) {
        tabs[i] = addChild(make<SelectButton>(GUILD_ATLAS, BUTTONS[i]));
        tabs[i]->name = BUTTONS[i];
        tabs[i]->moveTo(24 + TAB_WIDTH * static_cast<float>(i), 20);
    }
}

void MyConferenceUI::setDealViewVisible(bool visible) {
    tabs[DEALS]->setVisible(visible);
    tabs[INFO]->setX(24 + TAB_WIDTH * static_cast<float>(visible ? INFO : DEALS));
}

MyConferenceUIMediator::MyConferenceUIMediator() {
    for (int tab = 0; tab < MyConferenceUI::TABS; ++tab) {
        SelectButton* const button = view->tabs[static_cast<std::size_t>(tab)];
        button->setSeleted(false);
        listen(button, SelectButton::MOUSE_CLICK, &MyConferenceUIMediator::onTab);
    }
    listen(everywhere, GuildEvent::My_Position_Change, &MyConferenceUIMediator::showDeals);
    showDeals();
    choose(MyConferenceUI::PARTNERS);
}

// Only who leads the guild decides who comes in.
void MyConferenceUIMediator::showDeals() {
    if (!guildModel->myGuildData) return;
    const bool leads = guildModel->myGuildData->myPosition <= GuildType::Position_Vice_President;
    view->setDealViewVisible(leads);
    if (!leads && chosen_ == MyConferenceUI::DEALS) choose(MyConferenceUI::PARTNERS);
}

void MyConferenceUIMediator::onTab(const Event& event) {
    const auto tab = std::ranges::find(view->tabs, &event.source, [](auto* each) -> Object* { return each; });
    choose(static_cast<int>(tab - view->tabs.begin()));
}

// A page that comes back gets a new mediator, which asks the server anew.
void MyConferenceUIMediator::choose(int tab) {
    if (tab == chosen_ || !guildModel->myGuildData) return;
    for (std::size_t i = 0; i < view->tabs.size(); ++i) view->tabs[i]->setSeleted(static_cast<int>(i) == tab);
    if (chosen_ >= 0) view->contentContainer->removeChild(pages_[static_cast<std::size_t>(chosen_)]);
    chosen_ = tab;
    Ref<Display>& page = pages_[static_cast<std::size_t>(tab)];
    if (!page) {
        switch (tab) {
        case MyConferenceUI::PARTNERS: page = make<PartnerView>(); break;
        case MyConferenceUI::ACTIVITIES: page = make<ActiveView>(); break;
        case MyConferenceUI::LOG: page = make<LogView>(); break;
        case MyConferenceUI::DEALS: page = make<DealView>(); break;
        default: page = make<InfoView>();
        }
    }
    view->contentContainer->addChild(page);
}

// ---- The log

// clang-format off
const Layout LogView::LAYOUT{GUILD_ATLAS, {
    control<ZenkaScroller>({0, 0}, PAGE_WIDTH, PAGE_HEIGHT).as(&LogView::list_),
}};
// clang-format on

LogView::LogView() { LAYOUT.build(this); }

void LogView::setData(const std::vector<Ref<GuildLogVO>>& logs) {
    const auto panel = make<BaseScrollPanel>();
    float y = 0;
    for (const auto& log : logs) {
        Display* const line = panel->addChild(make<LogItemView>(*log));
        line->setY(y);
        y += line->height();
    }
    list_->setSrc(panel);
}

LogMediator::LogMediator() {
    listen(everywhere, GuildEvent::Guild_Log_Msg_Data_Back, &LogMediator::onLog);
    view->clear();
    if (guildId()) guildModel->request_guild_log_msg(guildId());
}

void LogMediator::onLog() {
    auto lines = guildModel->guildLogMsgs;
    if (lines.empty()) {
        lines.push_back(make<GuildLogVO>());
        lines.back()->msg = _lang("guild_log_empty");
    }
    view->setData(lines);
}

// ---- Who wants to join

// clang-format off
const Layout DealView::LAYOUT{GUILD_ATLAS, {
    image("resDealTitle", {0, 0}),
    control<ZenkaScroller>({0, 50}, PAGE_WIDTH, PAGE_HEIGHT - 56).as(&DealView::list_),
    text("还没有人来申请。", {0, 180, PAGE_WIDTH}, {.size = 22, .colour = 0xb8d0cc, .align = Align::CENTER})
        .as(&DealView::nobody_).hidden().untouchable(),
}};
// clang-format on

DealView::DealView() {
    LAYOUT.build(this);
    list_->vPageSize = DealItemView::HEIGHT;
}

void DealView::setData(const std::vector<Ref<GuildApplicationVO>>& applications) {
    const auto list = make<List>(DealItemView::HEIGHT);
    for (const auto& who : applications) list->add(make<DealItemView>(who.get()));
    list_->setSrc(list);
    nobody_->setVisible(applications.empty());
}

DealMediator::DealMediator() {
    listen(view, ConferenceModulerEvent::CHOOSE_DEAL, &DealMediator::onChosen);
    listen(everywhere, GuildEvent::Application_for_Membership_Data_Back, &DealMediator::show);
    listen(everywhere, GuildEvent::Application_Handler_Result_Data_Back, &DealMediator::onHandled);
    listen(everywhere, GuildEvent::My_Position_Change, &DealMediator::refresh);
    refresh();
}

void DealMediator::refresh() {
    if (guildId()) guildModel->request_application_for_membership(guildId());
}

void DealMediator::onChosen(GuildApplicationVO& who, bool isReject) {
    const std::string name = "<font color='#00ff00'>" + HtmlText::plain(who.userName) + "</font>";
    ask((isReject ? "确定拒绝" : "确定同意") + name + "加入公会？", bind(&DealMediator::handle, who.userId, !isReject));
}

void DealMediator::handle(int userId, bool agree) {
    if (guildId()) guildModel->request_application_handler(guildId(), userId, agree);
}

void DealMediator::onHandled(int, bool agreed) {
    show();
    if (!agreed) return;
    tell("处理成功");
    refresh();
}

// ---- What it says of itself

// clang-format off
const Layout InfoView::LAYOUT{GUILD_ATLAS, {
    text("公会名", {60, 26}, BIG_CAPTION), text("会长名", {500, 26}, BIG_CAPTION),
    text("公会等级", {60, 72}, BIG_CAPTION), text("公会经验", {500, 72}, BIG_CAPTION),
    text("成员数", {60, 118}, BIG_CAPTION), text("公会排名", {500, 118}, BIG_CAPTION),
    image("line", {30, 168, 870}),
    text("公会公告", {60, 188}, BIG_CAPTION),
    label({60, 226, 800}, {.size = 22, .lineSpacing = 6}).as(&InfoView::notice_),
    button("resChangeBtn", {390, 384}).as(&InfoView::changeBtn),
}};
// clang-format on

InfoView::InfoView() {
    LAYOUT.build(this);
    constexpr Point PLACES[] = {{170, 26}, {610, 26}, {170, 72}, {610, 72}, {170, 118}, {610, 118}};
    for (std::size_t i = 0; i < std::size(PLACES); ++i) {
        values_[i] = addChild(make<Label>("", BIG_PLAIN));
        values_[i]->moveTo(PLACES[i].x, PLACES[i].y);
    }
}

void InfoView::setData(const GuildVO& guild) {
    const std::string texts[] = {guild.guildName,
                                 guild.leader,
                                 std::to_string(guild.guildLevel()),
                                 std::to_string(guild.currentExp),
                                 std::to_string(guild.currentRoles),
                                 std::to_string(guild.guildOrder)};
    for (std::size_t i = 0; i < std::size(texts); ++i) values_[i]->setText(texts[i]);
    notice_->setText(guild.noticeStr);
}

InfoMediator::InfoMediator() {
    listen(everywhere, GuildEvent::Change_Guild_info_Back, &InfoMediator::show);
    listen(everywhere, GuildEvent::My_Position_Change, &InfoMediator::show);
    listen(view->changeBtn, GpuReelButton::MOUSE_CLICK, &InfoMediator::onChange);
    show();
}

void InfoMediator::show() {
    if (!guildModel->myGuildData) return;
    view->setData(*guildModel->myGuildData);
    const GuildMemberVO* const me = guildModel->me();
    view->setShowType(!me || me->position() <= GuildType::Position_Vice_President);
}

// clang-format off
const Layout ChangeInfoView::LAYOUT{GUILD_ATLAS, {
    slice("fullscreenRedBackImage", {12, 12, 716, 376}),
    slice("fullscreenBorderImage", {0, 0, 740, 400}),
    text("更改公会信息", {0, 32, 740}, {.size = 24, .align = Align::CENTER}),
    text("公会介绍", {50, 94}, BIG_CAPTION),
    slice("bgIn", {152, 82, 540, 48}),
    text("最多输入70个字", {160, 134}, {.size = 17, .colour = 0xb8d0cc}),
    text("公会公告", {50, 188}, BIG_CAPTION),
    slice("bgIn", {152, 176, 540, 48}),
    text("最多输入70个字", {160, 228}, {.size = 17, .colour = 0xb8d0cc}),
    button("btnOk", {190, 300}).as(&ChangeInfoView::okBtn),
    button("btnCancel", {400, 300}).as(&ChangeInfoView::cancelBtn),
}};
// clang-format on

ChangeInfoView::ChangeInfoView() {
    build(LAYOUT);
    centre(740, 400);
    for (InputField** const field : {&jieshaoInput, &gonggaoInput})   // shown once the window has come
        *field = contentContainer->addChild(
            make<InputField>(510.f, TextStyle{.size = 20, .wraps = false}, InputRules{.limit = 70}));
    jieshaoInput->name = "jieshaoInput";
    jieshaoInput->moveTo(168, 94);
    gonggaoInput->name = "gonggaoInput";
    gonggaoInput->moveTo(168, 188);
    jieshaoInput->setVisible(false), gonggaoInput->setVisible(false);
}

void ChangeInfoView::onShowComplete() {
    MyWindowEffect::onShowComplete();
    jieshaoInput->setVisible(true), gonggaoInput->setVisible(true);
}

void ChangeInfoView::setData(const GuildVO& guild) {
    jieshaoInput->setText(guild.desc);
    gonggaoInput->setText(guild.noticeStr);
}

ChangeInfoMediator::ChangeInfoMediator() {
    listen(view->okBtn, GpuReelButton::MOUSE_CLICK, &ChangeInfoMediator::onOk);
    listen(view->cancelBtn, GpuReelButton::MOUSE_CLICK, &ChangeInfoMediator::onCancel);
    listen(everywhere, GuildEvent::Change_Guild_info_Back, &ChangeInfoMediator::onChanged);
    if (guildModel->myGuildData) view->setData(*guildModel->myGuildData);
}

void ChangeInfoMediator::onOk() {
    if (guildId())
        guildModel->request_change_guild_notice(guildId(), "", view->gonggaoInput->text(), view->jieshaoInput->text());
}

void ChangeInfoMediator::onChanged() {
    tell("修改成功");
    view->hideView();
}

}   // namespace zenka
