#include "game/recruit/pubherolist.h"

#include "game/common/heroqualityflag.h"
#include "game/common/zenkaconfig.h"
#include "game/resources/htmltext.h"
#include "game/ui/layout.h"

namespace zenka {

using namespace layout;

namespace {
constexpr int MOST_STARS = 5, COLUMNS = 2;
constexpr float ACROSS = 441, DOWN = 148, GAP = DOWN - HeroItem::HEIGHT, AROUND_LINE = 20;
}   // namespace

HeroItem::HeroItem(const PubListHeroVO& entry) : heroVO(entry) {
    const HeroInfo& info = *entry.heroInfo;
    HeroVo* const hero = entry.heroVO.get();
    name = "hero" + info.hero_id;
    // clang-format off
    Layout{"base_ui2_gpu", {
        still("heroListCellBackMovie", {}).from("base_ui3_gpu").named("back"),
        control<HeroQualityIcon>({24, 24}).named("head").untouchable(),
        clip("HeroEffectMC", {8, 6}).from("base_effect_gpu").named("ready").untouchable().hidden(),
        image("heroTypeImg_zhu", {20, 18}).named("lead").hidden(),
        label({120, 28, 250}, {.size = 22, .align = Align::CENTER, .outline = 1}).named("name"),
        label({120, 72, 250}, {.size = 20, .align = Align::CENTER}).named("souls"),
        image("keshenxingImage", {26, 100}).named("canRise").hidden(),
        image("tagHeroMax", {26, 100}).named("highest").hidden(),
    }}.build(this);
    // clang-format on
    back_ = static_cast<FrameClip*>(child("back"));

    auto& head = static_cast<HeroQualityIcon&>(*child("head"));
    head.changeHeroHead(imageUrl(info.icon_id));
    head.levelLabel->setMarkup("LV " + std::to_string(hero ? unsigned(hero->level) : 1));
    const int stars = hero ? toInt(hero->star_level()) : 0;
    if (hero) head.setStarNum(stars);
    child("lead")->setVisible(info.lead_role == 1);
    static_cast<Label&>(*child("name")).setText(hero ? hero->hero_name() : info.hero_name);
    static_cast<Label&>(*child("name"))
        .setColour(HeroQualityFlag::COLCORARR[static_cast<std::size_t>(std::clamp(stars, 0, 8))]);

    const HeroStarInfo* const next = hero ? hero->heroStarInfo() : info.heroStarInfo();
    const double has = info.soulCount(), needs = next ? next->up_soul_count : 0;
    const bool isHighest = hero && stars >= MOST_STARS;   // and needs no more of them
    static_cast<Label&>(*child("souls"))
        .setMarkup(HtmlText::format("英雄结晶：", 0xFFD890, 20) +
                   HtmlText::format(numberText(has) + (isHighest ? "" : "/" + numberText(needs)),
                                    has < needs ? 0xFF0033 : 0x68CD03, 20));
    const bool canRise = hero && !isHighest && has >= needs;
    child("ready")->setVisible(canRise);
    child("canRise")->setVisible(canRise);
    child("highest")->setVisible(isHighest);
}

void PubHeroListPanel::createList(const std::vector<PubListHeroVO>& entries) {
    removeChildren();
    entries_ = entries;
    const float line = add(entries, true, 0) + AROUND_LINE;
    Layout{"new_pub_gpu", {image("heroLine", {0, line})}}.build(this);
    add(entries, false, line + children().back()->height() + AROUND_LINE);
    sizeChanged();
}

// They come first.
HeroItem* PubHeroListPanel::getHeroItemByIndex(std::size_t index) const {
    auto* const cell = index < children().size() ? dynamic_cast<HeroItem*>(children()[index].get()) : nullptr;
    return cell && cell->heroVO.heroVO ? cell : nullptr;
}

float PubHeroListPanel::add(const std::vector<PubListHeroVO>& entries, bool owned, float top) {
    int count = 0;
    for (std::size_t i = 0; i < entries.size(); ++i) {
        if (bool(entries[i].heroVO) != owned) continue;
        HeroItem* const cell = addChild(make<HeroItem>(entries[i]));
        cell->moveTo(ACROSS * static_cast<float>(count % COLUMNS), top + DOWN * static_cast<float>(count / COLUMNS));
        listenWith(cell, HeroItem::ONMOUSECLICK, boundFor<>(bind(&PubHeroListPanel::onTap, static_cast<int>(i))), false,
                   {});
        ++count;
    }
    return top + DOWN * static_cast<float>((count + COLUMNS - 1) / COLUMNS) - GAP;
}

}   // namespace zenka
