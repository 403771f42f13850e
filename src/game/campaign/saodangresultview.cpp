#include "game/campaign/saodangresultview.h"

#include "game/common/gameclock.h"
#include "game/common/heroqualityflag.h"
#include "game/common/zenkaconfig.h"
#include "game/ui/fittext.h"
#include "game/ui/itemicon.h"
#include "runtime/display/motion.h"

namespace zenka {

namespace {

constexpr float VIEW_WIDTH = 630, VIEW_HEIGHT = 444;
constexpr double TO_NEXT = 1.7, SLIDES = 0.8, SLIDES_TO_END = 0.5;   // seconds
constexpr float GAP = 10, CELL = 100, HERO_WIDTH = 308, HERO_HEIGHT = 54, OK_GAP = 20, OK_X = 240;
constexpr std::size_t CELLS_IN_LINE = 5, HEROES_IN_LINE = 2;
constexpr Colour TITLE = 0xffc600, CAPTION = 0xfe7901;

std::string amount(double count) { return count > 0 ? std::to_string(toInt(count)) : ""; }

Ref<ItemIcon> iconOf(const std::string& picture, const std::string& text) {
    const auto icon = make<ItemIcon>();
    icon->loadPic(picture);
    icon->setItemNum(text);
    return icon;
}

}   // namespace

using namespace layout;

// ---- a hero

AwardHeroListCell::AwardHeroListCell(const std::string& atlas, const HeroVo& hero, double exp) {
    const HeroInfo* const known = hero.heroInfo();
    const Colour quality = known ? HeroQualityFlag::getColorByType(known->type) : WHITE;
    // clang-format off
    const Layout row{atlas, {
        image("heroAwardListBack", {}),
        text(hero.hero_name(), {12, 9}, {.colour = quality, .outline = 1}).named("name"),
        text("LV " + std::to_string(hero.level), {123, 11}, {.size = 18, .outline = 1}),
        image("EXPIconImage", {180, 8}),
        text("+" + std::to_string(toInt(exp)), {234, 9}, {.colour = 0xb8f0d0, .outline = 1}),
    }};
    // clang-format on
    row.build(this);
    fitText(static_cast<Label*>(child("name")), 110, 30);   // the lead has the player's
}

// ---- the battles

void SaoDangResultList::setBattles(const std::vector<ShaoDangVO>& battles) {
    rows_ = addChild(make<Display>());
    for (const ShaoDangVO& battle : battles) add(battle, static_cast<int>(stops_.size()) + 1);
    setTouchable(false);
    setY(VIEW_HEIGHT);
    next();
}

void SaoDangResultList::put(const Ref<Display>& part, float x) {
    part->moveTo(x, length_);
    rows_->addChild(part);
    length_ += part->height() + GAP;
}

void SaoDangResultList::add(const ShaoDangVO& battle, int number) {
    stops_.push_back(length_);
    const auto title = make<Label>("第" + std::to_string(number) + "次战斗",
                                   TextStyle{.size = 24, .colour = TITLE, .align = Align::CENTER, .outline = 1});
    title->setLineWidth(VIEW_WIDTH);
    put(title);

    const TextStyle caption{.size = 24, .colour = CAPTION, .outline = 1};
    if (shows_ == HEROES) {
        put(make<Label>("获得经验", caption));
        const auto heroes = make<Display>();
        for (std::size_t i = 0; i < battle.myHerArr.size(); ++i)
            heroes->addChild(make<AwardHeroListCell>(atlas_, *battle.myHerArr[i], battle.addHeroExp))
                ->moveTo(HERO_WIDTH * static_cast<float>(i % HEROES_IN_LINE),
                         HERO_HEIGHT * static_cast<float>(i / HEROES_IN_LINE));
        if (!battle.myHerArr.empty()) put(heroes);
    }
    put(make<Label>("掉落", caption));
    addItems(battle);
    put(make<Image>(LayoutPictures(atlas_).texture("saodangLineImage")), 6);
}

void SaoDangResultList::addItems(const ShaoDangVO& battle) {
    const ZenkaConfig& config = *ZenkaConfig::getInstance();
    const auto cells = make<Display>();
    const auto addCell = [&](const Ref<ItemIcon>& icon) {
        const std::size_t place = cells->children().size();
        icon->moveTo(CELL * static_cast<float>(place % CELLS_IN_LINE),
                     CELL * static_cast<float>(place / CELLS_IN_LINE));
        cells->addChild(icon);
    };
    for (const auto& [item, count] : battle.awardItemList) {
        const auto icon = iconOf("", amount(count));
        icon->setItem(item);
        addCell(icon);
    }
    if (!battle.AddexpTxt.empty()) addCell(iconOf(config.EXP(), battle.AddexpTxt));
    if (battle.Addmoney != 0) addCell(iconOf(config.MONEY_GOLD(), amount(battle.Addmoney)));
    if (!cells->children().empty()) put(cells, 3);
}

// The next battle comes to the top of the view.
void SaoDangResultList::next() {
    if (current_ == stops_.size()) return finish();
    gameClock()->tween(this, SLIDES, {toY(std::min(-stops_[current_++], 0.f))},
                       {.ease = Ease::BACK_OUT, .takeOver = true});
    gameClock()->after(TO_NEXT, bind(&SaoDangResultList::next));
}

void SaoDangResultList::finish() {
    GpuReelButton* const ok = addChild(make<GpuZenkaReelButton>("base_ui2_gpu", "btnOk"));
    ok->name = "btnOk";
    ok->moveTo(OK_X, length_ + OK_GAP);
    listen(ok, GpuReelButton::MOUSE_CLICK, &SaoDangResultList::onOk);
    const float end = std::min(VIEW_HEIGHT - ok->y() - ok->height(), 0.f);
    gameClock()->tween(this, SLIDES_TO_END, {toY(end)},
                       {.ease = Ease::BACK_OUT, .takeOver = true, .then = bind(&SaoDangResultList::onMotionComplete)});
}

void SaoDangResultList::onMotionComplete() {
    setTouchable(true);
    raise(SAODANGMOTIONCOMPLETE);
}

// ---- the window

// clang-format off
const Layout SaoDangResultView::LAYOUT{"base_ui2_gpu", {
    slice("fullscreenRedBackImage", {10, 10, 672, 503}),
    control<ZenkaScroller>({40, 40}, VIEW_WIDTH, VIEW_HEIGHT).as(&SaoDangResultView::scroller_),
    slice("fullscreenBorderImage", {0, 0, 692, 523}).untouchable(),
}};
// clang-format on

SaoDangResultView::SaoDangResultView(const std::string& atlas, SaoDangResultList::Shows shows) {
    build(LAYOUT);
    centre(692, 523);
    const auto list = make<SaoDangResultList>(atlas, shows);
    list_ = list;
    scroller_->setSrc(list);
    listen(list_, SaoDangResultList::OK, &SaoDangResultView::onOk);
}

}   // namespace zenka
