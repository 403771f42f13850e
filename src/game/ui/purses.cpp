#include "game/ui/purses.h"

#include "game/resources/paster.h"
#include "game/ui/efficttool.h"
#include "game/ui/layout.h"

namespace zenka {

using namespace layout;

namespace {

// clang-format off
const Layout JINBI{"base_ui2_gpu", {
    slice("jinbiListBackImage", {0, 0, 326}),
    image("jinbiIconImage", {5, 6}),
    image("yuanbaoIconImage", {153, 6}),
    text("0", {50, 14, 150}, {.size = 22}).as(&JinBiListComponent::jinbiLabel),
    text("0", {200, 14, 150}, {.size = 22}).as(&JinBiListComponent::yuanbaoLabel),
    button("addButton", {271, 3}).as(&JinBiListComponent::btnAdd),
}};
// clang-format on

}   // namespace

// clang-format off
const Layout TiLiListComponent::LAYOUT{"base_ui2_gpu", {
    slice("jinbiListBackImage", {0, 0, 250}),
    image("tiliIconImage", {10, 6}),
    text("0", {60, 14, 150}, {.size = 22, .align = Align::CENTER}).as(&TiLiListComponent::label_),
    button("addButton", {195, 3}).as(&TiLiListComponent::addButton),
}};
// clang-format on

JinBiListComponent::JinBiListComponent() { JINBI.build(this); }

void JinBiListComponent::setJinBiValue(double gold) {
    EffictTool::textEffict(jinbiLabel, Paster::parseBigNumber(gold));
}

void JinBiListComponent::setYuanBaoValue(double ingots) {
    EffictTool::textEffict(yuanbaoLabel, Paster::parseBigNumber(ingots));
}

TiLiListComponent::TiLiListComponent() { LAYOUT.build(this); }

void TiLiListComponent::setTili(int value, int max) {
    label_->setText(std::to_string(value) + (max == 0 ? "" : "/" + std::to_string(max)));
}

}   // namespace zenka
