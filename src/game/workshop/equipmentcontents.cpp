#include "game/workshop/equipmentcontents.h"

#include "game/common/heroqualityflag.h"
#include "game/player/backpackmodel.h"
#include "game/resources/htmltext.h"
#include "game/resources/paster.h"
#include "game/tables/tables.h"

namespace zenka {

using namespace layout;

namespace {

constexpr float BUTTONS = 318;

// The one whose need is shown last counts.
std::vector<StepPreview::Need> wingsNeeds(const EquipmentStaticInfo& next) {
    std::vector<StepPreview::Need> needs;
    for (const auto& [id, count] : Material::read(next.uplevel_item, next.uplevel_item_count)) {
        const BaseItemInfo* const item = tables().materialStaticInfoDic[id];
        if (!item) return {};
        const unsigned owned = BackpackModel::getBagItemCount(id);
        const std::string text = Paster::parseBigNumber(owned) + "/" + Paster::parseBigNumber(count);
        needs = {{item, HtmlText::format(text, static_cast<int>(owned) >= count ? 0x68CD03 : 0xFF0033, 18)}};
    }
    return needs;
}

// The first, the third and the second attribute, below each other.
std::array<StepPreview::Cell, 3> wingsAttributes(const EquipmentStaticInfo& row) {
    const auto all = AttributeHelp::getAttributeArr(&row);
    const bool many = all.size() >= 3;
    return {StepPreview::attribute(all), StepPreview::attribute(all, many ? 2 : 1),
            many ? StepPreview::attribute(all, 1) : StepPreview::Cell{}};
}

std::string stageTooLow(const EquipmentStaticInfo& row, int stage) {
    for (const auto& [id, other] : tables().equipStaticInfoDic)
        if (other->stage_count == stage && other->equipment_type == row.equipment_type && other->equipment_level == 0)
            return std::string("装备达到<font color='") +
                   HeroQualityFlag::HTML_COLCORARR[static_cast<std::size_t>(other->quality_colour + 1)] + "'>" +
                   other->item_name + "</font>可继续镀金";
    return "阶数不够，不能升星";
}

}   // namespace

void EquipmentContent::resetEquip(EquipmentVo* equipment) {
    equipVO = equipment;
    if (const EquipmentStaticInfo* const row = equipment ? equipment->itemInfo() : nullptr) update(*row);
}

// clang-format off
const Layout EquipmentQianghuaContent::LAYOUT{"base_ui2_gpu", {
    image("qianghuaYulanImage", {70, 10}),
    control<StepPreview>({24, 90}).as(&EquipmentQianghuaContent::preview),
    button("smallChangeButton", {16, BUTTONS}).as(&EquipmentQianghuaContent::smallChangeButton),
    button("smallXiechuButton", {165, BUTTONS}).as(&EquipmentQianghuaContent::smallXiechuButton),
    button("smallQianghuaButton", {314, BUTTONS}).as(&EquipmentQianghuaContent::smallQianghuaButton),
}};

const Layout EquipmentYuyiContent::LAYOUT{"base_ui2_gpu", {
    image("qianghuaYulanImage", {70, 0}),
    control<StepPreview>({24, 50}).as(&EquipmentYuyiContent::preview),
    button("middleTihuan", {0, BUTTONS - 4}).as(&EquipmentYuyiContent::middleTihuan),
    button("middleXieChu", {145, BUTTONS - 4}).as(&EquipmentYuyiContent::middleXieChu),
    button("middleQianghua", {290, BUTTONS - 4}).as(&EquipmentYuyiContent::middleQianghua),
}};
// clang-format on

void EquipmentYuyiContent::update(const EquipmentStaticInfo& row) {
    const EquipmentStaticInfo* const next = tables().equipStaticInfoDic[row.uplevel_id];
    middleQianghua->setEnabled(next);
    const auto now = wingsAttributes(row);
    const auto then =
        next ? wingsAttributes(*next) : std::array<StepPreview::Cell, 3>{{{"", StepPreview::TOP}, {}, {}}};
    std::vector<StepPreview::Row> rows{
        {StepPreview::level(row.equipment_level),
         next ? StepPreview::level(next->equipment_level) : StepPreview::Cell{"强化等级", StepPreview::TOP}}};
    for (std::size_t i = 0; i < now.size(); ++i)
        if (!now[i].name.empty()) rows.push_back({now[i], then[i]});
    preview->show(rows, "", next ? wingsNeeds(*next) : std::vector<StepPreview::Need>());
}

// clang-format off
const Layout EquipmentShenjieContent::LAYOUT{"base_ui2_gpu", {
    image("shenjieYulanImage", {70, 0}),
    control<StepPreview>({0, 48}).as(&EquipmentShenjieContent::preview),
    button("smallChangeButton", {0, BUTTONS}).as(&EquipmentShenjieContent::smallChangeButton),
    button("smallXiechuButton", {140, BUTTONS}).as(&EquipmentShenjieContent::smallXiechuButton),
    button("bigShenjieButton", {284, BUTTONS - 4}).as(&EquipmentShenjieContent::bigShenjieButton),
}};

const Layout EquipmentDujinContent::LAYOUT{"base_ui2_gpu", {
    image("dujinYulanImage", {70, 10}).as(&EquipmentDujinContent::title_),
    control<StepPreview>({24, 90}).as(&EquipmentDujinContent::preview),
    label({0, 140, 440}, {.size = 24, .align = Align::CENTER}).as(&EquipmentDujinContent::notice_),
    button("bigFanhuiButton", {30, BUTTONS - 4}).as(&EquipmentDujinContent::bigFanhuiButton),
    button("bigDujinButton", {250, BUTTONS - 4}).as(&EquipmentDujinContent::bigDujinButton),
}};
// clang-format on

void EquipmentDujinContent::update(const EquipmentStaticInfo& row) {
    const EquipStarLevelInfo* const step = tables().equipStarLevelInfoDic[equipVO->starlevel];
    std::string notice;
    if (!step || step->upstar == 0) notice = "<font color='#FF3333'>该装备已镀金到最大等级</font>";
    else if (row.stage_count < step->up_need_stage) notice = stageTooLow(row, step->up_need_stage);

    const bool can = notice.empty();
    notice_->setMarkup(notice);
    title_->setVisible(can);
    preview->setVisible(can);
    bigDujinButton->setEnabled(can);
    if (!can) return;

    const int level = equipVO->starlevel;
    const auto gilded = [&](int at) -> StepPreview::Cell {
        const auto all = AttributeHelp::getAttributeArr(&row);
        if (all.empty()) return {};
        return {all[0].name,
                std::to_string(equipVO->getAttributeBase(EquipmentVo::attributeOf(all[0].attributeName), at))};
    };
    preview->show({{{"镀金等级", "+" + std::to_string(level)}, {"镀金等级", "+" + std::to_string(level + 1)}},
                   {gilded(level), gilded(level + 1)}},
                  Paster::parseBigNumber(step->up_need_gmoney));
}

}   // namespace zenka
