#include "game/town/lifetreeview.h"

#include "game/player/usermodel.h"
#include "game/resources/paster.h"
#include "game/tables/staticinfomanager.h"
#include "game/tables/town.h"
#include "game/town/buildevent.h"
#include "game/town/buildmodel.h"
#include "game/town/buildqueueview.h"
#include "game/ui/efficttool.h"
#include "game/ui/zenkascroller.h"

namespace zenka {

using namespace layout;

namespace {

constexpr const char* NAMES[] = {"生命之树", "精灵大厅", "税务小站", "英灵祭台", "明星学院", "神秘空间",
                                 "神兽大殿", "粉丝楼",   "星光池",   "矮人矿洞", "星象图腾"};
constexpr float COLUMN = 428.95f, BUILDING_LINE = 168;

}   // namespace

// ---- One building

// clang-format off
const Layout BuildItemSprite::LAYOUT{"new_lifetree_gpu", {
    image("BuildAreaBG", {}),
    image("BuildNameBg", {130, 12}),
    control<Image>({20, 36}).as(&BuildItemSprite::picture_),
    label({142, 20, 170}, {.size = 20, .colour = 0xFFFF00, .wraps = false, .outline = 1}).as(&BuildItemSprite::name_),
    label({300, 20, 90}, {.size = 20, .colour = 0xFFFF00, .align = Align::RIGHT, .outline = 1}).as(&BuildItemSprite::level_),
    label({132, 66, 180}, {.size = 18, .colour = 0x301400, .wraps = false}).as(&BuildItemSprite::cost_),
    label({132, 96, 180}, {.size = 18, .colour = 0x301400, .wraps = false}).as(&BuildItemSprite::time_),
    button("UpgradeBtn", {296, 92}).as(&BuildItemSprite::upgradeBtn),
}};
// clang-format on

BuildItemSprite::BuildItemSprite(BuildVo* building) : data(building) { LAYOUT.build(this); }

std::string BuildItemSprite::builderName(int type) {
    return type >= 1 && type <= std::ssize(NAMES) ? NAMES[type - 1] : "";
}

void BuildItemSprite::update(int treeCap, int otherCap, bool blink) {
    const BuildingInfo& row = *data->buildInfoVo();
    name_->setText(builderName(data->buildType));
    const std::string level = "LV" + std::to_string(data->buildLevel);
    if (blink) EffictTool::textEffict1(level_, level);
    else level_->setText(level);
    cost_->setText("需要:" + Paster::parseBigNumber(row.upgrade_need_money) + "金币");
    time_->setText("耗时:" + Paster::secondFormat(toInt(row.upgrade_need_time)));

    const int number = data->buildType - 1;
    picture_->setTexture(
        LayoutPictures("new_lifetree_gpu")
            .texture(std::string("BuilderIcon00") + (number < 10 ? "0" : "") + std::to_string(number)));
    upgradeBtn->setEnabled((data->buildType == BuildVo::LIFE_TREE ? treeCap : otherCap) > data->buildLevel);
}

// ---- All of them

// clang-format off
const Layout LifeTreeView::LAYOUT{"new_lifetree_gpu", {
    image("DuilieBG", {30, 24}),
    control<BuildQueueView>({56, 32}).named("queues"),
    image("FenggeLine", {30, 150}),
    control<ZenkaScroller>({52, 158}, 882.f, 395.f).as(&LifeTreeView::buildList_),
}};
// clang-format on

void LifeTreeView::createBuildItem(const std::vector<Ref<BuildVo>>& buildings, int treeCap, int otherCap) {
    itemList_.clear();
    const auto list = make<List>(List::Lines{.pitch = BUILDING_LINE, .cells = 2, .cellPitch = COLUMN});
    for (const Ref<BuildVo>& building : buildings) {
        const auto item = itemList_.emplace_back(make<BuildItemSprite>(building.get()));
        item->name = "building" + std::to_string(building->buildType);
        item->upgradeBtn->name = "upgrade" + std::to_string(building->buildType);
        item->update(treeCap, otherCap);
        listenWith(item->upgradeBtn, GpuReelButton::MOUSE_CLICK,
                   boundFor<>(bind(&LifeTreeView::onUpgrade, building.get())), false, {});
        list->add(item);
    }
    buildList_->setSrc(list);
}

// ---- Between the window and the town

void LifeTreeMediator::onResourceLoaded() {
    listen(view, LifeTreeView::UPGRADE, &LifeTreeMediator::onUpgrade);
    listen(everywhere, BuildEvent::BUILD_UPDATE, &LifeTreeMediator::onUpgraded);
    view->createBuildItem(buildModel->buildVect(), cap(), cap());
}

int LifeTreeMediator::cap() const {
    const int each = std::max(1, StaticInfoManager::getInstance()->getContantValueByType("LEVELS_PER_BUILDING_LEVEL"));
    return userModel->userVo()->userLv / each + 2;
}

void LifeTreeMediator::onUpgrade(BuildVo& building) {
    buildModel->sendUpBuildingMsg({{"buildType", building.buildType},
                                   {"userBuildingId", building.userBuildingId},
                                   {"useMoney", building.buildInfoVo()->upgrade_need_money}});
}

void LifeTreeMediator::onUpgraded(const BuildVo& building) {
    for (const auto& item : view->itemList()) item->update(cap(), cap(), item->data.get() == &building);
}

}   // namespace zenka
