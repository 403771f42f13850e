#include "game/battle/hud/presentation.h"

#include "game/battle/hud/lessonart.h"
#include "game/common/zenkaconfig.h"
#include "game/common/zenkastage.h"
#include "game/tables/guide.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/layout.h"
#include "game/ui/spokenline.h"

namespace zenka::battle {

using namespace layout;

namespace {

constexpr float BOX_HEIGHT = 172, BOX_WIDTH = 800;
constexpr float PORTRAIT = 300;   // room for the speaker
constexpr float TEXT_WIDTH = BOX_WIDTH - PORTRAIT - 30;

const TextStyle NAME{.size = 24, .colour = 0xffd97a}, LINE{.size = 22};

// clang-format off
const Layout BOXES{{
    group({}, {
        slice("heroListBackImage", {6, 0, BOX_WIDTH, BOX_HEIGHT - 8}),
        label({PORTRAIT, 22, 300}, NAME).named("name_txt"),
        label({PORTRAIT, 60, TEXT_WIDTH}, LINE).named("dialog_txt"),
    }).named("StoryLeftBackground"),
    group({}, {
        slice("heroListBackImage", {-6 - BOX_WIDTH, 0, BOX_WIDTH, BOX_HEIGHT - 8}),
        label({24 - BOX_WIDTH, 22, 300}, NAME).named("name_txt"),
        label({24 - BOX_WIDTH, 60, TEXT_WIDTH}, LINE).named("dialog_txt"),
    }).named("StoryRightBackground"),
}};
// clang-format on

DialogPanel::Box boxOf(const Display* panel, const char* name) {
    Display* const box = panel->child(name);
    box->setVisible(false);
    return {box, static_cast<Label*>(box->child("name_txt")), static_cast<Label*>(box->child("dialog_txt"))};
}

}   // namespace

DialogPanel::DialogPanel() {
    BOXES.build(this);
    left = boxOf(this, "StoryLeftBackground");
    right = boxOf(this, "StoryRightBackground");
    const auto foot = screenHeight() - BOX_HEIGHT;
    left.box->moveTo(0, foot);
    right.box->moveTo(screenWidth(), foot);
}

void DialogPanel::update(int step, const std::string& name, const std::string& markup, const std::string& portrait) {
    const bool isLeft = step % 2 == 1;
    left.box->setVisible(isLeft);
    right.box->setVisible(!isLeft);
    const Box& box = isLeft ? left : right;
    box.name_txt->setText(name);
    speak(box.dialog_txt, markup, TEXT_WIDTH);
    portrait_->unload();
    portrait_->setScaleX(isLeft ? 1 : -1);   // he looks at the other one
    portrait_->moveTo(isLeft ? -40 : 40, -185);
    box.box->addChild(portrait_);
    box.box->addChild(goesOn_)->moveTo(isLeft ? BOX_WIDTH - 34 : 40 - BOX_WIDTH, BOX_HEIGHT - 22);
    portrait_->load(portrait);
}

// ---- plots

ThePlotTool::ThePlotTool() {
    const auto width = screenWidth(), height = screenHeight();
    addChild(make<Quad>(width, height))->setAlpha(0.8f);
    panel_ = addChild(make<DialogPanel>());
    listen(this, Touch::EVENT, &ThePlotTool::onTouch);
}

void ThePlotTool::start(const std::string& plot, const UserVo* player) {
    plot_ = plot;
    player_ = player;
    step_ = 1;
    createDialog();
}

void ThePlotTool::createDialog() {
    const DialogInfo* const line = StaticInfoManager::getInstance()->dialogInfoDic[plot_][step_];
    if (!line) return raise(COMPLETE);

    const bool isPlayer = line->roleName == "我";
    const std::string portrait = !isPlayer               ? line->uiName
                                 : player_->sexHero == 1 ? "hero_mid_nanzhujue.png"
                                                         : "hero_mid_nvzhujue.png";
    panel_->update(step_, isPlayer ? player_->userName : line->roleName, line->language, imageUrl(portrait));
}

void ThePlotTool::onTouch(const Touch& touch) {
    if (!tap_.follow(touch)) return;
    ++step_;
    createDialog();
}

// ---- skill guides

SkillGuideTool::SkillGuideTool() { listen(this, Touch::EVENT, &SkillGuideTool::onTouch); }

void SkillGuideTool::start(Point from, Point to, unsigned) {
    if (!hint_) {
        range_ = addChild(lessonClip("SkillCastingTipSkin"));
        hint_ = addChild(lessonClip("ClickTipSkin"));
    }
    to_ = to;
    atEnd_ = false;
    range_->setVisible(false);
    hint_->setVisible(true);
    hint_->moveTo(from.x, from.y);
}

void SkillGuideTool::onTouch(const Touch& touch) {
    if (!tap_.follow(touch)) return;
    if (std::exchange(atEnd_, true)) {
        hint_->setVisible(false);
        range_->setVisible(false);
        return raise(COMPLETE);
    }
    range_->setVisible(true);
    range_->moveTo(to_.x, to_.y);
    hint_->moveTo(to_.x, to_.y);
}

// ---- both

void FlashPresentation::startThePlot(const std::string& plot, const UserVo* player) {
    if (!plot_) {
        plot_ = make<ThePlotTool>();
        listen(plot_, ThePlotTool::COMPLETE, &FlashPresentation::onPlotOver);
    }
    addChild(plot_)->start(plot, player);
}

void FlashPresentation::onPlotOver() {
    plot_->removeFromParent();
    raise(PresentationEvent::THE_PLOT_COMPLETE);
}

void FlashPresentation::startSkillGuide(Point from, Point to, unsigned skillType, bool queued) {
    if (!guide_) {
        guide_ = make<SkillGuideTool>();
        listen(guide_, SkillGuideTool::COMPLETE, &FlashPresentation::onGuideOver);
    }
    queued_ = queued;
    addChild(guide_)->start(from, to, skillType);
}

void FlashPresentation::onGuideOver() {
    guide_->removeFromParent();
    if (queued_) nextGuide();
    else raise(PresentationEvent::SKILL_GUIDE_COMPLETE);
}

void FlashPresentation::startSkillGuideQueue(std::vector<Point> from, std::vector<Point> to,
                                             std::vector<unsigned> skillTypes) {
    if (to.size() != from.size() || (!skillTypes.empty() && skillTypes.size() != from.size()))
        throw std::invalid_argument("参数错误，开始点和结束点及技能类型的列表必须统一长度！");
    from_ = std::move(from), to_ = std::move(to), skillTypes_ = std::move(skillTypes);
    next_ = 0;
    nextGuide();
}

void FlashPresentation::nextGuide() {
    if (next_ == from_.size()) {
        from_.clear(), to_.clear(), skillTypes_.clear();
        next_ = 0;
        return raise(PresentationEvent::SKILL_GUIDE_COMPLETE);
    }
    const std::size_t now = next_++;
    startSkillGuide(from_[now], to_[now], skillTypes_.empty() ? 0 : skillTypes_[now], true);
}

}   // namespace zenka::battle
