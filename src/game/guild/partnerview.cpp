#include "game/guild/partnerview.h"

#include "game/friends/friendmodel.h"
#include "game/guild/conferenceview.h"
#include "game/resources/htmltext.h"
#include "game/resources/languagemanager.h"
#include "game/ui/apps.h"
#include "game/ui/featurewindows.h"
#include "game/ui/pointoutfloatflash.h"

namespace zenka {

using namespace layout;

namespace {

constexpr Point LEFT_TOP{74, 98}, RIGHT_TOP{258, 98}, LEFT_BELOW{74, 186}, RIGHT_BELOW{258, 186};
constexpr float MIDDLE = (BaseSmallPopupPanel::WIDTH - 160) / 2;   // of one button

class PartnerItemView : public Display {
public:
    static constexpr float HEIGHT = 66;

    explicit PartnerItemView(GuildMemberVO* member) : vo_(member) {
        LAYOUT.build(this);
        const bool leads = member->position() >= 1 && member->position() <= GuildType::Position_Elite_VIP;
        const std::pair<Label*, std::string> words[] = {{name_, member->userName},
                                                        {level_, std::to_string(member->level)},
                                                        {position_, leads ? member->career : "会员 "},
                                                        {arena_, std::to_string(member->jingjichangOrder)},
                                                        {today_, std::to_string(member->todayDevote)},
                                                        {total_, std::to_string(member->totalDevote)},
                                                        {last_, member->devateTime}};
        for (const auto& [label, text] : words) label->setText(text);
        name_->setColour(member->my_color);
        listen(this, Touch::EVENT, &PartnerItemView::onTouch);
    }

private:
    static const Layout LAYOUT;

    Rect area() const override { return {0, 0, 930, HEIGHT}; }   // all of the row
    void onTouch(const Touch& touch) {
        if (!tap_.follow(touch)) return;
        for (Display* above = parent(); above; above = above->parent())
            if (dynamic_cast<PartnerView*>(above)) return above->raise(ConferenceModulerEvent::CHOOSE_PARTER, *vo_);
    }

    const Ref<GuildMemberVO> vo_;
    Tap tap_{this, taps::UPRIGHT_5};   // upright is a drag of the list
    Label *name_ = nullptr, *level_ = nullptr, *position_ = nullptr, *arena_ = nullptr, *today_ = nullptr,
          *total_ = nullptr, *last_ = nullptr;
};

// clang-format off
const Layout PartnerItemView::LAYOUT{GUILD_ATLAS, {
    column(95, 20, 160).as(&PartnerItemView::name_),
    column(218, 20, 80).as(&PartnerItemView::level_),
    column(318, 20, 120).as(&PartnerItemView::position_),
    column(428, 20, 90).as(&PartnerItemView::arena_),
    column(545, 20, 110).as(&PartnerItemView::today_),
    column(675, 20, 130).as(&PartnerItemView::total_),
    column(830, 21, 140, 20).as(&PartnerItemView::last_),
    image("line", {20, 62, 880}).untouchable(),
}};
// clang-format on

}   // namespace

// clang-format off
const Layout PartnerView::LAYOUT{GUILD_ATLAS, {
    image("resPartnerTitle", {0, 0}),
    control<ZenkaScroller>({0, 50}, 930.f, 330.f).as(&PartnerView::list_),
    button("resSoldBtn", {60, 392}).as(&PartnerView::soldBtn),
    button("resDesolveBtn", {385, 392}).as(&PartnerView::desolveBtn),
    button("resOtherBtn", {710, 392}).as(&PartnerView::otherBtn),
}};

const Layout PopupView::LAYOUT{GUILD_ATLAS, {
    text("对公会成员进行何种操作？", {0, 42, WIDTH}, {.size = 22, .align = Align::CENTER}),
    button("addFriendBtn", {LEFT_TOP.x, LEFT_TOP.y}).as(&PopupView::addFriendBtn),
    button("resUpBtn", {RIGHT_TOP.x, RIGHT_TOP.y}).as(&PopupView::upBtn),
    button("resDownBtn", {LEFT_BELOW.x, LEFT_BELOW.y}).as(&PopupView::downBtn),
    button("resGooutBtn", {RIGHT_BELOW.x, RIGHT_BELOW.y}).as(&PopupView::gooutBtn),
}};

const Layout SoldConView::LAYOUT{GUILD_ATLAS, {
    text("转让公会", {0, 28, WIDTH}, {.size = 24, .align = Align::CENTER}),
    text("选择副会长", {0, 72, WIDTH}, {.size = 20, .colour = 0xffd890, .align = Align::CENTER}),
    image("resInputBg", {44, 112}).untouchable(),
    image("resInputBg", {256, 112}).untouchable(),
    label({44, 124, 190}, {.size = 22, .align = Align::CENTER}).named("slot1"),
    label({256, 124, 190}, {.size = 22, .align = Align::CENTER}).named("slot2"),
    text("公会每日只可转让一次", {0, 184, WIDTH}, {.size = 18, .colour = 0xb8d0cc, .align = Align::CENTER}),
    button("btnOk", {72, 232}).as(&SoldConView::okBtn),
    button("btnCancel", {266, 232}).as(&SoldConView::cancelBtn),
}};
// clang-format on

PartnerView::PartnerView() {
    LAYOUT.build(this);
    list_->vPageSize = PartnerItemView::HEIGHT;
}

void PartnerView::setData(const std::vector<Ref<GuildMemberVO>>& members) {
    const auto list = make<List>(PartnerItemView::HEIGHT);
    for (const auto& member : members) list->add(make<PartnerItemView>(member.get()));
    list_->setSrc(list);
}

void PartnerView::setShowType(bool leads) {
    soldBtn->setVisible(leads);
    desolveBtn->setVisible(leads);
}

PopupView::PopupView(GuildMemberVO* member) : vo(member) { build(LAYOUT); }

void PopupView::setShowType(int viewersPosition) {
    const bool isMember =
        viewersPosition == GuildType::Position_Elite_VIP || viewersPosition == GuildType::Position_VIP;
    const bool isVice = viewersPosition == GuildType::Position_Vice_President;
    upBtn->setVisible(!isVice && !isMember);
    downBtn->setVisible(!isVice && !isMember);
    gooutBtn->setVisible(!isMember);
    if (isVice) addFriendBtn->moveTo(MIDDLE, LEFT_TOP.y), gooutBtn->moveTo(MIDDLE, LEFT_BELOW.y);
    if (isMember) addFriendBtn->moveTo(MIDDLE, (LEFT_TOP.y + LEFT_BELOW.y) / 2);
    upBtn->setEnabled(vo->position() != GuildType::Position_Vice_President);
    downBtn->setEnabled(vo->position() < GuildType::Position_VIP);
}

SoldConView::SoldConView() {
    build(LAYOUT);
    for (std::size_t i = 0; i < SLOTS; ++i)
        slots[i] = dynamic_cast<Label*>(contentContainer->child("slot" + std::to_string(i + 1)));
}

void SoldConView::setData(const std::vector<GuildMemberVO*>& candidates) {
    for (std::size_t i = 0; i < SLOTS; ++i) slots[i]->setText(i < candidates.size() ? candidates[i]->userName : "");
}

void SoldConView::setSelected(std::size_t slot) {
    for (std::size_t i = 0; i < SLOTS; ++i) slots[i]->setColour(i == slot ? 0xFF0000 : WHITE);
}

// ---- Between the windows and the guild

PartnerMediator::PartnerMediator() {
    show();
    listen(view, ConferenceModulerEvent::CHOOSE_PARTER, &PartnerMediator::onChosen);
    listen(view->soldBtn, GpuReelButton::MOUSE_CLICK, &PartnerMediator::onTransfer);
    listen(view->desolveBtn, GpuReelButton::MOUSE_CLICK, &PartnerMediator::onDisband);
    listen(view->otherBtn, GpuReelButton::MOUSE_CLICK, &PartnerMediator::onOthers);
    listen(everywhere, GuildEvent::Disband_Guild_Data_Back, &PartnerMediator::onDisbanded);
    listen(everywhere, GuildEvent::Change_Position_Data_Back, &PartnerMediator::show);
    listen(everywhere, GuildEvent::My_Position_Change, &PartnerMediator::show);
    listen(everywhere, GuildEvent::Kick_Member_Data_Back, &PartnerMediator::show);
    listen(everywhere, GuildEvent::Transfer_Guild_Data_Back, &PartnerMediator::show);
}

void PartnerMediator::show() {
    const GuildMemberVO* const me = guildModel->me();
    view->setShowType(me && me->position() <= GuildType::Position_Vice_President);
    if (guildModel->myGuildData) view->setData(guildModel->myGuildData->guildMembers);
}

void PartnerMediator::onChosen(GuildMemberVO& member) {
    if (member.isMine) return tell("不可对自己进行操作，请选择其他成员");
    SYS::apps->addChild(make<PopupView>(&member))->showFromRight();
}

void PartnerMediator::onTransfer() {
    if (guildModel->getAllVicePresidentMembers().empty()) return tell("无可转让对象，请先任命副会长");
    SYS::apps->addChild(make<SoldConView>())->showFromRight();
}

// Only the president's guild ends with it; a vice-president goes alone.
void PartnerMediator::onDisband() {
    const int position = guildModel->me() ? guildModel->me()->position() : GuildType::Position_VIP;
    ask(position == GuildType::Position_President ? "确定解散公会？" : "确定退出公会？公会还在。",
        bind(&PartnerMediator::disband, position));
}

void PartnerMediator::disband(int position) {
    if (guildId()) guildModel->request_disband_guild(guildId(), position);
}

void PartnerMediator::onDisbanded() { FeatureWindows::getInstance()->open<ConferenceView>(); }

void PartnerMediator::onOthers() {
    guildModel->isFromViewConList = true;
    FeatureWindows::getInstance()->open<ConferenceView>();
}

PopupMediator::PopupMediator() {
    const GuildMemberVO* const me = guildModel->me();
    view->setShowType(me ? me->position() : GuildType::Position_VIP);
    listen(view->addFriendBtn, GpuReelButton::MOUSE_CLICK, &PopupMediator::onAddFriend);
    listen(view->upBtn, GpuReelButton::MOUSE_CLICK, &PopupMediator::onPromote);
    listen(view->downBtn, GpuReelButton::MOUSE_CLICK, &PopupMediator::onDemote);
    listen(view->gooutBtn, GpuReelButton::MOUSE_CLICK, &PopupMediator::onKick);
    listen(everywhere, FriendEvent::ADD_FRIEND_SUCCESS, &PopupMediator::onFriend);
    listen(everywhere, FriendEvent::ERROR_SERVER, &PopupMediator::onNoFriend);
    listen(everywhere, GuildEvent::Change_Position_Data_Back, &PopupMediator::onDone);
    listen(everywhere, GuildEvent::Kick_Member_Data_Back, &PopupMediator::onDone);
}

void PopupMediator::onAddFriend() {
    context->get<FriendModel>()->addFriend(FriendModel::BY_NAME, view->vo->userName, view->vo->userId);
}

void PopupMediator::onNoFriend(const std::string& code) { tell(_lang("SYS_ERROR_" + code)); }

void PopupMediator::onPromote() {
    const int position = std::min(view->vo->position(), GuildType::Position_VIP) - 1;
    ask("确定提升" + HtmlText::plain(view->vo->userName) + "职务？", bind(&PopupMediator::setPosition, position));
}

void PopupMediator::onDemote() {
    constexpr int LOWEST = 6;   // the server makes a plain member of it
    const bool isVice = view->vo->position() == GuildType::Position_Vice_President;
    ask("确定降低" + HtmlText::plain(view->vo->userName) + "职务？",
        bind(&PopupMediator::setPosition, isVice ? GuildType::Position_Elite_VIP : LOWEST));
}

void PopupMediator::onKick() {
    ask("确定将" + HtmlText::plain(view->vo->userName) + "踢出公会？", bind(&PopupMediator::kick));
}

void PopupMediator::setPosition(int position) {
    guildModel->request_change_member_position(view->vo->userId, position);
}

void PopupMediator::kick() { guildModel->request_kick_member(view->vo->userId); }

void PopupMediator::onDone() {
    tell("操作成功");
    view->hideView();
}

SoldConMediator::SoldConMediator() {
    const auto all = guildModel->getAllVicePresidentMembers();
    for (const GuildMemberVO* const member : all)
        if (candidates_.size() < SoldConView::SLOTS) candidates_.push_back(member->userId);
    view->setData(all);
    view->setSelected(selected_);
    for (Label* const slot : view->slots) listen(slot, Touch::EVENT, &SoldConMediator::onSlot);
    listen(view->okBtn, GpuReelButton::MOUSE_CLICK, &SoldConMediator::onOk);
    listen(view->cancelBtn, GpuReelButton::MOUSE_CLICK, &SoldConMediator::onCancel);
    listen(everywhere, GuildEvent::Transfer_Guild_Data_Back, &SoldConMediator::onTransferred);
}

void SoldConMediator::onSlot(const Touch& touch, const Event& event) {
    const std::size_t slot = &event.source == view->slots[0] ? 0 : 1;
    if (touch.phase != Touch::Phase::ENDED || slot >= candidates_.size()) return;
    selected_ = slot;
    view->setSelected(slot);
}

void SoldConMediator::onOk() { ask("确定转让公会？", bind(&SoldConMediator::transfer)); }

void SoldConMediator::transfer() {
    if (selected_ < candidates_.size()) guildModel->request_transfer_guild(candidates_[selected_]);
}

void SoldConMediator::onTransferred() {
    tell("转让成功");
    view->hideView();
}

}   // namespace zenka
