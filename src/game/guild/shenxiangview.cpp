#include "game/guild/shenxiangview.h"

#include "game/common/initevent.h"
#include "game/common/zenkaconfig.h"
#include "game/guild/conferenceview.h"
#include "game/tables/heroes.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/apps.h"
#include "game/ui/featurewindows.h"
#include "game/ui/fittext.h"
#include "game/ui/pointoutfloatflash.h"
#include "runtime/display/touch.h"

namespace zenka {

using namespace layout;

namespace {

constexpr const char* ATLAS = "new_conference_active_gpu";
constexpr int OF_INGOTS = 10;   // what they build, for each that gold does
const TextStyle OUTLINED{.size = 20, .outline = 2}, GAIN{.size = 18, .colour = 0xffe0a0, .outline = 2};

std::string levelText(const char* what, int level) {
    return std::string(what) + "等级:<font color='#00FF00'>" + std::to_string(level) + "级</font>";
}
std::string expText(const char* what, const GuildBuildVO& building) {
    return std::string(what) + "经验:<font color='#00FF00'>" + std::to_string(building.currentExp) + "/" +
           std::to_string(building.updateExp) + "</font>";
}

// By the number of a hero, or by the picture's own name
std::string faceAddress(const std::string& face) {
    const HeroInfo* const hero = StaticInfoManager::getInstance()->heroInfoDic[face];
    return imageUrl(hero ? hero->icon_id : face);
}

struct Incense {
    const char *picture, *button, *cost;
    int base, amount, sticks;
};
constexpr Incense INCENSE[] = {{"img0", "resGetBtn0", "消耗10000金币", 10, 10000, 1},
                               {"img1", "resGetBtn1", "消耗20元宝", 100, 20, 1},
                               {"img2", "resGetBtn2", "消耗100元宝", 1000, 20, 5}};

}   // namespace

// ---- The ways in

// clang-format off
const Layout ActiveView::LAYOUT{GUILD_ATLAS, {
    image("resShenxiang", {20, 24}).as(&ActiveView::shenxiang).named("resShenxiang").hidden(),
    image("resFengmotai", {480, 24}).as(&ActiveView::fengmotai).named("resFengmotai").hidden(),
}};
// clang-format on

ActiveView::ActiveView() { LAYOUT.build(this); }

void ActiveView::show(bool statue, bool altar) {
    shenxiang->setVisible(statue);
    fengmotai->setVisible(altar);
    fengmotai->setX(statue ? 480 : 20);
}

ActiveMediator::ActiveMediator() {
    view->show(false, false);
    listen(everywhere, GuildEvent::Guild_Activity_State_Data_Back, &ActiveMediator::onStates);
    listen(view->shenxiang, Touch::EVENT, &ActiveMediator::onStatue);
    listen(view->fengmotai, Touch::EVENT, &ActiveMediator::onAltar);
    listen(everywhere, InitEvent::INIT_UPDATASERVER_TIMER, &ActiveMediator::refresh);   // the altar opens anew
    refresh();
}

void ActiveMediator::refresh() {
    if (guildId()) guildModel->request_all_activity_state(guildId());
}

void ActiveMediator::onStates() {
    if (!guildModel->myGuildData) return;
    const auto isOpen = [&](int building) {
        const auto* const row = StaticInfoManager::getInstance()->getGuildBuildByTypeAndLevel(building, 1);
        return row && guildModel->myGuildData->guildLevel() >= row->open_level;
    };
    view->show(isOpen(GuildType::BUILDING_BURNER), isOpen(GuildType::BUILDING_MONSER));
}

void ActiveMediator::onStatue(const Touch& touch) {
    if (touch.phase == Touch::Phase::ENDED && !touch.lost)
        PopupManager::getInstance()->showTopPanel<ShenxiangView>({.urgent = true});
}

void ActiveMediator::onAltar(const Touch& touch) {
    if (touch.phase == Touch::Phase::ENDED && !touch.lost)
        PopupManager::getInstance()->showTopPanel<FengmotaiView>({.urgent = true});
}

// ---- Both windows

template <class View> GuildActivityMediator<View>::GuildActivityMediator() {
    this->listen(this->everywhere, GuildEvent::Faction_State_Change, &GuildActivityMediator::onGuildChanged);
    this->load({.group = "conferenceActive", .name = "公会活动", .atlas = ATLAS});
}

template <class View> void GuildActivityMediator<View>::onResourceLoaded() {
    this->listen(this->view->closeButton, GpuReelButton::MOUSE_CLICK, &GuildActivityMediator::onReturn);
}

template <class View> void GuildActivityMediator<View>::onReturn() {
    this->view->showOut();
    FeatureWindows::getInstance()->open<ConferenceView>();
}

template <class View> void GuildActivityMediator<View>::onGuildChanged() {
    if (!guildModel->myGuildData) this->view->showOut();
}

template class GuildActivityMediator<FengmotaiView>;
template class GuildActivityMediator<ShenxiangView>;

void FengmotaiView::$createChildren() { containerSprite->addChild(make<FengmotaiUI>()); }
void ShenxiangView::$createChildren() { containerSprite->addChild(make<ShenxiangUI>()); }

// ---- The altar

// clang-format off
const Layout FengmotaiUI::LAYOUT{ATLAS, {
    label({34, 28, 220}, OUTLINED).as(&FengmotaiUI::level_),
    label({234, 28, 240}, OUTLINED).as(&FengmotaiUI::exp_),
    clip("mowang_Stand_2", {24, 84}), clip("mowang_Stand_1", {24, 84}), clip("light", {24, 84}),
    image("success", {92, 146}).as(&FengmotaiUI::success_).untouchable().hidden(),
    label({24, 372, 430}, {.size = 24, .colour = 0xffe428, .align = Align::CENTER, .outline = 2}).as(&FengmotaiUI::tip_),
    text("封魔台", {478, 26, 450}, {.size = 24, .colour = 0xffd890, .align = Align::CENTER, .outline = 2}),
    text("      满五人即可封魔，完成后每人将获得120声望，每天只能获得一次奖励，但可以继续参加帮助其他人完成封魔。",
         {482, 62, 446}, {.size = 18, .lineSpacing = 4}),
    text("奖励", {30, 424}, {.size = 20, .colour = 0xffd890, .outline = 2}),
    label({90, 424, 120}, GAIN).as(&FengmotaiUI::goldExp_),
    label({210, 424, 110}, GAIN).as(&FengmotaiUI::goldFame_),
    button("resGoldBtn", {110, 462}).as(&FengmotaiUI::goldBtn),
    label({370, 424, 130}, GAIN).as(&FengmotaiUI::ingotExp_),
    label({500, 424, 110}, GAIN).as(&FengmotaiUI::ingotFame_),
    button("resConstructBtn", {400, 462}).as(&FengmotaiUI::constructBtn),
    button("resInviteBtn", {690, 462}).as(&FengmotaiUI::inviteBtn),
}};
// clang-format on

FengmotaiUI::FengmotaiUI() {
    LAYOUT.build(this);
    tip_->setText("封魔还需要5人");
    constexpr Point PLACES[] = {{500, 148}, {652, 148}, {804, 148}, {576, 286}, {728, 286}};
    const LayoutPictures pictures(ATLAS);
    for (std::size_t i = 0; i < SEATS; ++i) {
        const auto [x, y] = PLACES[i];
        addChild(make<FrameClip>(pictures.textures("heroIconBackMC")))->moveTo(x, y);
        seats_[i].picture = addChild(make<MiniLoader>(87.f, 87.f));
        seats_[i].picture->moveTo(x + 7, y + 8);
        seats_[i].name = addChild(make<Label>("", TextStyle{.size = 18, .align = Align::CENTER, .outline = 2}));
        seats_[i].name->setLineWidth(150);
        seats_[i].name->moveTo(x - 24, y + 106);
    }
}

void FengmotaiUI::setData(const GuildBuildVO* altar, const std::vector<Ref<GuildMemberVO>>& seated) {
    const bool known = altar && altar->buildStaticVo;
    if (known) {
        const int exp = altar->buildStaticVo->get_exp, fame = altar->buildStaticVo->get_reputation;
        level_->setMarkup(levelText("封魔台", altar->level()));
        exp_->setMarkup(expText("封魔台", *altar));
        goldExp_->setText("神像经验" + std::to_string(exp));
        goldFame_->setText("声望" + std::to_string(fame));
        ingotExp_->setText("神像经验" + std::to_string(exp * OF_INGOTS));
        ingotFame_->setText("声望" + std::to_string(fame * OF_INGOTS));
    } else {
        goldBtn->setEnabled(false), constructBtn->setEnabled(false);
    }
    const std::size_t count = std::min(seated.size(), SEATS);
    for (std::size_t i = 0; i < count; ++i) {
        seats_[i].picture->load(faceAddress(seated[i]->head_img_url));
        seats_[i].name->setMarkup(seated[i]->userName);
    }
    tip_->setText("封魔还需" + std::to_string(SEATS - count) + "人");
    tip_->setVisible(count < SEATS);
    success_->setVisible(count == SEATS);
}

void FengmotaiUI::setActiveCompleteType() {
    goldBtn->setEnabled(false);
    constructBtn->setEnabled(false);
}

FengmotaiUIMediator::FengmotaiUIMediator() {
    listen(view->goldBtn, GpuReelButton::MOUSE_CLICK, &FengmotaiUIMediator::onSeal);
    listen(view->constructBtn, GpuReelButton::MOUSE_CLICK, &FengmotaiUIMediator::onConstruct);
    listen(view->inviteBtn, GpuReelButton::MOUSE_CLICK, &FengmotaiUIMediator::onInvite);
    if (const GuildActivityStateVO* const today = guildModel->stateOf(GuildType::BUILDING_MONSER)) {
        if (today->state == GuildActivityStateVO::SEALED) view->setActiveCompleteType();
        else if (today->state != GuildActivityStateVO::OPEN)
            AlertModule::getInstance()->showAlert("活动已结束",
                                                  {.labels = {"确定"}, .onOk = bind(&FengmotaiUIMediator::goBack)});
    }
    listen(everywhere, GuildEvent::Enter_Demon_Platform_Data_Back, &FengmotaiUIMediator::show);
    listen(everywhere, GuildEvent::Guild_Build_Guild_Build_Back, &FengmotaiUIMediator::show);
    listen(everywhere, GuildEvent::Guild_Fengmo_invite_Success, &FengmotaiUIMediator::onInvited);
    listen(everywhere, GuildEvent::JoinIn_Fengmo_Data_Back, &FengmotaiUIMediator::onSealed);
    listen(everywhere, InitEvent::NEW_DAY, &FengmotaiUIMediator::onNewDay);
    if (guildId()) guildModel->request_demon_platform_data(guildId());
}

void FengmotaiUIMediator::show() {
    const GuildBuildVO* const altar = guildModel->getActivityDataByType(GuildType::BUILDING_MONSER);
    if (altar && altar->buildStaticVo) costGold_ = altar->buildStaticVo->cost_gold;
    view->setData(altar, guildModel->demonMembers);
}

void FengmotaiUIMediator::onSeal() {
    ask("你确定花费" + std::to_string(costGold_) + "金币封魔", bind(&FengmotaiUIMediator::seal));
}

void FengmotaiUIMediator::seal() {
    if (guildId()) guildModel->request_join_in_fengmo(guildId());
}

void FengmotaiUIMediator::onSealed() {
    tell("封魔成功");
    view->setActiveCompleteType();
    show();
}

void FengmotaiUIMediator::onConstruct() {
    if (guildId()) guildModel->request_build_guild_building(guildId(), GuildType::BUILDING_MONSER, GuildModel::INGOTS);
}

void FengmotaiUIMediator::onInvite() {
    if (guildId()) guildModel->request_invite_members_fengmo(guildId());
}

void FengmotaiUIMediator::onInvited() {
    tell("邀请成功");
    view->inviteBtn->setEnabled(false);
}

void FengmotaiUIMediator::goBack() { FeatureWindows::getInstance()->open<ConferenceView>(); }

// ---- The statue

// clang-format off
const Layout ShenxiangUI::LAYOUT{ATLAS, {
    image("gonghuishenxiangBg", {10, 10}),
    label({28, 26, 180}, OUTLINED).as(&ShenxiangUI::level_),
    label({170, 26, 236}, OUTLINED).as(&ShenxiangUI::exp_),
    control<ZenkaScroller>({406, 32}, 535.f, 352.f).as(&ShenxiangUI::log_),
    label({34, 412, 170}, GAIN).as(&ShenxiangUI::goldExp_),
    label({34, 438, 170}, GAIN).as(&ShenxiangUI::goldFame_),
    button("resGoldBtn", {30, 470}).as(&ShenxiangUI::goldBtn),
    label({216, 412, 170}, GAIN).as(&ShenxiangUI::ingotExp_),
    label({216, 438, 170}, GAIN).as(&ShenxiangUI::ingotFame_),
    button("resConstructBtn", {212, 470}).as(&ShenxiangUI::constructBtn),
}};
// clang-format on

ShenxiangUI::ShenxiangUI() {
    constexpr float FIRST = 398, PITCH = 184, WIDTH = 180, TOP = 398;
    LAYOUT.build(this);
    const LayoutPictures pictures(ATLAS);
    for (std::size_t i = 0; i < GRADES; ++i) {
        const float x = FIRST + PITCH * static_cast<float>(i);
        const auto words = [&](const std::string& text, float y, Colour colour) {
            Label* const label = addChild(
                make<Label>(text, TextStyle{.size = 17, .colour = colour, .align = Align::CENTER, .outline = 2}));
            label->setLineWidth(WIDTH);
            label->moveTo(x, y);
            return label;
        };
        addChild(make<Image>(pictures.texture(INCENSE[i].picture)))->moveTo(x + 10, TOP + 4);
        fames_[i] = words("", TOP + 30, 0xffe0a0);
        fames_[i]->setX(x + 34);
        words(INCENSE[i].cost, TOP + 72, WHITE);
        getBtns[i] = addChild(make<GpuReelButton>(pictures.textures(INCENSE[i].button)));
        getBtns[i]->name = INCENSE[i].button;
        getBtns[i]->moveTo(x + 32, TOP + 98);
    }
}

void ShenxiangUI::setData(const GuildBuildVO* statue) {
    if (!statue || !statue->buildStaticVo) {
        goldBtn->setEnabled(false), constructBtn->setEnabled(false);
        return;
    }
    const int exp = statue->buildStaticVo->get_exp, fame = statue->buildStaticVo->get_reputation;
    level_->setMarkup(levelText("神像", statue->level()));
    exp_->setMarkup(expText("神像", *statue));
    goldExp_->setText("神像经验" + std::to_string(exp));
    goldFame_->setText("声望" + std::to_string(fame));
    ingotExp_->setText("神像经验" + std::to_string(exp * OF_INGOTS));
    ingotFame_->setText("声望" + std::to_string(fame * OF_INGOTS));
    for (std::size_t i = 0; i < GRADES; ++i)   // a tenth more with each level
        fames_[i]->setText("声望+" + std::to_string(INCENSE[i].base * (9 + statue->level()) / 10));
}

void ShenxiangUI::setLog(const std::vector<Ref<GuildLogVO>>& logs) {
    constexpr float PITCH = 46;
    const auto list = make<List>(PITCH);
    for (const auto& log : logs) {
        const auto line = make<Label>("", TextStyle{.size = 20, .outline = 2});
        line->setMarkup(log->msg);
        fitText(line, 530, 30);   // names may have seven letters
        list->add(line);
    }
    log_->setSrc(list);
}

ShenxiangUIMediator::ShenxiangUIMediator() {
    listen(view->goldBtn, GpuReelButton::MOUSE_CLICK, &ShenxiangUIMediator::onGold);
    listen(view->constructBtn, GpuReelButton::MOUSE_CLICK, &ShenxiangUIMediator::onConstruct);
    for (GpuReelButton* const button : view->getBtns)
        listen(button, GpuReelButton::MOUSE_CLICK, &ShenxiangUIMediator::onIncense);
    listen(everywhere, GuildEvent::Guild_Open_Burn_Incense_Back, &ShenxiangUIMediator::show);
    listen(everywhere, GuildEvent::Guild_Build_Guild_Build_Back, &ShenxiangUIMediator::onBuilt);
    listen(everywhere, GuildEvent::Guild_Burn_Incense_Success_Back, &ShenxiangUIMediator::show);
    listen(everywhere, InitEvent::INIT_UPDATASERVER_TIMER, &ShenxiangUIMediator::refresh);   // the day's incense
    refresh();
}

void ShenxiangUIMediator::refresh() {
    if (guildId()) guildModel->request_open_burn_incense();
}

void ShenxiangUIMediator::show() {
    const GuildBuildVO* const statue = guildModel->getActivityDataByType(GuildType::BUILDING_BURNER);
    view->setData(statue);
    if (statue && statue->buildStaticVo) costGold_ = statue->buildStaticVo->cost_gold;
    if (guildModel->shenxiangBuildCount <= 0) view->goldBtn->setEnabled(false), view->constructBtn->setEnabled(false);
    for (GpuReelButton* const button : view->getBtns) button->setEnabled(guildModel->leftPrayCount > 0);
    view->setLog(guildModel->guildBurnIncenseLog);
}

void ShenxiangUIMediator::onGold() {
    ask("你确定花费" + std::to_string(costGold_) + "金币建设神像", bind(&ShenxiangUIMediator::build));
}

void ShenxiangUIMediator::build() {
    if (guildId()) guildModel->request_build_guild_building(guildId(), GuildType::BUILDING_BURNER);
}

void ShenxiangUIMediator::onConstruct() {
    if (guildId()) guildModel->request_build_guild_building(guildId(), GuildType::BUILDING_BURNER, GuildModel::INGOTS);
}

void ShenxiangUIMediator::onBuilt() {
    tell("建设成功");
    show();
}

void ShenxiangUIMediator::onIncense(const Event& event) {
    const auto button = std::ranges::find(view->getBtns, &event.source, [](auto* each) -> Object* { return each; });
    const auto grade = button - view->getBtns.begin();
    if (grade < std::ssize(INCENSE) && guildId())
        guildModel->request_start_burn_incense(static_cast<int>(grade) + 1, INCENSE[grade].amount,
                                               INCENSE[grade].sticks);
}

}   // namespace zenka
