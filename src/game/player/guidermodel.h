// The tutorial: at which row of the guide the player stands, and which steps lie behind him. A row says what is to
// happen next; whoever has done that moves on with nextFlag() and checkGuiderPoint(). A step is a few rows, and the
// server remembers steps: after a restart the player begins the first unfinished one again.
#pragma once

#include "game/player/basemodel.h"
#include "game/player/progress.h"
#include "game/resources/moduleresourceloader.h"

namespace zenka {

class CheckModel;
class GuiderInfo;
class HeroModel;

class GuiderModel : public BaseModel, public ITutorial {
public:
    // The characters that a new player chooses from
    static constexpr const char *GENERAL_NAN_1 = "1001", *GENERAL_NAN_2 = "1002";   // he
    static constexpr const char *GENERAL_NV_1 = "1003", *GENERAL_NV_2 = "1004";     // she

    // What some rows do, by their code
    static constexpr const char *PAUSE_GUIDER_CODE = "stop", *SHOW_NEW_DIALOG = "addDialog",
                                *ADD_TIP_CLICK_CODE = "addTipClick", *OPEN_NEW_FUNCTION_CODE = "checkOpen",
                                *DISPLAY_DRAG_HERO_CODE = "displayDragHero";

    GuiderModel();   // at the beginning

    // The row where the player stands; -1 before the login. One that the table lacks changes nothing.
    static int flag() { return flag_; }
    static void setFlag(int flag);
    static void nextFlag() { setFlag(flag_ + 1); }
    // The step of that row. A finished one is not begun again.
    static int step() { return step_; }
    static void setStep(int step);
    static bool isFinished(int step);
    static void setStepFinishArr(std::string_view steps);   // the login's, "1,2,3"

    static const GuiderInfo* getGuiderInfoByFlag();   // none before the login
    static std::string getCurrentGuiderCode();
    // Whether the guide points at this control, "BagView.btnClose", just now. It has no such rows.
    static bool checkCurrentGuiderCode(std::string_view = {}, std::string_view = ADD_TIP_CLICK_CODE) { return false; }

    static inline bool ifRunGuider = false;          // from the login on; before, only the first three rows run
    static inline bool backToDesktop = false;        // the battle that ends leads to the town, not to the map
    static inline bool MainGoundGuidering = false;   // the town points at something
    static constexpr bool& HL_PB_RUNING = ModuleResourceLoader::HL_PB_RUNING;

    void startGuider(CheckModel* checkModel = nullptr);   // after the login
    void checkGuiderPoint();                              // does what the row says
    void heroSelecting(const std::string& heroId, const std::string& roleName, const Callback<>& done);

    // A row may wait until the player does something, by its GuiderStatus.
    void obstruction(const std::string& status) { obStatus_ = status; }
    void activation(const std::string& status);

    // Whether the player has learned this
    bool checkOpenSell() const { return isMarkerBehind("openSell"); }
    bool checkTakeEquip() const override { return isMarkerBehind("openTakeEquip"); }
    bool checkSellGem() const { return isMarkerBehind("openSellGem"); }
    bool checkAutoPop() const { return isMarkerBehind("openAutoPop"); }
    bool judgeIsNewPlayer() const { return !isFinished(5); }

    // Goes to the first of these guides that is unfinished and open, and says which; empty if there is none.
    std::string jumpStepByGuiderName(const std::vector<std::string>& names);

    void registerGuiderPoint(const std::string& name, Display* target) { targets_[name] = target; }
    bool hasGuiderPoint(const std::string& name) const;   // it is on stage

    // Named jumps to a row
    void addEvent(const std::string& name, int flag) { events_[name] = flag; }
    void removeEvent(const std::string& name) { events_.erase(name); }
    void sendEvent(const std::string& name);

    // Notes of the guide; a row above may have set one, too.
    void setKey(const std::string& key, const std::string& value = "") { notes_[key] = value; }
    std::string getKey(const std::string& key);

private:
    static bool isMarkerBehind(std::string_view code);
    void save();
    void onSaved(int step, const Value& reply);
    void onHeroSelected(int step, const Callback<>& done, const Value& reply);
    void addHeroes(const Value& heroes);
    void placeHeroes(const std::string& places);
    void finish(int step);

    static inline int flag_ = -1, step_ = 0;
    static inline std::vector<int> finished_;

    bool saving_ = false;
    bool inOpeningBattle_ = false;   // what comes next would show over it
    std::string roleName_, obStatus_;
    std::unordered_map<std::string, Weak<Display>> targets_;
    std::unordered_map<std::string, int> events_;
    std::unordered_map<std::string, std::string> notes_;

    Weak<CheckModel> checkModel_;
    Inject<HeroModel> heroModel;
};

}   // namespace zenka
