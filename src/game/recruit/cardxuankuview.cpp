#include "game/recruit/cardxuankuview.h"

#include "game/common/heroqualityflag.h"
#include "game/common/sys.h"
#include "game/common/zenkaconfig.h"
#include "game/common/zenkastage.h"
#include "game/recruit/carditem.h"
#include "game/resources/soundmanager.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/itemicon.h"
#include "runtime/display/motion.h"

#include <numbers>

namespace zenka {

using namespace layout;

namespace {

constexpr const char* ATLAS = "new_pub_gpu";
constexpr float TURN = 6 * std::numbers::pi_v<float> / 180;   // of the rays, in each frame
constexpr int SHOWN_IN_ROW = 5;
constexpr float COLUMN = 110, ROW = 140, LAMP_Y = 110;

float middleX() { return screenWidth() / 2; }
float middleY() { return screenHeight() / 2; }

// A picture that turns or grows about its middle.
Image* centred(Display* parent, const char* name, float scale) {
    Image* const image = parent->addChild(make<Image>(LayoutPictures(ATLAS).texture(name)));
    image->setPivot(image->width() / 2, image->height() / 2);
    image->setScale(scale);
    image->setTouchable(false);
    return image;
}

FrameClip* playOnce(Display* parent, const char* name, float scale) {
    FrameClip* const clip = parent->addChild(make<FrameClip>(LayoutPictures(ATLAS).textures(name), false));
    clip->setPivot(clip->width() / 2, clip->height() / 2);
    clip->setScale(scale);
    clip->setTouchable(false);
    clip->rate = 20;
    clip->playOn(SYS::STAGE->stage()->clock);
    return clip;
}

Ref<Quad> darkness(float alpha) {
    const auto quad = make<Quad>(screenWidth(), screenHeight(), Colour(0));
    quad->setAlpha(alpha);
    return quad;
}

}   // namespace

// ---- One hero

ShowNewHeroPanel::ShowNewHeroPanel(const HeroInfo* hero, const std::string& exchange) : hero_(hero) {
    name = "newHero";
    addChild(make<Quad>(2000.f, 2000.f))->moveTo(-1000, -1000);
    children().front()->setAlpha(0);
    rays_ = centred(this, "GetHeroBack1", 2.5f);
    playOnce(this, "getHeroStartMovie", 2.5f);
    const auto picture = make<MiniLoader>(340.f, 370.f);
    picture->load(imageUrl(hero->pic_mid_id));
    picture->setPivot(170, 185);
    picture->setScale(0);
    picture_ = addChild(picture);
    words_ = addChild(make<Display>());
    words_->setAlpha(0);
    centred(words_, "getHeroTitle", 1)->moveTo(0, -228);
    centred(words_, "getHeroTitle3", 1)->moveTo(0, 214);
    const auto write = [this](const std::string& text, float y, int size, Colour colour) {
        const auto label =
            make<Label>("", TextStyle{.size = size, .colour = colour, .align = Align::CENTER, .outline = 2});
        label->setLineWidth(600);
        label->setText(text);
        label->moveTo(-300, y - label->textHeight() / 2);
        words_->addChild(label);
    };
    write(hero->hero_name, 213, 34, HeroQualityFlag::getColorByType(hero->type));
    write(exchange, 264, 20, WHITE);

    SoundManager::getInstance()->playSound("get_hero");
    Clock* const clock = SYS::STAGE->stage()->clock;
    listen(clock, Clock::FRAME, &ShowNewHeroPanel::onFrame);
    clock->after(1.5, bind(&ShowNewHeroPanel::appear));
}

void ShowNewHeroPanel::onFrame() { rays_->setRotation(rays_->rotation() + TURN); }

void ShowNewHeroPanel::appear() {
    Clock* const clock = SYS::STAGE->stage()->clock;
    clock->tween(picture_, 0.3, {toScale(1)});
    clock->tween(words_, 0.3, {toAlpha(1)});
    SoundManager::getInstance()->playSound(hero_->voice);
    clock->after(0.6, bind(&ShowNewHeroPanel::appeared));
}

void ShowNewHeroPanel::onMouseClick() {
    if (std::exchange(appearing_, true)) return;
    Clock* const clock = SYS::STAGE->stage()->clock;
    clock->tween(picture_, 0.3, {toScale(0)});
    for (Display* part : {rays_, words_}) clock->tween(part, 0.3, {toAlpha(0)});
    SoundManager::getInstance()->stopSound("get_hero");
    if (!hero_->voice.empty()) SoundManager::getInstance()->stopSound(hero_->voice);
    clock->after(0.5, bind(&ShowNewHeroPanel::onGone));
}

void ShowNewHeroPanel::onGone() { raise(CLOSED); }

// ---- All of it

void CardXuankuView::showZhaoMuView(const std::vector<PubShow>& shows, PubVo* pool, bool isOne) {
    shows_ = shows;
    contentContainer->setVisible(false);
    icons_ = addChild(make<Display>());
    icons_->addChild(darkness(0.8f))->setTouchable(false);   // names are read over the lamps of the window
    lamp_ = addChild(make<Display>());
    lamp_->moveTo(middleX(), middleY());
    lamp_->setScale(1.5f);
    rays_ = centred(lamp_, "GetHeroBack1", 1.5f);
    playOnce(lamp_, "mcGetHero1", 1);
    SoundManager::getInstance()->playSound("open_box");

    // clang-format off
    Layout{"base_ui2_gpu", {
        button("BigSureButton", {}).as(&CardXuankuView::BigSureButton).hidden(),
        button(isOne ? "btnCallAgainOne" : "btnCallAgainTen", {}).as(&CardXuankuView::btnCallAgain).hidden(),
        control<PriceTag>({}, 160.f).as(&CardXuankuView::price_).hidden(),
    }}.build(this);
    // clang-format on
    price_->show(*pool, isOne ? CardItem::priceOfOne(*pool) : CardItem::priceOfTen(*pool));

    Clock* const clock = SYS::STAGE->stage()->clock;
    listen(clock, Clock::FRAME, &CardXuankuView::onFrame);
    clock->after(1.5, bind(&CardXuankuView::toTop));
}

void CardXuankuView::onFrame() { rays_->setRotation(rays_->rotation() + TURN); }

void CardXuankuView::toTop() {
    Clock* const clock = stage()->clock;
    clock->tween(lamp_, 0.3, {toY(LAMP_Y), toScale(1)});
    clock->after(0.5, bind(&CardXuankuView::showNext));
}

// What the tables lack is passed over, so that the buttons always come.
void CardXuankuView::showNext() {
    const StaticInfoManager& tables = *StaticInfoManager::getInstance();
    const auto known = [&](const PubShow& show) {
        return (show.type == PubShow::ITEM || tables.getHeroInfoByHeroId(show.heroId)) &&
               (show.type == PubShow::HERO || tables.findBaseItemInfo(show.soulId));
    };
    while (next_ < shows_.size() && !known(shows_[next_])) ++next_;
    if (next_ == shows_.size()) finish();
    else reveal();
}

void CardXuankuView::reveal() {
    const PubShow& show = shows_[next_];
    constexpr double AFTER_ITEM = 0.2, BEFORE_HERO = 0.4;
    const StaticInfoManager& tables = *StaticInfoManager::getInstance();
    std::string exchange;
    if (show.type == PubShow::HERO) {
        const HeroInfo& hero = *tables.getHeroInfoByHeroId(show.heroId);
        const auto icon = make<HeroQualityIcon>();
        icon->changeHeroHead(imageUrl(hero.icon_id));
        icon->setStarNum(show.starLevel);
        fly(icon, hero.hero_name, hero.type);
    } else {
        const BaseItemInfo& item = *tables.getBaseItemInfo(show.soulId);
        const auto icon = make<ItemIcon>();
        icon->loadPic(imageUrl(item.item_pic));
        icon->setItemNum(std::to_string(show.count));
        fly(icon, item.item_name, item.quality_colour + 1);
        if (show.type == PubShow::OWNED_HERO)
            exchange = "已经拥有该英雄，自动兑换成" + item.item_name + "*" + std::to_string(show.count);
    }
    ++next_;
    if (show.type == PubShow::ITEM) stage()->clock->after(AFTER_ITEM, bind(&CardXuankuView::showNext));
    else stage()->clock->after(BEFORE_HERO, bind(&CardXuankuView::showHero, show.heroId, exchange));
}

// From the lamp to its place among the others.
void CardXuankuView::fly(Display* icon, const std::string& name, int quality) {
    const auto label = make<Label>(
        "", TextStyle{
                .size = 18, .colour = HeroQualityFlag::getColorByType(quality), .align = Align::CENTER, .outline = 1});
    const float width = icon->width();
    label->setLineWidth(100);
    label->setText(name);
    label->moveTo(width / 2 - 50, icon->height() + 5);
    icon->addChild(label);
    icon->setTouchable(false);
    icon->moveTo(middleX() - width / 2, LAMP_Y - icon->height() / 2);
    icons_->addChild(icon);
    const auto count = static_cast<float>(shows_.size());
    const float all = shows_.size() <= SHOWN_IN_ROW ? count * 100 : 550;
    stage()->clock->tween(icon, 0.3,
                          {toX(middleX() + static_cast<float>(next_ % SHOWN_IN_ROW) * COLUMN - all / 2),
                           toY(LAMP_Y + 120 + static_cast<float>(next_ / SHOWN_IN_ROW) * ROW)});
}

void CardXuankuView::showHero(const std::string& heroId, const std::string& exchange) {
    cover_ = addChild(darkness(0.8f));
    hero_ = make<ShowNewHeroPanel>(StaticInfoManager::getInstance()->getHeroInfoByHeroId(heroId), exchange);
    hero_->moveTo(middleX(), middleY());
    addChild(hero_);
    listen(hero_, ShowNewHeroPanel::CLOSED, &CardXuankuView::onHeroClosed);
}

void CardXuankuView::onHeroClosed() {
    for (Ref<Display>* part : {&hero_, &cover_}) std::exchange(*part, nullptr)->dispose();
    showNext();
}

void CardXuankuView::finish() {
    constexpr float APART = 20, FOOT = 120;
    const float y = screenHeight() - FOOT;
    BigSureButton->setScale(btnCallAgain->height() / BigSureButton->height());
    BigSureButton->moveTo(middleX() - BigSureButton->width() - APART, y);
    btnCallAgain->moveTo(middleX() + APART, y);
    price_->moveTo(btnCallAgain->x(), y + btnCallAgain->height() + 5);
    for (Display* part : std::initializer_list<Display*>{BigSureButton, btnCallAgain, price_}) part->setVisible(true);
    raise(ALL_SHOWED);
}

void CardXuankuView::enZhaoMuView() {
    for (Display* part : std::initializer_list<Display*>{lamp_, icons_, BigSureButton, btnCallAgain, price_})
        part->setVisible(false);
    hideView();
}

}   // namespace zenka
