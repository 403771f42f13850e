#include "game/escort/bigmove.h"

#include "game/common/gameclock.h"
#include "game/escort/timechange.h"
#include "game/resources/htmltext.h"
#include "game/resources/languagemanager.h"
#include "game/resources/zenkatexturemanager.h"
#include "game/ui/moviehelper.h"
#include "game/ui/tooltip.h"
#include "runtime/device/program.h"
#include "runtime/text/label.h"

namespace zenka {

namespace {

constexpr const char* ATLAS = "new_escort_gpu";
constexpr double TICK = 0.04;
constexpr int TICKS = 25;   // between two looks at the clock, and to get there
constexpr float FASTEST = 2, WIDEST = 895, BEHIND = 130, BURST = 150, TIP_WIDTH = 230, NAME_ABOVE = 18;
constexpr unsigned TIP_GOLD = 0xFFCC00, NOTHING_LEFT = 0x0099FF, HINT = 0x999999;

std::string line(std::string_view markup, unsigned colour = HtmlText::White, int size = 12) {
    return HtmlText::format(markup, colour, size);
}

}   // namespace

const TakeBibleConfig::Grade& TakeBibleConfig::grade(int protection) {
    static constexpr Grade GRADES[] = {{"bible_lz", HtmlText::White, "dragon1", 59, 56},
                                       {"bible_cy", HtmlText::Green, "dragon2", 66, 67},
                                       {"bible_yl", HtmlText::Blue, "dragon3", 89, 90},
                                       {"bible_hh", HtmlText::Purple, "dragon4", 111, 111},
                                       {"bible_xlz", HtmlText::Glod, "dragon5", 130, 122}};
    return GRADES[protection >= Level_1 && protection <= Level_5 ? protection : Level_5];
}

BigMove::BigMove(const EscortTeam& team, float stageWidth)
    : team_(team), road_(std::min(stageWidth, WIDEST) - TakeBibleConfig::grade(team.protection).width - BEHIND),
      mainTime_(team.mainTime), lastStep_(TakeBibleModel::now()), ticks_(TICKS) {
    if (const auto clip =
            ZenkaTextureManager::getInstance()->getMCByPrefix1(ATLAS, TakeBibleConfig::grade(team.protection).clip))
        modeType_ = addChild(clip);
    const auto owner = addChild(make<Label>(
        team.showName, TextStyle{.size = 15, .colour = team.isMainPlayer ? TIP_GOLD : WHITE, .outline = 1}));
    owner->moveTo((TakeBibleConfig::grade(team.protection).width - owner->width()) / 2, -NAME_ABOVE);
    aim(true);
    refreshTip();
    listen(this, Touch::EVENT, &BigMove::onTouch);
    gameClock()->every(TICK, bind(&BigMove::onTick));
}

void BigMove::onTick() {
    if (arrived_) return;
    const double passed = TakeBibleModel::now() - lastStep_;
    if (passed > 1) {
        mainTime_ += passed < 1.1 ? 1 : std::floor(passed);   // after a sleep, all of it
        lastStep_ = TakeBibleModel::now();
        refreshTip();
        raise(DOWN_TIME, toInt(team_.arrivalTime - mainTime_));
    }
    if (ticks_++ >= TICKS) {
        ticks_ = 0;
        aim(false);
    }
    setX(x() + step_);
}

void BigMove::aim(bool atOnce) {
    const double left = team_.arrivalTime - mainTime_;
    const double share = team_.distance > 0 ? std::min(1.0, (mainTime_ - team_.startTime) / team_.distance) : 1;
    goal_ = road_ * static_cast<float>(share);
    if (atOnce) return setX(goal_);
    step_ = (goal_ - x()) / TICKS;
    if (step_ > FASTEST) step_ /= 2;
    if (left <= 0) arrive();
}

void BigMove::arrive() {
    arrived_ = true;
    step_ = 0;
    if (modeType_) modeType_->setVisible(false);
    const auto& grade = TakeBibleConfig::grade(team_.protection);
    MovieHelper::getInstance()->playMovie(ZenkaTextureManager::getInstance()->getMCByPrefix1(ATLAS, "mcFinish", false),
                                          this, (grade.width - BURST) / 2, (grade.height - BURST) / 2,
                                          bind(&BigMove::onArrived));
}

void BigMove::onTouch(const Touch& touch) {
    if (tap_.follow(touch) && !team_.isMainPlayer && !arrived_) raise(ROB);
}

void BigMove::refreshTip() {
    const auto say = [](const char* id) { return _lang(id); };
    const auto& grade = TakeBibleConfig::grade(team_.protection);
    const auto time = TimeChange::mainTime2(std::max(0, toInt(team_.arrivalTime - mainTime_)), false, false);
    const std::string guard = team_.protectNickname.empty() ? say("bible_friend_no") : team_.protectNickname;

    std::string text =
        line(HtmlText::plain(team_.showName) + " " + say("bible_user_level") + " " + std::to_string(team_.level),
             TIP_GOLD, 14);
    const auto row = [&](const std::string& label, const std::string& value) {
        text += "<br>" + line(label + "：") + value;
    };
    row(say("bible_faction_name"), line(HtmlText::plain(team_.factionName), HtmlText::Green));
    row(say("bible_escort_player"), line(say(grade.name), grade.colour));
    row(say("bible_total_rob_times"),
        line(std::to_string(team_.beRobTimes) + "/" + std::to_string(EscortTeam::totalCanRobTimes)));
    row(say("bible_lost_time"), line(time[0] + say("bible_time_branch") + time[1] + say("bible_time_second")));
    row(say("bible_protect_nick_name"), line(HtmlText::plain(guard), TIP_GOLD));

    const auto amounts = [&](const char* label, int gold, int fame) {
        text += "<br>" + line(say(label) + "：") + "<br>" +
                line(std::to_string(gold) + say("SYS_COMMON_MONEY"), HtmlText::Green) + line("，") +
                line(std::to_string(fame) + say("bible_fram2"), HtmlText::Green);
    };
    if (team_.isMainPlayer) amounts("bible_protect_award", team_.awardCoin, team_.awardFame);
    else if (team_.beRobTimes < EscortTeam::totalCanRobTimes) amounts("bible_rob_award", team_.robCoin, team_.robFame);
    else text += "<br>" + line(say("bible_rob_empty"), NOTHING_LEFT);
    text += "<br>" + line(say("bible_rob_min"), HINT);
    ToolTip::getInstance()->setTip<GpuHtmlTootip>(this, {.tooltip = text, .width = TIP_WIDTH});
}

}   // namespace zenka
