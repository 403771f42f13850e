#include "game/campaign/mappointdetailwindow.h"

#include "game/campaign/ineedpowerwindow.h"
#include "game/campaign/jumpconnection.h"
#include "game/campaign/saodangselectorview.h"
#include "game/common/sys.h"
#include "game/common/zenkaconfig.h"
#include "game/player/backpackmodel.h"
#include "game/player/guidermodel.h"
#include "game/player/usermodel.h"
#include "game/player/uservo.h"
#include "game/resources/languagemanager.h"
#include "game/tables/battlemaps.h"
#include "game/tables/places.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/apps.h"
#include "game/ui/itemicon.h"
#include "game/ui/pointoutfloatflash.h"

namespace zenka {

namespace {

constexpr float WIDE = 692, HIGH = 560;
constexpr float ROWS_WIDTH = 612, ROWS_HEIGHT = 375;
constexpr float DROP_PITCH = 93, DROPS_WIDTH = 5 * DROP_PITCH, DROPS_HEIGHT = 92;
constexpr int BOSS = 1, BOSS_MARK = 9;   // the kind of stage, and a frame of the mark
constexpr const char* FIGHT_CODE = "AttackPointListScrollCell.zhandouButton";

}   // namespace

using namespace layout;

// ---- a stage

// clang-format off
const Layout AttackPointListScrollCell::LAYOUT{"ui_huntingGround_new1_gpu", {
    still("mapListItemUI", {}).as(&AttackPointListScrollCell::back_),
    still("judianReel", {12, 7}).as(&AttackPointListScrollCell::icon_),
    image("jinbiIconImage", {96, 6}),
    label({146, 14}, {.colour = 0xffe9a8, .outline = 1}).as(&AttackPointListScrollCell::gold_),
    image("EXPIconImage", {214, 13}),
    label({274, 14}, {.colour = 0xb8f0d0, .outline = 1}).as(&AttackPointListScrollCell::exp_),
    label({104, 51}, {.size = 18, .colour = 0xe8f0ee, .outline = 1}).as(&AttackPointListScrollCell::progress_),
    image("tongguanTipImage", {476, 8}).as(&AttackPointListScrollCell::passed_),
    button("saodangButton", {386, 16}).as(&AttackPointListScrollCell::saodangButton),
    button("zhandouButton", {494, 16}).as(&AttackPointListScrollCell::zhandouButton),
}};
// clang-format on

AttackPointListScrollCell::AttackPointListScrollCell(int position) : position_(position) { LAYOUT.build(this); }

void AttackPointListScrollCell::importHuntingData(HuntingPointVo* stage) {
    huntingPointVo = stage;
    const bool boss = stage->point_type == BOSS;
    back_->setFrame(boss ? 1 : 0);
    icon_->setFrame(boss ? BOSS_MARK : position_);

    const BattleMapConfigData* const map = BattleMapConfigData::battleMapConfigDataMap()[stage->id];
    gold_->setText(std::to_string(map ? map->gmoney : 0));
    exp_->setText(std::to_string(map ? map->heroExp : 0));

    const int waves = map ? toInt(map->lastWaveConfigId) : 0, phase = stage->huntingPhase();
    int done = phase == HuntingPointVo::PASSED ? waves : 0;
    if (phase == HuntingPointVo::CURRENT) {
        int& won = ZenkaConfig::getInstance()->huntWaveId;   // it may still be that of the stage before
        if (won >= waves) won = 0;
        done = won + 1;
    }
    progress_->setText("进度：" + std::to_string(map ? done : 0) + "/" + std::to_string(waves));
    const bool passed = phase == HuntingPointVo::PASSED;
    passed_->setVisible(passed && !boss);
    saodangButton->setVisible(map && passed && boss);
    zhandouButton->setVisible(map && (phase == HuntingPointVo::CURRENT || (passed && boss)));
}

void AttackPointListScrollPanel::initDataList(const HuntingPointModel::Points& stages) {
    for (std::size_t i = 0; i < stages.size(); ++i) {
        AttackPointListScrollCell* row = nullptr;
        if (i < children().size()) {
            row = static_cast<AttackPointListScrollCell*>(children()[i].get());
        } else {
            row = addChild(make<AttackPointListScrollCell>(static_cast<int>(i)));
            row->setY(AttackPointListScrollCell::PITCH * static_cast<float>(i));
        }
        row->importHuntingData(stages[i]);
    }
    while (children().size() > stages.size()) children().back()->dispose();

    if (!children().empty() && GuiderModel::checkCurrentGuiderCode(FIGHT_CODE)) {
        auto* const first = static_cast<AttackPointListScrollCell*>(children().front().get());
        first->addGuiderMc(first->zhandouButton);
    }
    sizeChanged();
}

// ---- the window

// clang-format off
const Layout MapPointDetailWindow::LAYOUT{"ui_huntingGround_new1_gpu", {
    slice("fullscreenRedBackImage", {10, 10, WIDE - 20, HIGH - 20}),
    slice("centerDarkImage", {28, 26, 636, 400}),
    control<ZenkaScroller>({40, 34}, ROWS_WIDTH, ROWS_HEIGHT).as(&MapPointDetailWindow::rows_),
    control<MiniLoader>({151, 142}, 390.f, 260.f).as(&MapPointDetailWindow::ground_),
    label({0, -34, WIDE}, {.size = 26, .colour = 0xffd890, .align = Align::CENTER, .outline = 2, .outlineColour = 0x4c1a14})
        .named("stageName").as(&MapPointDetailWindow::name_),
    text("BOSS奖励", {56, 463}, {.size = 22, .colour = 0xffd890, .outline = 2, .outlineColour = 0x4c1a14})
        .as(&MapPointDetailWindow::bossReward_),
    control<ZenkaScroller>({184, 434}, DROPS_WIDTH, DROPS_HEIGHT).as(&MapPointDetailWindow::drops_),
    slice("fullscreenBorderImage", {0, 0, WIDE, HIGH}).untouchable(),
}};
// clang-format on

MapPointDetailWindow::MapPointDetailWindow() {
    build(LAYOUT);
    centre(WIDE, HIGH);
    rows_->vPageSize = AttackPointListScrollCell::PITCH;
    rows_->setSrc(list_);
    drops_->hScrollEnabled = true;
    drops_->vScrollEnabled = drops_->hScrollVisible = false;
    drops_->hPageSize = DROP_PITCH;
}

void MapPointDetailWindow::initData(int region, int point, const HuntingPointModel::Points& stages) {
    mapID = region, pointID = point, huntingPointList = stages;
    list_->initDataList(stages);
    rows_->goToVPage(0, false);
    showDrops(stages.empty() ? 0 : stages.back()->id);
    const HuntingPointNameVO* const named =
        StaticInfoManager::getInstance()->HuntingPointNameDic[std::to_string(region) + "-" + std::to_string(point)];
    name_->setText(named ? named->huntingPointName : "");
    showPlace(stages.size() == 1 ? BattleMapConfigData::battleMapConfigDataMap()[stages.front()->id].get() : nullptr);
}

// A stage that stands alone has room to show where it is fought.
void MapPointDetailWindow::showPlace(const BattleMapConfigData* map) {
    ground_->unload();
    if (map) ground_->load(battleMapUrl(map->backgroundPicName + ".jpg"));
}

void MapPointDetailWindow::showDrops(int stage) {
    const auto strip = make<BaseScrollPanel>();
    for (const BattleVO* const drop : StaticInfoManager::getInstance()->getBattleWaveArr(stage)) {
        ItemIcon* const icon = strip->addChild(make<ItemIcon>());
        icon->setX(DROP_PITCH * static_cast<float>(strip->children().size() - 1));
        const BaseItemInfo* const item = StaticInfoManager::getInstance()->findBaseItemInfo(drop->item_id);
        icon->setItem(item);
        icon->name = "drop" + std::to_string(drop->item_id);
        if (item && !item->jump_guide.empty())
            icon->onItemDetailsInfoClickHandler = bind(&MapPointDetailWindow::onGoGet);
    }
    bossReward_->setVisible(!strip->children().empty());
    drops_->setSrc(strip);
    drops_->goToHPage(0, false);
}

void MapPointDetailWindow::onGoGet(const BaseItemInfo* item, bool& closes) {
    JumpConnection::jump(item->jump_guide);
    closes = true;
}

// ---- what a stage's buttons do

AttackPointListScrollCellMediator::AttackPointListScrollCellMediator() {
    listen(view->zhandouButton, GpuReelButton::MOUSE_CLICK, &AttackPointListScrollCellMediator::onFight);
    listen(view->saodangButton, GpuReelButton::MOUSE_CLICK, &AttackPointListScrollCellMediator::onSweep);
}

void AttackPointListScrollCellMediator::onFight() {
    if (guiderModel->checkCurrentGuiderCode(FIGHT_CODE)) {
        GuiderModel::nextFlag();
        view->removeGuiderMC();
    }
    const HuntingPointVo& stage = *view->huntingPointVo;
    const UserVo& user = *userModel->userVo();
    if (user.userLv < stage.need_level) {
        INeedPowerWindow* const window = SYS::apps->addChild(make<INeedPowerWindow>());
        window->update(stage.need_level);
        return window->showFromRight();
    }
    if (stage.point_type == BOSS && backpackModel->isFull()) return tell(_lang("Hunting_backpack_ts"));
    if (user.physicalValue < SaoDangSelectorView::STAMINA) return tell("体力值不足");
    huntingPointModel->enterToBattle(stage);
}

void AttackPointListScrollCellMediator::onSweep() {
    if (userModel->userVo()->physicalValue < SaoDangSelectorView::STAMINA) return tell("体力值不足");
    const auto window = make<SaoDangSelectorView>();
    window->injectData(view->huntingPointVo);
    SYS::apps->addChild(window)->showFromRight();
}

}   // namespace zenka
