#include "game/farm/newplantview.h"

#include "game/common/zenkaconfig.h"
#include "game/farm/bugabooevent.h"
#include "game/farm/bugaboomodel.h"
#include "game/farm/farmreward.h"
#include "game/farm/onefieldview.h"
#include "game/farm/plantoperateboard.h"
#include "game/player/openmanager.h"
#include "game/player/usermodel.h"
#include "game/resources/languagemanager.h"
#include "game/resources/paster.h"
#include "game/tables/staticinfomanager.h"
#include "game/tables/town.h"
#include "game/ui/itemicon.h"
#include "game/ui/pointoutfloatflash.h"
#include "game/ui/processbar.h"
#include "game/ui/tooltip.h"

namespace zenka {

using namespace layout;

namespace {

constexpr int ROW = 5, VIP_FIELDS = 21;   // fields in one; the VIP benefit that brings those beyond the paid ones
constexpr float PITCH = 110, BAR = 150;
constexpr Point ROWS[] = {{396, 379}, {318, 283}, {238, 203}};   // of the first field in each; the front one first
const TextStyle NUMBER{.size = 20, .align = Align::CENTER, .outline = 2};

std::string currencyOf(int type) {
    return type == FarmReward::GOLD      ? "金币"
           : type == FarmReward::COUPONS ? "银锭"
           : type == FarmReward::INGOTS  ? "元宝"
                                         : "--";
}

}   // namespace

// clang-format off
const Layout NewPlantView::LAYOUT{"ui_plant_gpu", {
    group({5, 5}, {
        image("PlantMainBG", {}).as(&NewPlantView::background).named("farmland"),
        clip("mansterSB", {38, 38}).as(&NewPlantView::pest_),
        clip("monsterhurt", {38, 38}).as(&NewPlantView::hurtPest_).hidden(),
        label({37, 172, BAR}, NUMBER).as(&NewPlantView::pestLevel_),
        control<ZenkaProcessBarComponent>({37, 200}, BAR, 0.f, "process1BarImage").as(&NewPlantView::pestBar_),
        label({37, 202, BAR}, {.size = 15, .align = Align::CENTER, .outline = 2}).as(&NewPlantView::pestExp_),
        button("yButton", {26, 228}).as(&NewPlantView::yButton),
        button("jButton", {112, 228}).as(&NewPlantView::jButton),
        label({72, 262, 40}, NUMBER).as(&NewPlantView::free_).untouchable(),
        label({158, 262, 40}, NUMBER).as(&NewPlantView::paid_).untouchable(),
        clip("cat", {812, 62}).as(&NewPlantView::cat_),
        clip("shuojiaoAnimation", {800, 62}).as(&NewPlantView::sleepingCat_).hidden(),
        label({790, 36, 150}, NUMBER).as(&NewPlantView::sleep_).hidden(),
        button("feedButton", {862, 188}).as(&NewPlantView::feedButton),
        button("shouhuoButton", {862, 188}).as(&NewPlantView::shouhuoButton).hidden(),
        label({800, 210, 62}, NUMBER).as(&NewPlantView::fed_),
    }).named("field"),
}};
// clang-format on

void NewPlantView::$createChildren() {
    build(LAYOUT);
    Display* const ground = containerSprite->child("field");
    ground->setClip({0, 0, 950, 560});
    pest_->rate = cat_->rate = 8;
    hurtPest_->rate = 16, hurtPest_->loop = false;
    listen(hurtPest_, FrameClip::END, &NewPlantView::onHurtOver);
    ToolTip::getInstance()->setTip<GpuHtmlTootip>(pest_, {.tooltip = _lang("bugaboo_glod_box"), .width = 400});

    // Nearer rows cover those behind them, and the seeds cover all.
    fields_.resize(ROW * std::size(ROWS));
    for (std::size_t row = std::size(ROWS); row-- > 0;)
        for (int i = 0; i < ROW; ++i) {
            const auto field = ground->addChild(make<OneFieldView>());
            field->moveTo(ROWS[row].x + PITCH * static_cast<float>(i), ROWS[row].y);
            fields_[row * ROW + static_cast<std::size_t>(i)] = field;
        }
    ground->addChild(make<PlantOperateBoardView>())->setX(5);
    mark_ = make<Image>(LayoutPictures("ui_plant_gpu").texture("PlantSelectedEffect0000"));
}

void NewPlantView::showUI(const PlantModel::Fields& fields) {
    for (const auto& field : fields) fields_.at(static_cast<std::size_t>(field->index - 1))->importVo(field.get());
}

void NewPlantView::showMark(unsigned field) {
    index_ = field;
    mark_->moveTo(-10, -8);
    fields_.at(field - 1)->placeSp->addChild(mark_);
}

void NewPlantView::hiddenAllToolTip() { ToolTip::getInstance()->hiddenAll(); }

// ---- The pest

void NewPlantView::updateBugaboo(BugabooVO& pest) {
    const auto show = [](GpuReelButton* button, Label* count, int left) {
        button->setEnabled(left > 0);
        count->setText(left > 0 ? std::to_string(left) : "");
    };
    show(yButton, free_, pest.freeTimes);
    show(jButton, paid_, pest.vipTimes);
    pestLevel_->setText("LV " + std::to_string(pest.level));
    pestBar_->setPercent(pest.maxExp > 0 ? static_cast<float>(pest.curExp) / static_cast<float>(pest.maxExp) : 0);
    pestExp_->setText(std::to_string(pest.curExp) + "/" + std::to_string(pest.maxExp));
    flySeeds(std::exchange(pest.seedList, {}));   // once
}

void NewPlantView::daDouDou() {
    pest_->setVisible(false);
    hurtPest_->setVisible(true);
    hurtPest_->setFrame(0);
    hurtPest_->playOn(stage()->clock);
}

void NewPlantView::onHurtOver() {
    hurtPest_->setVisible(false);
    pest_->setVisible(true);
}

// In an arc to the ground, where they lie for a moment, and down into the bag.
void NewPlantView::flySeeds(const std::vector<Ref<const BaseItemInfo>>& seeds) {
    constexpr float BELOW = 200, APART = 100, DROP = 30;
    const Point from{pest_->x() + pest_->width() / 2, pest_->y() + BELOW};
    Display* const ground = containerSprite->child("field");
    for (std::size_t i = 0; i < seeds.size(); ++i) {
        ItemIcon* const icon = ground->addChild(make<ItemIcon>());
        icon->loadPic(imageUrl("seed/" + seeds[i]->item_pic));
        icon->setTouchable(false);
        icon->moveTo(from.x, from.y);
        const Point end{from.x + APART * static_cast<float>(i + 1), from.y + DROP};
        const auto& flight = flights_.emplace_back(make<Animation2DQueue>(stage()->clock));
        flight->start({make<ParabolaAnimation>(icon, from, end),
                       make<GlideAnimation>(icon, 1, std::vector<To<Display>>{}),
                       make<GlideAnimation>(icon, 1.5, std::vector{toX(0), toY(660)}),
                       make<GlideAnimation>(icon, 0.5, std::vector{toAlpha(0)})},
                      bind(&NewPlantView::onLanded, Ref<Display>(icon)));
    }
}

// ---- The cat

void NewPlantView::updateFuzzlet(FuzzletVo& cat, int feedMaxCount) {
    fuzzlet_ = &cat;
    fed_->setText(std::to_string(cat.feedCount) + "/" + std::to_string(feedMaxCount));
    feedButton->setEnabled(cat.isFeed);
    const FuzzletInfo& row = *cat.info();
    const auto green = [](const auto& text) { return "<font color='#33ff33'>" + text + "</font>"; };
    ToolTip::getInstance()->setTip<GpuHtmlTootip>(
        cat_, {.tooltip = "<font>汪汪 \tLV" + std::to_string(cat.curLevel()) +
                          "<br>升级经验:" + std::to_string(cat.curExp) + "/" + std::to_string(row.need_exp) +
                          "<br>收获时将得到" + green(std::to_string(row.gains_count) + currencyOf(row.gains_type)) +
                          "和" + green(std::string("1")) + "点经验值<br>金币种植加成:" +
                          green(std::to_string(row.add_plant) + "%") + "<br>" + row.beast_des + "</font>",
               .width = 300});

    if (cat.style() != FuzzletVo::ASLEEP) {
        feedButton->setVisible(cat.style() == FuzzletVo::HUNGRY);
        shouhuoButton->setVisible(cat.style() == FuzzletVo::FULL);
    }
    const bool sleeps = cat.style() == FuzzletVo::ASLEEP;
    cat_->setVisible(!sleeps);
    sleepingCat_->setVisible(sleeps);
    sleep_->setVisible(sleeps);
    if (sleeps) {
        listen(stage()->clock, Clock::FRAME, &NewPlantView::showSleep);
        showSleep();
    } else {
        unlisten(stage()->clock, Clock::FRAME, &NewPlantView::showSleep);
    }
}

void NewPlantView::showSleep() {
    sleep_->setText(Paster::secondFormat(fuzzlet_->leftSleepTime()));
    if (fuzzlet_->style() != FuzzletVo::ASLEEP) updateFuzzlet(*fuzzlet_, FuzzletConfig::feedMaxCount);
}

// ---- Between the window and the farm

void NewPlantMediator::onResourceLoaded() {
    listen(here, PlantBoardEvent::CLICKEMPTYFIELD, &NewPlantMediator::onEmpty);
    listen(here, PlantBoardEvent::CLICKGROWTHFIELD, &NewPlantMediator::onSelected);
    listen(here, PlantBoardEvent::CLICKMATUREFIELD, &NewPlantMediator::onSelected);
    listen(here, PlantBoardEvent::CLICKLOCKFIELD, &NewPlantMediator::onLocked);
    listen(here, PlantOperateEvent::CLICKSEED, &NewPlantMediator::onSeed);
    listen(here, PlantOperateEvent::CLICKFERTILIZEITEM, &NewPlantMediator::onFertiliser);
    listen(everywhere, PlantDataEvent::UPDATEFIELD, &NewPlantMediator::refresh);
    listen(everywhere, PlantDataEvent::PLANTDATABACK, &NewPlantMediator::onData);
    listen(everywhere, PlantDataEvent::PLANTSUCCED, &NewPlantMediator::toNextField);
    listen(everywhere, PlantDataEvent::OPENFIELDSUCCED, &NewPlantMediator::toNextField);
    listen(everywhere, BugabooEvent::BUGABOO_UPDATE, &NewPlantMediator::onDriven);
    listen(everywhere, BugabooEvent::DRIVE_BUGABOO_ERROR, &NewPlantMediator::onDriveFailed);
    listen(everywhere, FzlDataEvent::INIT_PETDATA, &NewPlantMediator::onCat);
    listen(everywhere, FzlDataEvent::FEED_PET, &NewPlantMediator::onCat);
    listen(everywhere, FzlDataEvent::GET_PETEXP, &NewPlantMediator::onCollected);
    plantModel->getDataFromSever();

    listen(view->yButton, GpuReelButton::MOUSE_CLICK, &NewPlantMediator::onFreeDrive);
    listen(view->jButton, GpuReelButton::MOUSE_CLICK, &NewPlantMediator::onPaidDrive);
    listen(view->feedButton, GpuReelButton::MOUSE_CLICK, &NewPlantMediator::onFeed);
    listen(view->shouhuoButton, GpuReelButton::MOUSE_CLICK, &NewPlantMediator::onCollect);
    listen(view->background, Touch::EVENT, &NewPlantMediator::onBackground);
}

void NewPlantMediator::onData() {
    here->raise(PlantBoardEvent::SHOWUI);
    refresh();
}

void NewPlantMediator::refresh() {
    view->showUI(plantModel->fieldVector());
    selectEmpty();
    view->updateBugaboo(*bugabooModel->vo());
}

void NewPlantMediator::selectEmpty() {
    const auto& fields = plantModel->fieldVector();
    const auto empty = std::ranges::find(fields, FieldVo::EMPTY, &FieldVo::style);
    view->showMark(empty == fields.end() ? view->index() : static_cast<unsigned>((*empty)->index));
    here->raise(PlantBoardEvent::EMPTY_FIELD, empty != fields.end());
}

void NewPlantMediator::onEmpty(int field) {
    view->showMark(static_cast<unsigned>(field));
    view->hiddenAllToolTip();
}

void NewPlantMediator::onLocked(int index) {
    const FieldVo& field = *plantModel->getOneFieldByIndex(index);
    const auto& user = *userModel->userVo();
    if (index > PlantModel::PAID_FIELDS) {
        const int grade = VipHelp::needVipGrade(VIP_FIELDS, index);
        if (user.vip < grade) return tell(_lang("plant_txt0") + std::to_string(grade) + _lang("VIP_LAN_2"));
    }
    const FieldInfo* const row = field.fieldInfo();
    if (!row) return;
    if (user.userLv < row->need_level)
        return tell(_lang("plant_txt2") + std::to_string(row->need_level) + _lang("plant_txt3"));
    plantModel->sendOpenField(field);
}

void NewPlantMediator::onSeed(const std::string& id) {
    const int index = static_cast<int>(view->index());
    if (plantModel->getOneFieldByIndex(index)->style() != FieldVo::EMPTY) return tell(_lang("plant_txt6"));
    const auto* const seed = dynamic_cast<const SeedInfo*>(StaticInfoManager::getInstance()->findBaseItemInfo(id));
    if (seed && seed->need_level > userModel->userVo()->userLv) return tell(_lang("plant_txt7"));
    here->raise(PlantBoardEvent::PLANT, {index, Value(id).asInt()});
}

void NewPlantMediator::onFertiliser(const std::string& id) {
    const int index = static_cast<int>(view->index());
    if (plantModel->getOneFieldByIndex(index)->style() != FieldVo::GROWING) return tell(_lang("plant_txt8"));
    here->raise(PlantBoardEvent::FERTILIZE, {index, Value(id).asInt()});
}

void NewPlantMediator::onDriven() {
    view->daDouDou();
    view->updateBugaboo(*bugabooModel->vo());
}

void NewPlantMediator::onDriveFailed(const Value& code) {
    constexpr std::pair<int, const char*> TEXTS[] = {{Refusal::TOO_FEW_INGOTS, "SYS_ERROR_1007"},
                                                     {Refusal::NO_DRIVE_LEFT, "SYS_ERROR_1117"},
                                                     {Refusal::LEVEL_TOO_LOW, "SYS_ERROR_1002"},
                                                     {Refusal::CONDITION_NOT_MET, "SYS_ERROR_1013"}};
    for (const auto& [known, text] : TEXTS)
        if (code == known) tell(_lang(text));
}

void NewPlantMediator::onFreeDrive() { bugabooModel->requestDriveBugaboo(BugabooModel::DRIVE_METHOD_FREE); }
void NewPlantMediator::onPaidDrive() { bugabooModel->requestDriveBugaboo(BugabooModel::DRIVE_METHOD_INGOT); }

void NewPlantMediator::onCat() { view->updateFuzzlet(*fuzzletModel->cachedData(), FuzzletConfig::feedMaxCount); }

void NewPlantMediator::onCollected(const Value& reply) {
    onCat();
    constexpr std::pair<int, const char*> NAMES[] = {{FarmReward::GOLD, "SYS_COMMON_MONEY"},
                                                     {FarmReward::COUPONS, "SYS_COMMON_SCORE"},
                                                     {FarmReward::INGOTS, "zenkabi"},
                                                     {3, "zenkabi"}};
    for (const auto& [type, name] : NAMES)
        if (reply["type"] == type) tell(_lang(name) + "+" + reply["count"].asText());
}

void NewPlantMediator::onBackground(const Touch& touch) {
    if (touch.phase == Touch::Phase::ENDED) everywhere->raise(PlantDataEvent::CLICK_OTHER);
}

}   // namespace zenka
