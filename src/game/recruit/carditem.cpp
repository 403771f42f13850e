#include "game/recruit/carditem.h"

#include "game/resources/htmltext.h"
#include "game/resources/paster.h"
#include "runtime/display/motion.h"

namespace zenka {

using namespace layout;

namespace {

constexpr float FACE = 439, BACK = FACE + 5;
constexpr Rect SIGHT{4, 15, 292, FACE};
const TextStyle WAIT{.size = 20, .align = Align::CENTER, .outline = 1};
constexpr const char* SURE_GAINS[] = {"十连抽必得蓝色物品", "十连抽必得紫色物品", "十连抽必得金色物品"};

}   // namespace

PriceTag::PriceTag(float width) : width_(width) {
    Layout{"base_ui2_gpu",
           {still("mcPrice", {}).as(&PriceTag::sign_),
            label({}, {.size = 24, .colour = 0xfff0b8, .outline = 2}).as(&PriceTag::text_)}}
        .build(this);
}

void PriceTag::show(const PubVo& pool, const std::string& price) {
    if (pool.costMoneyOne() > 0) sign_->setFrame(0);
    if (pool.costOmoneyOne() > 0) sign_->setFrame(1);
    text_->setText(price);
    constexpr float SIGN = 44;
    const float left = std::max(0.f, (width_ - SIGN - text_->textWidth()) / 2);
    sign_->setX(left);
    text_->moveTo(left + SIGN, (sign_->height() - text_->textHeight()) / 2);
}

CardItem::CardItem(int index) {
    const std::string id = std::to_string(index);
    name = "card" + id;
    // clang-format off
    Layout{"new_pub_gpu", {
        image("card" + id, {}),
        group({SIGHT.x, SIGHT.y}, {group({}, {
            image("box" + id, {2, 47}),
            label({0, 294, 292}, WAIT).as(&CardItem::txtLeftTime),
            control<PriceTag>({0, 323}, 292.f).as(&CardItem::price_),
            button("btnCardCall" + id, {61, 371}).as(&CardItem::btnCall).click(&CardItem::slide, true),
            button("btnUp", {91, BACK + 51}).click(&CardItem::slide, false).named("btnUp" + id),
            control<PriceTag>({0, BACK + 112}, 292.f).as(&CardItem::priceOne_),
            label({0, BACK + 154, 292}, WAIT).as(&CardItem::txtLeftTime1),
            button("btnCallOne", {66, BACK + 185}).as(&CardItem::btnCallOne).click(&CardItem::callOne).named("btnCallOne" + id),
            control<PriceTag>({0, BACK + 282}, 292.f).as(&CardItem::priceTen_),
            label({0, BACK + 324, 292}, {.size = 20, .colour = 0xf0c8ff, .align = Align::CENTER, .outline = 1}).as(&CardItem::txtCallTip),
            button("btnCallTen", {66, BACK + 355}).click(&CardItem::callTen).named("btnCallTen" + id),
        }).as(&CardItem::faces_)}).named("sight"),
    }}.build(this);
    // clang-format on
    child("sight")->setClip({0, 0, SIGHT.width, SIGHT.height});
    txtCallTip->setText(SURE_GAINS[index - 1]);
}

std::string CardItem::priceOfOne(const PubVo& pool) {
    if (pool.leftCountFree() > 0) return "免费" + std::to_string(pool.leftCountFree()) + "次";
    return std::to_string(pool.costOmoneyOne() > 0 ? pool.costOmoneyOne() : pool.costMoneyOne());
}

std::string CardItem::priceOfTen(const PubVo& pool) {
    return std::to_string(pool.costOmoneyOne() > 0 ? pool.costOmoneyTen() : pool.costMoneyTen());
}

void CardItem::setData(PubVo* pool) {
    if (!pool) return;
    vo_ = pool;
    priceTen_->show(*pool, priceOfTen(*pool));
    updateFreeCount();
    updateCdTime();
}

void CardItem::updateCdTime() {
    if (!vo_) return;
    const std::string wait =
        HtmlText::format(Paster::reventTime(vo_->cdTime()), 0xFFCC00, 20) + HtmlText::format("后免费", 0xFFFFFF, 20);
    for (Label* line : {txtLeftTime, txtLeftTime1}) {
        line->setMarkup(wait);
        line->setVisible(!vo_->isFull());
    }
}

void CardItem::updateFreeCount() {
    if (!vo_) return;
    for (PriceTag* tag : {price_, priceOne_}) tag->show(*vo_, priceOfOne(*vo_));
    updateCdTime();
}

void CardItem::slide(bool toBack) {
    constexpr double HASTE = 0.6;   // ten lamps come to lie where one tap has just been
    faces_->setTouchable(false);
    stage()->clock->after(HASTE, bind(&CardItem::onRest));
    stage()->clock->tween(faces_, 0.3, {toY(toBack ? -BACK : 0)},
                          {.takeOver = true, .then = toBack ? Callback<>(bind(&CardItem::onBack)) : Callback<>()});
}

}   // namespace zenka
