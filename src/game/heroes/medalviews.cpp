/*
 * Draws the medal page and the window in which medals are lit. The page shows what each kind adds
 * and a tile with its progress; a tap on a tile raises OPEN, and the mediator opens the window for
 * that kind. There a tap on a stage shows the next medal's gain and price, and the button asks the
 * model to light it. When the model reports it lit, the window plays a glow and renews the count,
 * while MEDAL_REST makes the page add up its gains again. Both read the counts from the hero,
 * which the model has changed by then.
 */
#include "game/heroes/medalviews.h"

#include "game/common/sys.h"
#include "game/common/usermevent.h"
#include "game/player/backpackmodel.h"
#include "game/resources/htmltext.h"
#include "game/resources/zenkatexturemanager.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/apps.h"
#include "game/ui/moviehelper.h"
#include "game/ui/pointoutfloatflash.h"

#include <numeric>

namespace zenka {

using namespace layout;

namespace {

constexpr const char* MEDAL_ATLAS = "new_battleformation_gpu";
constexpr Point TILES[] = {{143, 64}, {363, 64}, {33, 288}, {253, 288}, {473, 288}};
constexpr float GAINS = 124;   // from one to the next
constexpr Point STAGES{60, 28}, STAGE_PITCH{201, 170};
constexpr int STAGES_A_ROW = 3, ITEMS_A_ROW = 4;
constexpr float ITEM_GAP = 4;

Ref<Image> image(const std::string& name) { return make<Image>(LayoutPictures(MEDAL_ATLAS).texture(name)); }

}   // namespace

// ---- a kind

MedalItem::MedalItem(int type) : type(type) {
    addChild(image("medalIco" + std::to_string(type)));
    progress_ = addChild(make<Label>("", TextStyle{.size = 18, .align = Align::CENTER}));
    progress_->setLineWidth(150);
    progress_->setY(168);
}

void MedalItem::setData(const std::vector<const MedalStaticVo*>& stages, const HeroVo::Medals& medals) {
    int lit = 0, all = 0;
    // litOf is capped at max_count, so the two sums are equal only when each stage is full.
    for (const MedalStaticVo* stage : stages) lit += MedalModel::litOf(*stage, medals), all += stage->max_count;
    progress_->setColour(lit == all ? 0xFF0000 : 0xFFCC00);
    progress_->setText(lit == all ? "完全激活" : "激活进度" + std::to_string(lit) + "/" + std::to_string(all));
}

// ---- the page

// clang-format off
const Layout HeroMedalView::LAYOUT{MEDAL_ATLAS, {
    slice("innerBg", {0, 0, 656, 522}),
    layout::image("line", {24, 54, 608}),
}};
// clang-format on

HeroMedalView::HeroMedalView() {
    LAYOUT.build(this);
    for (int type = 1; type <= MedalModel::TYPES; ++type) {
        const auto i = static_cast<std::size_t>(type - 1);
        gains_[i] = addChild(make<Label>("", TextStyle{.size = 18}));
        gains_[i]->moveTo(32 + GAINS * static_cast<float>(i), 24);
        items_[i] = addChild(make<MedalItem>(type));
        items_[i]->moveTo(TILES[i].x, TILES[i].y);
        items_[i]->name = "medal" + std::to_string(type);
        listen(items_[i], MedalItem::ONMOUSECLICK, &HeroMedalView::onItem);
    }
}

void HeroMedalView::setHeroData(HeroVo* hero) {
    heroVo = hero;
    if (!medalModel) return;   // not on stage yet
    updateProps();
    for (MedalItem* item : items_) item->setData(medalModel->stages(item->type), hero->heroMedalStaticArr);
}

void HeroMedalView::updateProps() {
    for (int type = 1; type <= MedalModel::TYPES; ++type) {
        const std::string gain = "+" + std::to_string(medalModel->getMedalTypeValue(type, heroVo->heroMedalStaticArr));
        gains_[static_cast<std::size_t>(type - 1)]->setMarkup(MedalModel::nameOf(type) + "  " +
                                                              HtmlText::format(gain, 0xCCFF00, 18));
    }
}

HeroMedalMediator::HeroMedalMediator() {
    // The page has no model of its own and can't fill itself before this.
    view->medalModel = medalModel;
    listen(view, HeroMedalView::OPEN, &HeroMedalMediator::open);
    listen(everywhere, MedalEvent::MEDAL_REST, &HeroMedalMediator::onLit);
}

void HeroMedalMediator::open(int type) {
    if (!view->heroVo) return;   // nobody stands in the line-up
    SYS::apps->addChild(make<MedalActivateView>(view->heroVo, medalModel->stages(type)))->showFromRight();
}

// ---- a stage

MedalStarItem::MedalStarItem(const MedalStaticVo* row, int lit) : stage(row) {
    const auto medal =
        addChild(make<FrameClip>(LayoutPictures(MEDAL_ATLAS).textures("medalMc" + std::to_string(row->type))));
    // Stages count from 1, frames from 0.
    medal->setFrame(row->stage - 1);
    progress_ =
        addChild(make<Label>("", TextStyle{.size = 18, .colour = 0xFF0000, .align = Align::CENTER, .outline = 1}));
    progress_->setLineWidth(112);
    progress_->setY(112);
    full_ = addChild(image("medalMax"));
    full_->moveTo(12, 108);
    setProgress(lit);
}

// The counter gives way to the "full" picture at the last medal: with max_count 4, a count of 3
// shows "3/4" and a count of 4 shows the picture alone.
void MedalStarItem::setProgress(int lit) {
    lit_ = lit;
    progress_->setText(std::to_string(lit) + "/" + std::to_string(stage->max_count));
    progress_->setVisible(!isFull());
    full_->setVisible(isFull());
}

// ---- the window

// clang-format off
const Layout MedalActivateView::LAYOUT{MEDAL_ATLAS, {
    slice("fullscreenRedBackImage", {10, 10, 672, 552}),
    slice("innerBg", {28, 372, 636, 170}),
    layout::image("medalLight", {}).as(&MedalActivateView::focus_).untouchable(),
    label({28, 386, 636}, {.size = 20, .colour = 0xFFFF66, .align = Align::CENTER}).as(&MedalActivateView::star_),
    group({80, 424}, {}).as(&MedalActivateView::items_),
    label({470, 424, 180}, {.size = 20, .colour = 0xFF0000, .align = Align::CENTER}).as(&MedalActivateView::need_),
    button("btnActivate", {486, 456}).as(&MedalActivateView::btnActivate).click(&MedalActivateView::onActivate),
    slice("fullscreenBorderImage", {0, 0, 692, 572}).untouchable(),
}};
// clang-format on

MedalActivateView::MedalActivateView(HeroVo* hero, const std::vector<const MedalStaticVo*>& stages) : hero(hero) {
    build(LAYOUT);
    centre(692, 572);
    for (const MedalStaticVo* row : stages) {
        const auto i = static_cast<int>(stages_.size());
        const int lit = MedalModel::litOf(*row, hero->heroMedalStaticArr);
        MedalStarItem* const stage = contentContainer->addChild(make<MedalStarItem>(row, lit));
        // Fills rows of three from the left. The fifth stage has i = 4, so column 1 and row 1: x =
        // 84 + 201 = 285, y = 43 + 170 = 213.
        stage->moveTo(STAGES.x + 24 + static_cast<float>(i % STAGES_A_ROW) * STAGE_PITCH.x,
                      STAGES.y + 15 + static_cast<float>(i / STAGES_A_ROW) * STAGE_PITCH.y);
        stage->name = "stage" + std::to_string(row->stage);
        stages_.push_back(stage);
        listen(stage, MedalStarItem::ONMOUSECLICK, &MedalActivateView::onStage);
    }
    // Starts at the first stage with a medal still to light, or at the first of all when the kind
    // is complete. The list must not be empty, as front() is read in that case.
    const auto next = std::ranges::find_if(stages_, [](const MedalStarItem* stage) { return !stage->isFull(); });
    showItems(next == stages_.end() ? stages_.front() : *next);
}

// Runs on each tap and again after a medal is lit, so it clears the old price and texts before it
// writes new ones. A full stage gets the focus frame and nothing else: no button, no price.
void MedalActivateView::showItems(MedalStarItem* stage) {
    focused_ = stage;
    focus_->moveTo(stage->x() - 32, stage->y() - 31);
    items_->removeChildren();
    btnActivate->setVisible(!stage->isFull());
    star_->setText("");
    need_->setText("");
    if (stage->isFull()) return;

    const MedalStaticVo& row = *stage->stage;
    const std::string name = MedalModel::nameOf(row.type),
                      value = std::to_string(MedalModel::valueOf(row, stage->current()));
    star_->setText(std::to_string(row.stage) + "星" + name + "勋章：" + name + "+" + value);
    // The level needed is shown only while the hero is below it.
    if (static_cast<int>(hero->level) < row.level) need_->setText("需要英雄等级" + std::to_string(row.level));
    for (int i = 0; const auto& [itemId, count] : MedalModel::itemsOf(row)) {
        const int own = static_cast<int>(BackpackModel::getBagItemCount(itemId));
        ItemIcon* const icon = items_->addChild(make<ItemIcon>());
        icon->setItem(StaticInfoManager::getInstance()->findBaseItemInfo(itemId));
        // Only the owned number turns red when it falls short: with 3 of 5, the 3 is red and "/5"
        // keeps its colour.
        const unsigned colour = own < count ? HtmlText::Red : HtmlText::White;
        icon->setItemNum(HtmlText::format(std::to_string(own), colour, 20) + "/" + std::to_string(count));
        // Wraps after four icons; the pitch comes from the icon's own size, so the icon has to
        // exist before its place is known.
        icon->moveTo(static_cast<float>(i % ITEMS_A_ROW) * (icon->backWidth() + ITEM_GAP),
                     static_cast<float>(i / ITEMS_A_ROW) * (icon->backHeight() + ITEM_GAP));
        ++i;
    }
}

void MedalActivateView::light(const MedalStaticVo& row) {
    // Rows are compared by address, so the event must carry the very row the stage was built with;
    // an equal copy would not be found. A medal of a kind that this window doesn't show ends here.
    const auto found =
        std::ranges::find_if(stages_, [&](const MedalStarItem* stage) { return stage->stage.get() == &row; });
    if (found == stages_.end()) return;
    MedalStarItem* const stage = *found;
    const auto glow = ZenkaTextureManager::getInstance()->getMCByPrefix1("base_effect_gpu", "soulEff", false);
    // Without the clip the last step is taken at once, so that the count is renewed all the same.
    if (!glow) return onLit(stage);
    glow->setScale(2.5f);
    glow->rate = 36;
    glow->setTouchable(false);
    // Centres the glow on the medal. A clip wider than 112 gets a negative offset and stands out
    // evenly on both sides: for a width of 200, x is -44.
    MovieHelper::getInstance()->playMovie(glow, stage, (112 - glow->width()) / 2, (114 - glow->height()) / 2,
                                          bind(&MedalActivateView::onLit, stage));
}

void MedalActivateView::onLit(MedalStarItem* stage) {
    // Reads the count from the hero instead of adding one, so the number is right even if two
    // glows overlap and end late.
    stage->setProgress(MedalModel::litOf(*stage->stage, hero->heroMedalStaticArr));
    // The player may have tapped another stage while the glow was playing; his choice then stays.
    if (stage == focused_) showItems(stage);   // what the next one costs
}

MedalActivateMediator::MedalActivateMediator() {
    listen(view, MedalActivateView::ACTIVATE, &MedalActivateMediator::activate);
    listen(everywhere, MedalEvent::UPDATA_MEDAL, &MedalActivateMediator::onLit);
}

void MedalActivateMediator::onLit(const MedalStaticVo& stage, int value) {
    view->light(stage);
    // Doesn't wait for the glow: the model has raised the hero's count before this event, and the
    // page adds up from the hero, not from the window.
    everywhere->raise(MedalEvent::MEDAL_REST);
    tell("激活成功！" + MedalModel::nameOf(stage.type) + "+" + std::to_string(value));
}

}   // namespace zenka
