#include "game/heroes/heropoolview.h"

#include "game/common/gameclock.h"
#include "game/common/heroqualityflag.h"
#include "game/common/usermevent.h"
#include "game/heroes/formationmiddlemc.h"
#include "game/player/imageguidermodel.h"
#include "game/player/openmanager.h"
#include "game/player/usermodel.h"
#include "game/resources/htmltext.h"
#include "game/resources/zenkatexturemanager.h"
#include "game/tables/tables.h"
#include "game/ui/efficttool.h"
#include "game/ui/gainfigure.h"
#include "game/ui/moviehelper.h"
#include "game/ui/pointoutfloatflash.h"
#include "game/ui/processbar.h"
#include "runtime/display/motion.h"

namespace zenka {

using namespace layout;

namespace {

constexpr const char* POOL_ATLAS = "new_battleformation_gpu";
constexpr const char* POOL_NAMES[] = {"力量", "机敏", "幸运", "神勇", "体质"};
constexpr int UNLIT = 4;             // the ball's last picture
constexpr int STONE_TRAINING = 43;   // a VIP benefit
constexpr float BALL_PITCH = 168, FIRST_ROW = 182, ROW_PITCH = 44, BAR = 314, BAR_LENGTH = 251;
constexpr double GAIN_RISES = 0.3, GAIN_STAYS = 1;

}   // namespace

// clang-format off
const Layout HeroPoolView::LAYOUT{POOL_ATLAS, {
    image("poolBackImage", {}),
    control<HeroPicture>({4, 186}).as(&HeroPoolView::picture_).untouchable(),
    label({20, 176, 230}, {.size = 20, .align = Align::CENTER, .outline = 1}).as(&HeroPoolView::name_),
    image("line", {20, 160, 616}),
    button("btnBaseTrain", {290, 446}).as(&HeroPoolView::btnBaseTrain),
    still("mcPrice", {312, 406}).as(&HeroPoolView::gold_),
    label({356, 412}, {.size = 20}).as(&HeroPoolView::goldPrice_),
    button("btnAdvanceTrain", {468, 446}).as(&HeroPoolView::btnAdvanceTrain),
    still("mcPrice", {490, 406}).as(&HeroPoolView::ingots_),
    label({534, 412}, {.size = 20}).as(&HeroPoolView::ingotPrice_),
    label({468, 412, 150}, {.size = 20, .colour = 0xFFCC00, .align = Align::CENTER}).as(&HeroPoolView::vipTip_),
    label({262, 412, 380}, {.size = 18, .colour = 0xFFCC00, .align = Align::CENTER}).as(&HeroPoolView::tip_),
}};
// clang-format on

HeroPoolView::HeroPoolView() {
    constexpr float PICTURE = 252.f / 340;
    LAYOUT.build(this);
    picture_->setScale(PICTURE);
    static_cast<FrameClip*>(ingots_)->setFrame(1);
    for (std::size_t i = 0; i < BALLS; ++i) {
        const float x = 28 + static_cast<float>(i) * BALL_PITCH;
        balls_[i] = addChild(make<MouseIntractiveReel>(LayoutPictures(POOL_ATLAS).textures("poolMcBall")));
        balls_[i]->moveTo(x, 18);
        balls_[i]->name = "ball" + std::to_string(i + 1);
        listen(balls_[i], MouseIntractiveReel::ONMOUSECLICK, &HeroPoolView::onBall);
        bonuses_[i] = addChild(make<Label>("", TextStyle{.size = 18, .align = Align::CENTER}));
        bonuses_[i]->setLineWidth(BALL_PITCH);
        bonuses_[i]->moveTo(x - 38, 126);
    }
    for (std::size_t i = 0; i < ATTRIBUTES; ++i) {
        const float y = FIRST_ROW + static_cast<float>(i) * ROW_PITCH;
        addChild(make<Label>(POOL_NAMES[i], TextStyle{.size = 20, .colour = 0xFFE0A0}))->moveTo(262, y);
        bars_[i] = addChild(make<ZenkaProcessBarComponent>(BAR_LENGTH));
        bars_[i]->moveTo(BAR, y);
        values_[i] = addChild(make<Label>("", TextStyle{.size = 18, .align = Align::CENTER, .outline = 1}));
        values_[i]->setLineWidth(BAR_LENGTH);
        values_[i]->moveTo(BAR, y + 2);
    }
    btnBaseTrain->setEnabled(false), btnAdvanceTrain->setEnabled(false);   // until there is a hero
    gold_->setVisible(false), ingots_->setVisible(false);
}

// ---- what it asks the tables

int HeroPoolView::goldPrice() const {
    return tables().getNextTrainNeedStoneByTotalPoint(heroVo->totalPoint(), StaticInfoManager::GOLD);
}

int HeroPoolView::stones() const {
    return tables().getNextTrainNeedStoneByTotalPoint(heroVo->totalPoint(), StaticInfoManager::STONES);
}

int HeroPoolView::quality() const {
    const PropertyQualityVo* const reached = heroVo->propertyQualityVo();
    return reached ? reached->id : 0;
}

// ---- what it shows

void HeroPoolView::setHeroData(HeroVo* hero) {
    heroVo = hero;
    picture_->show(hero->heroInfo());
    const int stars = toInt(hero->star_level());
    name_->setColour(HeroQualityFlag::getColorByType(std::max(1, stars)));
    name_->setText("LV" + std::to_string(hero->level) + "   " + hero->hero_name());
    showValues({});
    showQuality();
    checkBtnTrain();
}

void HeroPoolView::setVip(int grade) {
    vip_ = grade;
    if (heroVo) checkBtnTrain();
}

void HeroPoolView::showTraining(const Value& reply, int qualityBefore) {
    showValues(reply);
    checkBtnTrain();
    const int now = quality();
    const auto burst = ZenkaTextureManager::getInstance()->getMCByPrefix1("base_effect_gpu", "poolEff", false);
    if (now == qualityBefore || now == 0 || !burst) return showQuality();
    const Display* const ball = balls_[static_cast<std::size_t>(std::min<int>(now, BALLS) - 1)];
    burst->rate = 12;
    MovieHelper::getInstance()->playMovie(burst, this, ball->x() + (ball->width() - burst->width()) / 2,
                                          ball->y() + (ball->height() - burst->height()) / 2,
                                          bind(&HeroPoolView::showQuality));
}

void HeroPoolView::showValues(const Value& reply) {
    const int cap = tables().getHeroMaxPropertyByLv(buildLv);
    for (std::size_t i = 0; i < ATTRIBUTES; ++i) {
        const int value = heroVo->addPoint[i];
        const std::string text = std::to_string(value) + "/" + std::to_string(cap) + (value >= cap ? "（满）" : "");
        bars_[i]->setPercent(cap > 0 ? static_cast<float>(value) / static_cast<float>(cap) : 0);
        if (const Value* gained = reply.find(StarlightModel::ATTRIBUTES[i])) {
            EffictTool::textEffict1(values_[i], text);
            showGain(i, gained->asInt());
        } else {
            values_[i]->setText(text);
        }
    }
}

// Light runs along the bar, and a figure rises at its end.
void HeroPoolView::showGain(std::size_t attribute, int gain) {
    const float y = bars_[attribute]->y();
    if (const auto surge = ZenkaTextureManager::getInstance()->getMCByPrefix1(POOL_ATLAS, "poolBarEff", false)) {
        surge->rate = 12;
        surge->setTouchable(false);
        MovieHelper::getInstance()->playMovie(surge, this, BAR - 12, y - 12);
    }
    if (gain == 0) return;

    constexpr float RISE = 6;
    const Ref<Display> number = gainFigure(gain);
    number->moveTo(BAR + BAR_LENGTH + 6, y);
    addChild(number);
    gameClock()->tween(number, GAIN_RISES, {toY(y - RISE)}, {.ease = Ease::BACK_OUT});
    gameClock()->after(GAIN_STAYS, bind(&HeroPoolView::onGainSeen, number.get()));
}

void HeroPoolView::onGainSeen(Display* number) { number->dispose(); }

void HeroPoolView::showQuality() {
    const int reached = quality();
    const auto& rows = tables().propertyQualityDic;
    for (std::size_t i = 0; i < std::min(rows.size(), balls_.size()); ++i) {
        balls_[i]->setFrame(rows[i]->id > reached ? UNLIT : static_cast<int>(i));
        bonuses_[i]->setMarkup("全属性  " + HtmlText::format("+" + std::to_string(rows[i]->strength), 0xCCFF00, 18));
    }
    for (ZenkaProcessBarComponent* bar : bars_) bar->changeSkinByType(reached);
}

void HeroPoolView::checkBtnTrain() {
    const int cap = tables().getHeroMaxPropertyByLv(buildLv), grade = VipHelp::needVipGrade(STONE_TRAINING);
    const bool canTrain = std::ranges::min(heroVo->addPoint) < cap, isVip = vip_ >= grade;
    btnBaseTrain->setEnabled(canTrain);
    btnAdvanceTrain->setEnabled(canTrain && isVip);
    gold_->setVisible(canTrain);
    ingots_->setVisible(canTrain && isVip);
    goldPrice_->setText(canTrain ? std::to_string(goldPrice()) : "");
    const int ingots = stones() * tables().getBaseItemInfo(StarlightModel::STONE_ID)->z_price;
    ingotPrice_->setText(canTrain && isVip ? std::to_string(ingots) : "");
    vipTip_->setText(canTrain && !isVip ? "VIP" + std::to_string(grade) + "激活" : "");
    tip_->setText(canTrain ? "" : "已达到培养上限（请提升战队等级）");
}

void HeroPoolView::onBall(const Event& event) {
    const auto ball = static_cast<std::size_t>(std::ranges::find(balls_, &event.source) - balls_.begin());
    const auto& rows = tables().propertyQualityDic;
    if (balls_[ball]->frame() == UNLIT && ball < rows.size())
        tell("激活需要所有属性达到" + std::to_string(toInt(rows[ball]->min_value)));
}

// ---- its mediator

HeroPoolMediator::HeroPoolMediator() {
    view->buildLv = userModel->userVo()->userLv;
    showVip();
    listen(view->btnBaseTrain, GpuReelButton::MOUSE_CLICK, &HeroPoolMediator::trainForGold);
    listen(view->btnAdvanceTrain, GpuReelButton::MOUSE_CLICK, &HeroPoolMediator::trainWithStones);
    listen(everywhere, StarlightEvent::TRAIN_SUCCESS, &HeroPoolMediator::onTrained);
    listen(everywhere, UserMEvent::UPDATE_USER_VIP, &HeroPoolMediator::showVip);   // a recharge on the way
    imageGuiderModel->startGuider(view->imageGuiderID());
}

void HeroPoolMediator::showVip() { view->setVip(userModel->userVo()->vip); }

void HeroPoolMediator::trainForGold() {
    if (userModel->userVo()->userMenoy < view->goldPrice()) return tell("金币不足");
    quality_ = view->quality();
    starlightModel->trainMoney(view->heroVo);
}

void HeroPoolMediator::trainWithStones() {
    quality_ = view->quality();
    starlightModel->trainAdvanve(view->heroVo, view->stones());
}

void HeroPoolMediator::onTrained(HeroVo& hero, const Value& reply) {
    if (&hero == view->heroVo.get()) view->showTraining(reply, quality_);
}

}   // namespace zenka
