// The HUD over the first map of the game, with three heroes in the line-up. Towers only stand, and the server answers when
// the test says so.
#pragma once

#include "game/battle/core/battlemainuievent.h"
#include "game/battle/hud/battlemainuiview.h"
#include "game/battle/hud/bigeffectbar.h"
#include "game/common/battletomoduleevent.h"
#include "game/common/stagemessageevent.h"
#include "game/remote/remotelist.h"
#include "game/resources/languagemanager.h"
#include "game/spending/jsandas.h"
#include "tests/game/battle/map/field.h"
#include "tests/game/player/account.h"
#include "tests/support/written.h"

namespace zenka::battle {

// Keeps nothing but which hero stands on which point, which is all the HUD tests need of towers.
// It offers six points, yet says yes to any point it is asked about.
class StandingTowers : public BaseModel, public ITowers {
public:
    std::vector<int> buildPoints() const override { return {1, 2, 3, 4, 5, 6}; }
    bool hasBuildPoint(int) const override { return true; }
    void openBuildPoint(int) override {}
    BattleHeroDataVo* heroOn(int point) const override {
        const auto hero = heroes.find(point);
        return hero == heroes.end() ? nullptr : hero->second.get();
    }
    // The numbers besides the point are ignored. The point should be free: a hero already there
    // would leave the map but stay marked as used.
    void creatTower(int point, int, BattleHeroDataVo* hero, int) override {
        heroes[point] = hero;
        hero->setIsUsed(true);
    }
    void sellTower(int point) override {
        // The reference is taken before the erase, because the map may hold the last one and the
        // hero is still needed to be marked free. The point must have a hero on it.
        const Ref<BattleHeroDataVo> hero = heroes[point];
        heroes.erase(point);
        hero->setIsUsed(false);
    }
    void setLeftTime(int, int) override {}
    void removeAllState() override {}

private:
    // Unlike a sale, this leaves the heroes' used marks as they are.
    void reset() override { heroes.clear(); }
    std::map<int, Ref<BattleHeroDataVo>> heroes;
};

// The single pictures that the build has drawn, where the game looks for them.
inline void showPictureFiles(const std::string& folder) {
    const std::string place = folder + "image/img/";
    std::filesystem::create_directories(place);
    // Link targets are made absolute, since a relative one would be resolved from the folder of
    // the link. Creating a link that exists throws, so the folder must be fresh and no name may
    // occur in both sources.
    for (const char* drawn : {"img", "atlas/story"})
        for (const auto& file : std::filesystem::directory_iterator(std::string(PICTURES) + drawn))
            std::filesystem::create_symlink(std::filesystem::absolute(file.path()),
                                            place + file.path().filename().string());
    ZenkaConfig::getInstance()->resourcePath = folder;
}

// A row of big skills that writes down what it is told.
class ToldBar : public BigEffectBar {
public:
    // Static, because the HUD makes the bar through a factory and the tests hold no pointer to it.
    // It outlives a test, so the fixture clears it at the start.
    static inline std::string told;
    static inline bool ready = true;

    // Adds an empty place only; the skill arrives later through reInitBigEffect.
    void addBigEffect(int, bool) override { skills_.emplace_back(); }
    void clearBigEffectCell() override { skills_.clear(); }
    void reInitBigEffect(UserSkillVO* skill) override {
        // Field numbers count from 1 and places from 0, so skill 1 goes to place 0. A number
        // without a place throws, which shows a bar that was filled before it was laid out.
        skills_.at(static_cast<std::size_t>(skill->skill_fieldNum) - 1) = skill;
    }
    // Null means either a place past the end or one that has no skill yet.
    UserSkillVO* skillAt(int place) const override {
        return place < static_cast<int>(skills_.size()) ? skills_[static_cast<std::size_t>(place)].get() : nullptr;
    }
    void showAll() override { told += "in "; }
    void hideAll() override { told += "out "; }
    // Each call adds one word and a space, so cooling skill 2 and then hiding the row reads "cool2
    // out ".
    void useCD(int skill) override { told += "cool" + std::to_string(skill) + " "; }
    void showUseTip(int skill) override { told += "+" + std::to_string(skill) + " "; }
    void hideUseTip(int skill) override { told += "-" + std::to_string(skill) + " "; }

private:
    std::vector<Ref<UserSkillVO>> skills_;
};

class Hud : public Field {
protected:
    // The constructor prepares everything that does not depend on a map; open() then enters one
    // and finds the HUD. A test can therefore change the account or the server in between.
    Hud() : Field({joinHud, &joinOthers}) {
        context->map<JsAndAs>();
        cacheDrawn({"ui_fight_gpu", "ui_fight_endless_gpu", "towerIcon_gpu", "fight_reels", "base_ui2_gpu",
                    "base_ui3_gpu", "icon_connection_1", "icon_connection_2", "icon_connection_3"},
                   SIZES);
        showPictureFiles(folder);
        LanguageManager::getInstance()->loadData(*readFile(ASSETS "/texts/battle.xml"));
        server = current->get<ScriptedServer>();
        user = context->get<UserModel>();
        written(user->userVo()).physicalValue = 50, written(user->userVo()).physicalMax = 120,
        written(user->userVo()).userLv = 12;
        // The flag belongs to the class and would outlast the test, so TearDown sets it again.
        GuiderModel::setFlag(200);
        ToldBar::told.clear();
        frames();   // the battle has read its tables
    }
    // Static, because its address goes to the base constructor before this fixture exists. It puts
    // the standing towers, the scripted server and the bar that writes things down where the
    // battle looks for its own.
    static void joinOthers(Wiring& battle) {
        battle.model<StandingTowers>(Turn::TowerModel);
        battle.answers<ITowers, StandingTowers>();
        battle.context->map<IRemote, ScriptedServer>();
        battle.context->get<HudParts>()->bigEffects = [] { return Ref<BigEffectBar>(make<ToldBar>()); };
    }

    // Before the first wave, with so many of the three heroes on the field.
    void open(int map = MAP, int placed = 0, const std::function<void(UserDataVo&)>& change = {}) {
        // The order matters: the account gets its heroes, the map is entered, the line-up is built
        // in the session, the change is applied, the heroes are placed, and only then is the HUD
        // told. Whatever is set after that event must reach the HUD by events of its own.
        auto& heroes = *context->get<HeroModel>();
        heroes.updateHeroData(readJson(R"([{"id": 11, "heroId": 1001, "starLevel": 3, "level": 12, "fieldNum": 1},
            {"id": 12, "heroId": 1, "starLevel": 2, "level": 11, "fieldNum": 2}, {"id": 13, "heroId": 2, "starLevel": 1, "level": 9, "fieldNum": 3}])"));
        enter(map);
        for (const auto& hero : heroes.starArr())
            session().selectTowerVector.push_back(model<SelectTowerDataModel>().creatSelectTowerVo(
                model<BattleHeroDataModel>().creatHeroDataVoByHeroVo(*hero)));
        session().maxSlot = 8;
        if (change) change(session());
        // Hero i goes to point i + 1, so 3 puts heroes 0, 1 and 2 on points 1, 2 and 3. More than
        // three would run past the line-up.
        for (int i = 0; i < placed; ++i) place(i, i + 1);
        context->everywhere->raise(UserDataEvent::IMPORTUSERDATA, session());
        // The HUD is reached through first children, so this relies on how the views are nested.
        // Until here hud is null, and ui() and popUp() must not be called.
        hud = dynamic_cast<BattleMainUIView*>(
            dynamic_cast<BattleMainAppView*>(field->children()[0].get())->uiAppView->children()[0].get());
        turn();
    }
    // Goes straight to the tower model, without any press on the field.
    void place(int hero, int point) {
        model<StandingTowers>().creatTower(
            point, 1, session().selectTowerVector[static_cast<std::size_t>(hero)]->battleHeroDataVo, 1);
    }
    void wait(double seconds) {   // time stands still while pictures are read
        // Runs one turn per sixtieth of a second, so 0.4 takes 24. The small limit keeps a
        // rounding rest from adding another turn.
        for (; seconds > 1e-9; seconds -= 1.0 / 60) {
            while (answers->awaited()) answers->deliver(0.01);
            turn();
        }
    }
    // Raises the click on the button itself, so neither its position nor anything lying over it
    // matters.
    void press(GpuReelButton* button) { button->raise(GpuReelButton::MOUSE_CLICK); }
    BattleMainUI& ui() { return *hud->ui; }
    // The last child lies on top, so this is the newest of several pop-ups, or null without one.
    Display* popUp() {
        return hud->layer_popUp->children().empty() ? nullptr : hud->layer_popUp->children().back().get();
    }
    // Reading also empties the record, so each check sees only what came since the one before.
    std::string heard() { return std::exchange(ear->heard, {}); }
    std::string told() { return std::exchange(ToldBar::told, {}); }

    void TearDown() override {
        GuiderModel::setFlag(-1);
        // The pointer is dropped before the base class takes down the views it points into.
        hud = nullptr;
        Field::TearDown();
    }

    // Both are borrowed from the contexts, which must outlive their use here: the server from the
    // battle's, the user from the game's.
    ScriptedServer* server;
    UserModel* user;
    BattleMainUIView* hud = nullptr;
};

}   // namespace zenka::battle
