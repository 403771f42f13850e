#include "game/ui/itemmodule.h"

#include "game/common/heroqualityflag.h"
#include "game/common/zenkaconfig.h"
#include "game/player/attributehelp.h"
#include "game/resources/htmltext.h"
#include "game/ui/fittext.h"
#include "game/ui/miniloader.h"
#include "runtime/base/errors.h"
#include "runtime/device/program.h"

namespace zenka {

using namespace layout;

namespace {
constexpr Rect DESCRIPTION{168, 118, 283, 78};
constexpr float BUTTON_ROOM = 96;   // below the words
}   // namespace

// clang-format off
const Layout ItemDetailsPanel::LAYOUT{{
    slice("fullscreenRedBackImage", {15.5, 13.5, 459, 310}),
    slice("fullscreenBorderImage", {0, 0, WIDTH, HEIGHT}),
    slice("bgIn", {17.5, 63, 455, 135}).as(&ItemDetailsPanel::field_),
    image("line", {36, 63, 400}),
    image("line", {45, 198, 400}).as(&ItemDetailsPanel::lowerLine_),
    text("道  具", {151.5, 28.8, 187}, {.size = 24, .colour = 0xFF6C09, .align = Align::CENTER})
        .as(&ItemDetailsPanel::txtTitle),
    group({}, {
        image("BagItemBackMovie", {58.3, 92}),
        control<MiniLoader>({68.3, 103}, 64, 64).as(&ItemDetailsPanel::pic),
        label({168, 81, 295}, {.size = 22, .bold = true}).as(&ItemDetailsPanel::txtName),
        label(DESCRIPTION, {.size = 18, .lineSpacing = 4}).as(&ItemDetailsPanel::txtDesc),
    }).as(&ItemDetailsPanel::thing_),
    button("qianWangHuoQuBtn", {155, 238}).as(&ItemDetailsPanel::jumpButton).click(&ItemDetailsPanel::onJump),
}};

const Layout GemoDetailPanel::LAYOUT{{
    button("bigXueChu", {180, 238}).click(&GemoDetailPanel::onTakeOff),
}};
// clang-format on

ItemDetailsPanel::ItemDetailsPanel() {
    build(LAYOUT);
    centre(WIDTH, HEIGHT);
}

// The colours of items lie one grade above their numbers.
void ItemDetailsPanel::setData(const BaseItemInfo* item) {
    vo = item;
    if (!item) return;
    const auto gives = AttributeHelp::getAttributeArr(dynamic_cast<const EquipmentStaticInfo*>(item));
    show(item->item_pic, item->item_name, item->quality_colour + 1,
         (gives.empty() ? "" : attributeText(gives) + "<br>") + item->item_des);
}

void ItemDetailsPanel::show(const std::string& picture, const std::string& name, int quality,
                            const std::string& description) {
    pic->load(imageUrl(picture));
    txtName->setMarkup(HtmlText::format(name, HeroQualityFlag::getColorByType(quality), 22, "", true));
    txtDesc->setMarkup(description);
    fitText(txtDesc, DESCRIPTION.width, DESCRIPTION.height);
}

void ItemDetailsPanel::goesNowhere() {
    jumpButton->setVisible(false);
    field_->setHeight(field_->height() + BUTTON_ROOM);
    lowerLine_->setY(lowerLine_->y() + BUTTON_ROOM);
    thing_->setY(BUTTON_ROOM / 2);
}

void ItemDetailsPanel::onJump() {
    bool closes = false;
    std::exchange(onItemDetailsInfoClickHandler, {})(vo.get(), closes);
    if (closes) hideView();
}

void ItemDetailsPanel::hideView() {
    contentContainer->setVisible(false);
    MyWindowEffect::hideView();
}

GemoDetailPanel::GemoDetailPanel(const Callback<>& takeOff) : takeOff_(takeOff) {
    build(LAYOUT);
    jumpButton->setVisible(false);   // he has it
}

void GemoDetailPanel::onTakeOff() {
    std::exchange(takeOff_, {})();
    hideView();
}

HeroDetailPanel::HeroDetailPanel() {
    txtTitle->setText("英  雄");
    goesNowhere();
}

void HeroDetailPanel::setHero(const HeroInfo* hero) {
    hero_ = hero;
    if (hero) show(hero->icon_id, hero->hero_name, hero->type, hero->remark);
}

ItemModule* ItemModule::getInstance() { return program()->only<ItemModule>(); }

void ItemModule::initStage(Display* container) {
    if (!container_) container_ = container;
}

void ItemModule::showItem(const BaseItemInfo* item, const GoGet& goGet) {
    const auto window = make<ItemDetailsPanel>();
    window->setData(item);
    window->onItemDetailsInfoClickHandler = goGet;
    if (goGet.silent()) window->goesNowhere();
    open(window);
}

void ItemModule::showGemoItem(const BaseItemInfo* gem, const Callback<>& takeOff) {
    const auto window = make<GemoDetailPanel>(takeOff);
    window->setData(gem);
    open(window);
}

void ItemModule::showHero(const HeroInfo* hero) {
    const auto window = make<HeroDetailPanel>();
    window->setHero(hero);
    open(window);
}

void ItemModule::open(MyWindowEffect* window) {
    if (!container_) return writeTrace("请设置父容器");
    container_->addChild(window)->showFromRight();
}

}   // namespace zenka
