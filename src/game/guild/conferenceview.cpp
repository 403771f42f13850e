#include "game/guild/conferenceview.h"

#include "game/guild/myconferenceui.h"
#include "game/guild/partnerview.h"
#include "game/guild/shenxiangview.h"
#include "game/ui/featurewindows.h"
#include "game/ui/pointoutfloatflash.h"
#include "runtime/text/utf8.h"

namespace zenka {

using namespace layout;

namespace {

constexpr float DETAIL_WIDTH = 680, DETAIL_HEIGHT = 560;
const TextStyle CAPTION{.size = 20, .colour = 0xffd890}, PLAIN{.size = 20};

// Han characters, letters, digits and underscores
bool mayStandInAName(char32_t letter) {
    return (letter >= 0x4E00 && letter <= 0x9FA5) || letter == '_' || (letter >= '0' && letter <= '9') ||
           (letter >= 'a' && letter <= 'z') || (letter >= 'A' && letter <= 'Z');
}

}   // namespace

HintedField::HintedField(float width, std::size_t limit)
    : InputField(width, {.size = 20, .colour = 0xb8d0cc, .wraps = false}, {.limit = limit}) {
    setText(HINT);
    selectAll();
    listen(this, FOCUS_IN, &HintedField::onFocus);
    listen(this, FOCUS_OUT, &HintedField::onFocusLeft);
}

void HintedField::onFocus() {
    if (text() == HINT) setText("");
}
void HintedField::onFocusLeft() {
    if (text().empty()) setText(HINT);
}

// ---- The list

// clang-format off
const Layout ConfeItemView::LAYOUT{GUILD_ATLAS, {
    column(70, 20, 110).as(&ConfeItemView::order_),
    column(240, 20, 220).as(&ConfeItemView::name_),
    column(430, 20, 180).as(&ConfeItemView::leader_),
    column(590, 20, 100).as(&ConfeItemView::level_),
    column(720, 20, 120).as(&ConfeItemView::members_),
    button("resReadBtn", {802, 6}).click(&ConfeItemView::onView),
    image("line", {20, 60, 880}).untouchable(),
}};

const Layout ConListView::LAYOUT{GUILD_ATLAS, {
    image("resAllTitle", {15, 18}),
    control<ZenkaScroller>({15, 66}, 930.f, 404.f).as(&ConListView::list_),
    button("resCreatBtn", {26, 482}).as(&ConListView::creatBtn),
    text("公会", {212, 500}, CAPTION),
    image("resInputBg", {262, 488}),
    control<HintedField>({278, 501}, 158.f).named("searchTxt").as(&ConListView::searchTxt),
    text("会长", {482, 500}, CAPTION),
    image("resInputBg", {532, 488}),
    control<HintedField>({548, 501}, 158.f).named("searchNameTxt").as(&ConListView::searchNameTxt),
    button("resSearchBtn", {752, 484}).as(&ConListView::searchBtn),
}};
// clang-format on

ConfeItemView::ConfeItemView(GuildVO* guild) : guild_(guild) {
    LAYOUT.build(this);
    constexpr Colour FIRST = 0xFF0000, SECOND = 0xFFD200;
    const Colour colour = guild->guildOrder == 1 ? FIRST : guild->guildOrder == 2 ? SECOND : WHITE;
    const std::string members = std::to_string(guild->currentRoles) + "/" + std::to_string(guild->maxRoles);
    const std::pair<Label*, std::string> words[] = {{order_, std::to_string(guild->guildOrder)},
                                                    {name_, guild->guildName},
                                                    {leader_, guild->leader},
                                                    {level_, std::to_string(guild->guildLevel())},
                                                    {members_, members}};
    for (const auto& [label, text] : words) {
        label->setText(text);
        label->setColour(colour);
    }
}

void ConfeItemView::onView() {
    for (Display* above = parent(); above; above = above->parent())
        if (dynamic_cast<ConListView*>(above)) return above->raise(ConferenceModulerEvent::CHOOSE_CON, *guild_);
}

ConListView::ConListView() {
    LAYOUT.build(this);
    list_->vPageSize = ConfeItemView::HEIGHT;
}

void ConListView::setData(const GuildModel::Guilds& guilds) {
    const auto list = make<List>(ConfeItemView::HEIGHT);
    for (const auto& guild : guilds) list->add(make<ConfeItemView>(guild.get()));
    list_->setSrc(list);
    list_->goToVPage(0, false);
}

void ConferenceView::$createChildren() {
    if (content == MY_GUILD) containerSprite->addChild(make<MyConferenceUI>());
    else containerSprite->addChild(make<ConListView>());
}

// ---- Another guild

class ConDetailView::PartnerItemView : public Display {
public:
    static constexpr float HEIGHT = 40;

    explicit PartnerItemView(const GuildMemberVO& member) {
        LAYOUT.build(this);
        name_->setText(member.userName);
        level_->setText(std::to_string(member.level));
        const bool leads = member.position() >= 1 && member.position() <= GuildType::Position_Elite_VIP;
        position_->setText(leads ? member.career : "会员 ");
        arena_->setText(std::to_string(member.jingjichangOrder));
    }

private:
    static const Layout LAYOUT;
    Label *name_ = nullptr, *level_ = nullptr, *position_ = nullptr, *arena_ = nullptr;
};

// clang-format off
const Layout ConDetailView::PartnerItemView::LAYOUT{GUILD_ATLAS, {
    column(110, 8, 190, 19).as(&PartnerItemView::name_),
    column(250, 8, 80, 19).as(&PartnerItemView::level_),
    column(385, 8, 140, 19).as(&PartnerItemView::position_),
    column(520, 8, 100, 19).as(&PartnerItemView::arena_),
}};
// clang-format on

// clang-format off
const Layout ConDetailView::LAYOUT{GUILD_ATLAS, {
    slice("fullscreenRedBackImage", {12, 12, DETAIL_WIDTH - 24, DETAIL_HEIGHT - 24}),
    slice("fullscreenBorderImage", {0, 0, DETAIL_WIDTH, DETAIL_HEIGHT}),
    text("公会名", {44, 38}, CAPTION), text("会长名", {354, 38}, CAPTION),
    text("公会等级", {44, 72}, CAPTION), text("公会经验", {354, 72}, CAPTION),
    text("成员数", {44, 106}, CAPTION), text("公会排名", {354, 106}, CAPTION),
    text("公会介绍", {44, 144}, CAPTION),
    label({44, 170, 590}, {.size = 20, .lineSpacing = 3}).as(&ConDetailView::about_),
    image("resPartnerTiter", {35, 226}),
    control<ZenkaScroller>({35, 270}, 610.f, 200.f).as(&ConDetailView::members_),
    button("jiaruButton", {255, 480}).as(&ConDetailView::okBtn),
    button("closeButtonNew", {DETAIL_WIDTH - 52, -8}).as(&ConDetailView::closeButtonNew),
}};
// clang-format on

ConDetailView::ConDetailView(GuildVO* guild) : _vo(guild) {
    build(LAYOUT);
    centre(DETAIL_WIDTH, DETAIL_HEIGHT);
    about_->setClip({0, 0, 590, 50});
    members_->vPageSize = PartnerItemView::HEIGHT;
    constexpr Point PLACES[] = {{138, 38}, {448, 38}, {138, 72}, {448, 72}, {138, 106}, {448, 106}};
    for (std::size_t i = 0; i < std::size(PLACES); ++i) {
        values_[i] = contentContainer->addChild(make<Label>("100", PLAIN));
        values_[i]->moveTo(PLACES[i].x, PLACES[i].y);
    }
}

void ConDetailView::setData(const GuildVO& guild) {
    const auto share = [](int part, int whole) { return std::to_string(part) + "/" + std::to_string(whole); };
    const std::string texts[] = {guild.guildName,
                                 guild.leader,
                                 std::to_string(guild.guildLevel()),
                                 share(guild.currentExp, guild.updateRequestExp),
                                 share(guild.currentRoles, guild.maxRoles),
                                 std::to_string(guild.guildOrder)};
    for (std::size_t i = 0; i < std::size(texts); ++i) values_[i]->setText(texts[i]);
    about_->setText(guild.desc);
    const auto list = make<List>(PartnerItemView::HEIGHT);
    for (const auto& member : guild.guildMembers) list->add(make<PartnerItemView>(*member));
    members_->setSrc(list);
}

// ---- A new one

// clang-format off
const Layout ConCreateView::LAYOUT{GUILD_ATLAS, {
    text("创建公会", {0, 28, WIDTH}, {.size = 24, .align = Align::CENTER}),
    text("公会名", {72, 88}, CAPTION),
    image("resInputBg", {152, 76}),
    text("公会名最多8个汉字", {0, 134, WIDTH}, {.size = 18, .colour = 0xb8d0cc, .align = Align::CENTER}),
    text("创建公会需要50万金币", {0, 168, WIDTH}, {.size = 20, .align = Align::CENTER}),
    text("公会成员获得声望提升帮派等级", {0, 196, WIDTH}, {.size = 20, .align = Align::CENTER}),
    button("resOkCreateBtn", {82, 238}).as(&ConCreateView::okBtn),
    button("btnCancel", {266, 238}).as(&ConCreateView::cancelBtn),
}};
// clang-format on

ConCreateView::ConCreateView() { build(LAYOUT); }

void ConCreateView::onShowComplete() {
    BaseSmallPopupPanel::onShowComplete();
    if (searchTxt) return;
    searchTxt = contentContainer->addChild(make<HintedField>(158.f));
    searchTxt->name = "nameTxt";
    searchTxt->moveTo(168, 89);
}

// ---- Between the windows and the guilds

ConferenceViewMediator::ConferenceViewMediator() {
    listen(everywhere, GuildEvent::All_Guilds_Data_Back, &ConferenceViewMediator::onGuilds);
    listen(everywhere, GuildEvent::Request_Guild_Data_Error, &ConferenceViewMediator::onError);
    listen(everywhere, GuildEvent::Faction_State_Change, &ConferenceViewMediator::onGuildChanged);
    guildModel->request_all_guild_data(0, GuildType::LineNum, guildModel->isFromViewConList ? 1 : 0);
}

void ConferenceViewMediator::onGuilds() {
    if (!std::exchange(asked_, false)) return;
    const bool list = std::exchange(guildModel->isFromViewConList, false);
    view->content = guildModel->myGuildData && !list ? ConferenceView::MY_GUILD : ConferenceView::GUILD_LIST;
    load({.group = "conference", .name = "公会", .atlas = GUILD_ATLAS});
}

// A window without anything in it would keep the whole screen.
void ConferenceViewMediator::onError() {
    if (!std::exchange(asked_, false)) return;
    guildModel->isFromViewConList = false;
    view->showOut();
}

void ConferenceViewMediator::onGuildChanged() {
    if (!asked_ && view->content == ConferenceView::MY_GUILD && !guildModel->myGuildData) view->showOut();
}

void ConferenceViewMediator::onResourceLoaded() {
    listen(view->closeButton, GpuReelButton::MOUSE_CLICK, &ConferenceViewMediator::onReturn);
    onGuildChanged();   // while it loaded
}

ConListMediator::ConListMediator() {
    listen(view, ConferenceModulerEvent::CHOOSE_CON, &ConListMediator::onChosen);
    listen(view->searchBtn, GpuReelButton::MOUSE_CLICK, &ConListMediator::onSearch);
    for (InputField* field : {view->searchTxt, view->searchNameTxt})
        listen(field, InputField::ENTER, &ConListMediator::onSearch);
    listen(view->creatBtn, GpuReelButton::MOUSE_CLICK, &ConListMediator::onCreate);
    listen(everywhere, GuildEvent::Search_Guild_Data_Back, &ConListMediator::onFound);
    listen(everywhere, GuildEvent::Guild_Create_Success, &ConListMediator::showAnew);
    listen(everywhere, GuildEvent::All_Guilds_Data_Back, &ConListMediator::onGuilds);
    view->creatBtn->setVisible(!guildModel->myGuildData);
    view->setData(guildModel->guilds);
}

void ConListMediator::onChosen(GuildVO& guild) { SYS::apps->addChild(make<ConDetailView>(&guild))->showFromRight(); }

void ConListMediator::onSearch() {
    const std::string name = view->searchTxt->written(), leader = view->searchNameTxt->written();
    if (name.empty() && leader.empty()) return tell("请输入查询条件");
    guildModel->request_search_guild(name, leader);
}

void ConListMediator::onFound() {
    if (guildModel->guilds.empty()) return tell("未搜索到符合条件的公会");
    view->setData(guildModel->guilds);
}

void ConListMediator::onCreate() {
    if (!guildModel->todayCanRequest) return tell("不能在解散公会的当天执行此操作");
    SYS::apps->addChild(make<ConCreateView>())->showFromRight();
}

void ConListMediator::showAnew() {
    changed_ = true;
    guildModel->request_all_guild_data(0);
}

void ConListMediator::onGuilds() {
    if (std::exchange(changed_, false)) FeatureWindows::getInstance()->open<ConferenceView>();
}

ConDetailMediator::ConDetailMediator() {
    listen(view->okBtn, GpuReelButton::MOUSE_CLICK, &ConDetailMediator::onJoin);
    listen(view->closeButtonNew, GpuReelButton::MOUSE_CLICK, &ConDetailMediator::onClose);
    listen(everywhere, GuildEvent::View_Other_Guild_Data_Back, &ConDetailMediator::onData);
    listen(everywhere, GuildEvent::Request_Enter_Guild_Success, &ConDetailMediator::onApplied);
    guildModel->request_view_other_guild(view->_vo->guildId);
}

void ConDetailMediator::onJoin() {
    if (view->_vo->currentRoles >= view->_vo->maxRoles) return tell("公会人数达到上限");
    guildModel->request_enter_guild(view->_vo->guildId);
}

void ConDetailMediator::onApplied() {
    tell("已发送申请，请等待处理");
    view->hideView();
}

ConCreateMediator::ConCreateMediator() {
    listen(view->okBtn, GpuReelButton::MOUSE_CLICK, &ConCreateMediator::onOk);
    listen(view->cancelBtn, GpuReelButton::MOUSE_CLICK, &ConCreateMediator::onCancel);
    listen(everywhere, GuildEvent::Guild_Create_Success, &ConCreateMediator::onCreated);
}

void ConCreateMediator::onOk() {
    const std::string name = view->searchTxt ? view->searchTxt->written() : "";
    if (name.empty()) return tell("请输入公会名");
    if (name.find(' ') != name.npos) return tell("公会名不能含有空格");
    for (std::string_view rest = name; !rest.empty();)
        if (!mayStandInAName(takeCharacter(rest))) return tell("公会名只包含汉字，英文，下划杠或数字");
    guildModel->request_create_guild(name);
}

void ConCreateMediator::onCreated() {
    tell("创建成功");
    view->hideView();
}

void ConferenceStartCommand::run() {
    FeatureWindows::getInstance()->add<ConferenceView>();
    context->mediate<ConferenceViewMediator>();
    context->mediate<MyConferenceUIMediator>();
    context->mediate<ConListMediator>();
    context->mediate<ConDetailMediator>();
    context->mediate<DealMediator>();
    context->mediate<InfoMediator>();
    context->mediate<ActiveMediator>();
    context->mediate<LogMediator>();
    context->mediate<PartnerMediator>();
    context->mediate<ConCreateMediator>();
    context->mediate<SoldConMediator>();
    context->mediate<FengmotaiViewMediator>();
    context->mediate<FengmotaiUIMediator>();
    context->mediate<ShenxiangViewMediator>();
    context->mediate<ShenxiangUIMediator>();
    context->mediate<PopupMediator>();
    context->mediate<ChangeInfoMediator>();
}

}   // namespace zenka
