#include "game/workshop/steppreview.h"

#include "game/campaign/jumpconnection.h"
#include "game/player/backpackmodel.h"
#include "game/resources/htmltext.h"
#include "game/resources/paster.h"
#include "game/tables/tables.h"

namespace zenka {

using namespace layout;

namespace {

constexpr float PREVIEW_WIDTH = 440, LINE = 38, ICON = 84, ICON_PITCH = 108;
constexpr Colour CAPTION = 0xC29988, NOW = 0xFFFFFF, NEXT = 0x85FF34, LACKS = 0xFF0000;
const char* const FROM_THE_MINE = "1120057";   // is taken, too, but not shown

std::vector<StepPreview::Need> rankNeeds(const EquipmentStaticInfo& row) {
    std::vector<StepPreview::Need> needs;
    for (const auto& [id, count] : Material::read(row.upstage_item, row.upstage_item_count)) {
        const BaseItemInfo* const item = tables().materialStaticInfoDic[id];
        if (!item || needs.size() == StepPreview::PLACES) break;
        if (id == FROM_THE_MINE) continue;
        const int owned = static_cast<int>(BackpackModel::getBagItemCount(id));
        needs.push_back({item, HtmlText::format(std::to_string(std::min(owned, count)) + "/" + std::to_string(count),
                                                owned >= count ? NEXT : LACKS, 18)});
    }
    return needs;
}

}   // namespace

// clang-format off
const Layout StepPreview::LAYOUT{"base_ui2_gpu", {
    group({}, {
        text("消耗：", {130, 8}, {.size = 20}),
        image("jinbiIconImage", {190, 0}),
        label({242, 8, 180}, {.size = 20}).as(&StepPreview::amount_),
    }).as(&StepPreview::cost_),
}};
// clang-format on

StepPreview::StepPreview() {
    LAYOUT.build(this);
    const LayoutPictures pictures("base_ui2_gpu");
    for (int i = 0; i < ROWS; ++i) {
        Display* const line = addChild(make<Display>());
        line->setY(static_cast<float>(i) * LINE);
        const auto add = [&](float x, Colour colour) {
            Label* const made = line->addChild(make<Label>("", TextStyle{.size = 20, .colour = colour}));
            made->moveTo(x, 6);
            return made;
        };
        lines_[static_cast<std::size_t>(i)] = {line, add(0, CAPTION), add(90, NOW), add(242, CAPTION), add(332, NEXT)};
        line->addChild(make<Image>(pictures.texture("sanjiaoTipImage")))->moveTo(194, 0);
    }
    for (ItemIcon*& icon : icons_) {
        icon = addChild(make<ItemIcon>());
        icon->itemNumLabel48Pixel();
        icon->onItemDetailsInfoClickHandler = bind(&StepPreview::onGoGet);
    }
}

void StepPreview::show(const std::vector<Row>& rows, const std::string& cost, const std::vector<Need>& needs) {
    for (std::size_t i = 0; i < lines_.size(); ++i) {
        const Line& line = lines_[i];
        line.line->setVisible(i < rows.size());
        if (i >= rows.size()) continue;
        line.name->setText(rows[i].now.name);
        line.now->setText(rows[i].now.value);
        line.nextName->setText(rows[i].next.name);
        line.next->setText(rows[i].next.value);
    }
    float y = static_cast<float>(rows.size()) * LINE + 4;
    const auto count = static_cast<float>(needs.size());
    for (std::size_t i = 0; i < icons_.size(); ++i) {
        ItemIcon* const icon = icons_[i];
        icon->setVisible(i < needs.size());
        if (i >= needs.size()) continue;
        icon->moveTo((PREVIEW_WIDTH - ICON - (count - 1) * ICON_PITCH) / 2 + static_cast<float>(i) * ICON_PITCH, y);
        icon->setBase(needs[i].item);
        icon->loadPic(imageUrl(needs[i].item->item_pic));
        icon->setItemNum(needs[i].count);
    }
    if (!needs.empty()) y += ICON + 8;
    cost_->setY(y);
    cost_->setVisible(!cost.empty());
    amount_->setText(cost);
}

StepPreview::Cell StepPreview::attribute(const std::vector<AttributeRow>& attributes, std::size_t place) {
    if (place >= attributes.size()) return {};
    return {attributes[place].name, std::to_string(toInt(attributes[place].value))};
}

bool StepPreview::showLevel(const EquipmentStaticInfo& row) {
    const EquipmentStaticInfo* const next = tables().equipStaticInfoDic[row.uplevel_id];
    const Cell now = attribute(AttributeHelp::getAttributeArr(&row));
    if (next)
        show({{level(row.equipment_level), level(next->equipment_level)},
              {now, attribute(AttributeHelp::getAttributeArr(next))}},
             Paster::parseBigNumber(row.uplevel_money));
    else show({{level(row.equipment_level), {level(0).name, TOP}}, {now, {now.name, TOP}}}, "0");
    return next;
}

bool StepPreview::showRank(const EquipmentStaticInfo& row, bool withLevel) {
    const EquipmentStaticInfo* const next = tables().equipStaticInfoDic[row.upstage_id];
    const char* const NAME = "装备名称";
    std::vector<Row> rows{{{NAME, row.item_name}, {NAME, next ? next->item_name : ""}}};
    if (withLevel)
        rows.push_back({level(row.equipment_level), next ? level(next->equipment_level) : Cell{level(0).name, TOP}});
    rows.push_back({attribute(AttributeHelp::getAttributeArr(&row)),
                    next ? attribute(AttributeHelp::getAttributeArr(next)) : Cell{"", TOP}});
    if (next) show(rows, Paster::parseBigNumber(row.upstage_money), rankNeeds(row));
    else show(rows, "");
    return next;
}

void StepPreview::onGoGet(const BaseItemInfo* item, bool& closes) {
    closes = !item->jump_guide.empty();
    if (closes && JumpConnection::jump(item->jump_guide)) raiseUp(LEAVES);
}

}   // namespace zenka
