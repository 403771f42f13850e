#include "game/heroes/attributevaluepanel.h"

#include "game/resources/htmltext.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/processbar.h"
#include "game/ui/zenkascroller.h"

namespace zenka {

using namespace layout;

namespace {

constexpr Colour CAPTION = 0xFFFCA2, SKILL = 0xFF6600;
constexpr TextStyle TITLE{.size = 20, .colour = 0xFFBE20}, TEXT{.size = 18}, CAPTIONS{.size = 18, .colour = CAPTION};

struct Row {
    float x, y;
    const char* caption;
    HeroVo::Attribute attribute;
    int HeroInfo::*base = nullptr;   // what is known of it before he is the player's
    const char* note = "";
};
constexpr Row ROWS[] = {{21, 506, "生命", HeroVo::SHENGMING, &HeroInfo::physique, "(影响英雄生命值)"},
                        {21, 538, "神勇", HeroVo::BRAVE, &HeroInfo::brave, "(影响暴伤和守护)"},
                        {21, 570, "幸运", HeroVo::WISDOM, &HeroInfo::wisdom, "(影响暴击和韧性)"},
                        {21, 602, "机敏", HeroVo::AGILE, &HeroInfo::agile, "(影响命中和闪避)"},
                        {21, 634, "力量", HeroVo::STRENGTH, &HeroInfo::strength, "(影响攻击和防御)"},
                        {21, 666, "体质", HeroVo::PHYSIQUE, &HeroInfo::physique, "(影响生命和破甲)"},

                        {18, 780, "攻击", HeroVo::GONGJI},
                        {155, 780, "命中", HeroVo::MINGZHONG},
                        {18, 812, "暴击", HeroVo::BAOJI},
                        {155, 812, "暴伤", HeroVo::BISHA},
                        {18, 844, "破甲", HeroVo::POJIA},
                        {155, 844, "攻击速度", HeroVo::GONGJISUDU},
                        {18, 876, "攻击距离", HeroVo::GONGJIFANGWEI},

                        {18, 958, "防御", HeroVo::WUFANG},
                        {155, 958, "闪避", HeroVo::SHANBI},
                        {18, 990, "韧性", HeroVo::RENXING},
                        {155, 990, "守护", HeroVo::GEDANG}};
constexpr float NOTES = 148, LENGTH = 1046;

float share(double rating) { return std::isnan(rating) ? 0 : static_cast<float>(rating / 10); }

std::string skill(const std::string& name, const std::string& text) {
    return HtmlText::format(name, SKILL, 18) + HtmlText::format(text, WHITE, 18);
}

}   // namespace

// clang-format off
const Layout AttributeValuePanel::LAYOUT{{
    slice("heroInfoBackImage", {0, 0, 322, 440}),
    control<ZenkaScroller>({5, 17}, 312.f, 407.f).named("scroller"),
}};

const Layout AttributeValuePanel::SHEET{{
    text("[能力值]", {21, 10}, TITLE),
    text("单体", {21, 44}, CAPTIONS),
    control<ZenkaProcessBarComponent>({67, 43}, 232.f, 0.1f, "process4BarImage").as(&AttributeValuePanel::single_),
    text("群攻", {21, 71}, CAPTIONS),
    control<ZenkaProcessBarComponent>({67, 70}, 232.f, 0.1f, "process3BarImage").as(&AttributeValuePanel::group_),
    text("控制", {21, 98}, CAPTIONS),
    control<ZenkaProcessBarComponent>({67, 97}, 232.f, 0.1f, "process1BarImage").as(&AttributeValuePanel::control_),
    image("line", {26, 127, 270}),

    text("[英雄描述]", {21, 135}, TITLE),
    label({21, 164, 284}, TEXT).as(&AttributeValuePanel::remark_),
    image("line", {26, 253, 270}),

    text("[技能描述]", {21, 260}, TITLE),
    image("heroSkillIconXuQi", {13, 292}),
    label({83, 292, 226}, TEXT).as(&AttributeValuePanel::charged_),
    image("heroSkillIconJiNeng", {13, 384}),
    label({83, 384, 226}, TEXT).as(&AttributeValuePanel::big_),
    image("line", {26, 470, 270}),

    text("[基础属性]", {21, 478}, TITLE),
    text("注:所有属性均会影响技能伤害", {54, 708, 245}, {.size = 14, .align = Align::RIGHT}),
    image("line", {26, 743, 270}),
    text("[攻击能力]", {21, 750}, TITLE),
    image("line", {26, 920, 270}),
    text("[防御能力]", {21, 928}, TITLE),
    quad(0, {0, LENGTH - 1, 1, 1}).hidden(),   // the sheet ends here
}};
// clang-format on

AttributeValuePanel::AttributeValuePanel() : sheet_(make<BaseScrollPanel>()) {
    LAYOUT.build(this);
    SHEET.build(this, sheet_);
    for (const Row& row : ROWS) {
        values_.push_back(sheet_->addChild(make<Label>("", TEXT)));
        values_.back()->moveTo(row.x, row.y);
        sheet_->addChild(make<Label>(row.note, TEXT))->moveTo(NOTES, row.y);
    }
    static_cast<ZenkaScroller*>(child("scroller"))->setSrc(sheet_);
}

void AttributeValuePanel::update(const HeroVo* hero, const HeroInfo& info) {
    single_->setPercent(share(info.attack_g_t));
    group_->setPercent(share(info.defense_g_t));
    control_->setPercent(share(info.control_g_t));
    remark_->setMarkup(info.remark);
    charged_->setMarkup(skill(info.s_attack, info.s_attack_info));
    const HeroSkillInfo* const big = StaticInfoManager::getInstance()->getHeroSkillInfoBySkillID(info.bigeffectId);
    big_->setMarkup(big ? skill(big->skill_name, big->skill_desc) : "");

    for (std::size_t i = 0; const Row& row : ROWS) {
        const std::string value = hero       ? std::to_string(hero->attribute(row.attribute))
                                  : row.base ? std::to_string(info.*row.base)
                                             : "—";
        values_[i++]->setMarkup(HtmlText::format(row.caption, CAPTION, 18) + " " + value);
    }
}

}   // namespace zenka
