#include "game/battle/skills/bigskill.h"

#include "game/common/feedevent.h"
#include "game/common/zenkastage.h"
#include "game/resources/zenkatexturemanager.h"
#include "game/tables/skills.h"
#include "game/ui/layout.h"
#include "game/ui/screendriver.h"

namespace zenka::battle {

using namespace layout;

namespace {

constexpr Rect BOARD{0, 0, 540, 340};
constexpr Colour YELLOW = 0xffff33;

// clang-format off
const Layout PANEL{"ui_fight_gpu", {
    image("xinjinengBack", BOARD),
    label({195, 103, 111}, {.size = 22, .colour = YELLOW}).as(&BigSkillUI::txtName),
    label({195, 130, 270}, {.size = 18}).as(&BigSkillUI::txtDesc),
    still("dazhaoIconMovie", {96, 129}).as(&BigSkillUI::icon),
    button("BigSureButton", {180, 240}).click(&BigSkillUI::onSure),
}};
// clang-format on

}   // namespace

BigSkillUI::BigSkillUI(const HeroSkillInfo& skill) {
    PANEL.build(this);
    txtName->setText(skill.skill_name);
    txtDesc->setMarkup(skill.skill_desc);
    icon->setFrame(skill.skill_id);
}

BigSkill::BigSkill(const HeroSkillInfo& skill)
    : mask_(ZenkaTextureManager::getInstance()->getScale9GridTextureByName("base_ui2_gpu", "popWindowAlphaMaskImage",
                                                                           {13, 13, 20, 20})),
      panel_(addChild(make<BigSkillUI>(skill))) {
    if (mask_) addChildAt(mask_, 0);
    listen(panel_, BigSkillUI::CLOSE, &BigSkill::close);
    reSize();
}

void BigSkill::reSize() {
    const auto width = screenWidth(), height = screenHeight();
    if (mask_) mask_->setWidth(width), mask_->setHeight(height);
    panel_->moveTo((width - BOARD.width) / 2, (height - BOARD.height) / 2);
}

BigSkillMediator::BigSkillMediator() {
    const std::string SKILL_FEED = "6";
    listen(ScreenDriver::getInstance(), ScreenDriver::SCREEN_RESIZE, &BigSkillMediator::onResize);
    everywhere->raise(FeedEvent::FEED_SEND, SKILL_FEED);
}

}   // namespace zenka::battle
