#include "game/heroes/formationmiddlemc.h"

#include "game/common/heroqualityflag.h"
#include "game/player/heromodel.h"
#include "game/resources/htmltext.h"
#include "game/resources/moduleresourceloader.h"
#include "game/resources/resourcefacade.h"
#include "game/ui/processbar.h"

namespace zenka {

using namespace layout;

namespace {

constexpr const char *PICTURES = "formationHeroMidImages",
                     *PICTURE = "formationHeroMidImages_";   // and the hero's linkName
constexpr const char* SCREEN = "参战阵形";

ResourceVO* resourceOf(const HeroInfo& hero) {
    return ResourceMap::getInstance()->addResourceVO(PICTURE + hero.linkName, ResourceType::IMG,
                                                     imageUrl(hero.pic_mid_id), {PICTURES});
}

}   // namespace

// ---- pictures

void HeroPicture::show(const HeroInfo* hero) {
    hero_ = hero;
    const Ref<Texture> picture = ResourceFacade::getBitmapData(PICTURE + hero->linkName);
    if (picture) return setTexture(picture);
    ModuleResourceLoader::loadByResourceVOList({resourceOf(*hero)}, bind(&HeroPicture::onLoaded, hero), SCREEN);
}

void HeroPicture::onLoaded(const HeroInfo* hero) {
    if (hero == hero_.get()) show(hero);   // another one may have been chosen since
}

void HeroPicture::loadAll(const std::vector<HeroVo*>& heroes, const Callback<>& done, const Callback<>& givenUp) {
    ResourceVOList pictures;
    for (const HeroVo* hero : heroes) pictures.push_back(resourceOf(*hero->heroInfo()));
    ModuleResourceLoader::loadByResourceVOList(pictures, done, SCREEN, true, givenUp);
}

void HeroPicture::unloadAll() { ModuleResourceLoader::unloadByModule(PICTURES); }

// ---- below the picture

// clang-format off
const Layout formation::HeroDetailPanel::LAYOUT{"new_battleformation_gpu", {
    image("fightforce", {14, 12}),
    label({84, 16, 150}, {.size = 24, .outline = 1}).as(&HeroDetailPanel::fightForceLabel),
    control<ZenkaProcessBarComponent>({18, 64}, 240.f).as(&HeroDetailPanel::process),
    label({18, 66, 240}, {.size = 18, .align = Align::CENTER, .outline = 1}).as(&HeroDetailPanel::exp_),
    button("heroUpdateButton", {272, 6}).as(&HeroDetailPanel::heroUpdateButton).click(&HeroDetailPanel::onUpdate),
    button("resDetailBtn", {272, 60}).click(&HeroDetailPanel::onDetail),
}};
// clang-format on

formation::HeroDetailPanel::HeroDetailPanel() { LAYOUT.build(this); }

void formation::HeroDetailPanel::setAttribute(const HeroVo* hero) {
    if (!hero) return fightForceLabel->setText("0");
    fightForceLabel->setText(std::to_string(HeroModel::getDefenceValue({const_cast<HeroVo*>(hero)})));
    const unsigned exp = hero->exp, next = hero->exp_next_level();
    process->setPercent(static_cast<float>(exp) / static_cast<float>(next));
    exp_->setText(std::to_string(exp) + "/" + std::to_string(next));
}

// ---- the hero

// clang-format off
const Layout FormationMiddleMC::LAYOUT{"new_battleformation_gpu", {
    image("formationMiddleBackImage", {}).untouchable(),
    control<MouseIntractiveSprite>({18, 1}).named("heroPicture")
        .on(MouseIntractiveSprite::ONMOUSECLICK, &FormationMiddleMC::onDetail),
    label({52, 16, 300}, {.size = 24, .align = Align::CENTER, .outline = 1}).as(&FormationMiddleMC::title_),
    control<formation::HeroDetailPanel>({0, 400}).as(&FormationMiddleMC::heroDetail)
        .on(NewFormationEventNames::HERO_DETAIL_BUTTON_CLICK, &FormationMiddleMC::onDetail),
}};
// clang-format on

FormationMiddleMC::FormationMiddleMC() {
    constexpr float SCALE = 367.f / 340;   // the room is wider than the picture
    LAYOUT.build(this);
    picture_ = child("heroPicture")->addChild(make<HeroPicture>());
    picture_->setScale(SCALE);
}

void FormationMiddleMC::resetHeroVO(HeroVo* hero) {
    heroDetail->setAttribute(hero);
    if (!hero) return;

    picture_->show(hero->heroInfo());
    const int stars = toInt(hero->star_level());
    const std::string name = HtmlText::plain(hero->hero_name()) + (stars > 0 ? " " + std::to_string(stars) + "星" : "");
    title_->setMarkup(HtmlText::format(name, HeroQualityFlag::getColorByType(std::max(1, stars)), 24) +
                      HtmlText::format("   LV" + std::to_string(hero->level), 0xFFFF00, 24));
}

}   // namespace zenka
