/*
 * Shows the skill board with the details of the selected skill and saves the row on the server
 * after each change. The mediator sets how many places are open, loads the pictures and only then
 * connects to the board and fills it. Selecting a skill, by hand or through the filling, brings
 * its details into the window. A changed row is sent whole; the model takes it over when the
 * server accepts it, and otherwise the board is filled again from the model.
 */
#include "game/heroes/skillview.h"

#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/remote/remotelist.h"
#include "game/tables/lists.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/itemicon.h"

namespace zenka {

using namespace layout;

// ---- whose it is

HeroGroup::HeroGroup() {
    // Every head but the first has a plus before it and is moved by 41 to make room: the second
    // frame stands at 122 + 41 = 163.
    constexpr float PLACES[] = {0, 122, 299, 476}, PLUS = 41;
    const LayoutPictures pictures("ui_skill_gpu");
    for (const float x : PLACES) {
        Display* const all = addChild(make<Display>());
        all->moveTo(x, 7);
        if (x > 0) all->addChild(make<Image>(pictures.texture("imgAdd")))->setY(28.5f);
        Display* const frame = all->addChild(make<FrameClip>(pictures.textures("heroIconBackMC")));
        frame->setX(x > 0 ? PLUS : 0);
        HeroQualityIcon* const head = all->addChild(make<HeroQualityIcon>());
        head->moveTo(frame->x() + 7, 7);
        cells_.push_back({all, head});
    }
}

// With two ids the last two cells are hidden. An id without a table row hides its own cell and
// leaves a gap; ids beyond the fourth are ignored.
void HeroGroup::setHero(const std::string& ids) {
    const auto heroes = splitList(ids);
    for (std::size_t i = 0; i < cells_.size(); ++i) {
        const HeroInfo* const hero =
            i < heroes.size() ? StaticInfoManager::getInstance()->getHeroInfoByHeroId(heroes[i]) : nullptr;
        cells_[i].all->setVisible(hero);
        if (hero) cells_[i].head->changeHeroHead(imageUrl(hero->icon_id));
    }
}

// ---- the window

// clang-format off
const Layout SkillView::LAYOUT{"ui_skill_gpu", {
    image("skillBg1", {24, 12}),
    slice("innerBg", {264, 22, 672, 368}),
    image("skillIconBg3", {290, 38}),
    control<SkillItemLoader>({301, 48}, 90.f).as(&SkillView::ico),
    label({420, 54}, {.size = 22, .colour = 0xFFE0A0}).as(&SkillView::txtName),
    label({420, 92}, {.size = 18}).as(&SkillView::txtStatu),
    image("imgText1", {284, 158}),
    image("imgText2", {290, 204}),
    label({394, 206, 530}, {.size = 18}).as(&SkillView::txtDesc),
    image("imgText3", {290, 276}),
    control<HeroGroup>({394, 262}).as(&SkillView::heroGroup),
    image("imgText4", {264, 398}),
    text("拖动左侧技能图标添加", {254, 526, 686}, {.size = 18, .colour = 0xB8D0CC, .align = Align::CENTER}),
}};
// clang-format on

void SkillView::$createChildren() {
    build(LAYOUT);
    // maxSlot must be set by now, because the board locks its places while it is constructed.
    bigCell = containerSprite->addChild(make<SkillBigSprite>(maxSlot));
    bigCell->moveTo(52, 54);
}

void SkillView::showSkillDetails(const UserSkillVO& skill, int sexHero) {
    constexpr int OF_THE_LEAD = 1;
    const HeroSkillInfo* const info = skill.heroSkillInfo;
    // Without a table row the details of the skill shown before stay.
    if (!info) return;
    ico->show(info, skill.isOpen);
    txtName->setText(info->skill_name);
    txtStatu->setText(skill.isOpen ? "已激活" : "未激活");
    txtStatu->setColour(skill.isOpen ? 0xBFF54C : 0x9AB0B0);
    txtDesc->setText(info->skill_desc);
    // For skill 1 the table isn't asked: sexHero 1 shows hero 1001, any other value 1003.
    const std::string lead = sexHero == 1 ? "1001" : "1003";
    heroGroup->setHero(skill.skill_id == OF_THE_LEAD ? lead : std::to_string(toInt(info->hero_ids)));
}

// ---- its mediator

SkillMediator::SkillMediator() {
    // Before the load, since the view hands the number to the board when it creates its children.
    // It is read once, for as long as the window is open.
    view->maxSlot = StaticInfoManager::getInstance()->getHeroSkillMaxSlotByUserLv(userModel->userVo()->userLv);
    load({.group = "skill", .name = "技能配置", .atlas = "ui_skill_gpu"});
}

void SkillMediator::onResourceLoaded() {
    // Both come before initView, whose filling selects a skill and raises CLICK_ITEM; connected
    // later, the details would stay blank at first.
    listen(view->bigCell, SkillBigSprite::CLICK_ITEM, &SkillMediator::showSkill);
    listen(view->bigCell, SkillBigSprite::DELETE_ITEM, &SkillMediator::saveSkillConfig);
    initView();
}

void SkillMediator::initView() {
    // The row goes first: showDepotCell selects the first skill and prefers one that is in a
    // place.
    view->bigCell->showSlotCell(model->getSlotSkillList());
    view->bigCell->showDepotCell(model->getAllSkillList());
}

void SkillMediator::showSkill(const UserSkillVO& skill) { view->showSkillDetails(skill, userModel->userVo()->sexHero); }

void SkillMediator::saveSkillConfig() {
    // The row is bound to the reply, so the model takes over what was sent even if the board has
    // changed since.
    const Value row = view->bigCell->getCurrentHeroList();
    remote->load(RemoteList::SAVE_SKILL_CONFIG, {{"userId", userModel->userVo()->userId}, {"skillList", row}},
                 bindToTheEnd(&SkillMediator::saveSkillConfigResult, row));
}

// What the server refuses goes back to where it was.
void SkillMediator::saveSkillConfigResult(const Value& row, const Value& reply) {
    const bool refused = refusal(reply);
    // Done before the check for a closed window, because an accepted row counts even when nobody
    // sees it any more.
    if (!refused) model->reInitHeroSkillList(row);
    if (view->disposed()) return;
    if (refused) {
        // Drops the selection so that initView chooses again and the details fit what the cells
        // now hold.
        view->bigCell->unSelectCell();
        initView();
    } else {
        // The row already shows what was saved. Just the list is filled anew, which brings a skill
        // that was pushed out back to its own position.
        view->bigCell->showDepotCell(model->getAllSkillList());
    }
}

void SkillStartCommand::run() { context->mediate<SkillMediator>(); }

}   // namespace zenka
