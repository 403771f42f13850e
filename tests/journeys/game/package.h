// Journeys of the game package without the launcher: the player has an account of his own, or comes from a channel as
// the launcher would hand it over.
#pragma once

#include "game/battle/core/towertables.h"
#include "game/battle/core/userdatamodel.h"
#include "game/battle/core/waveunitconfigdata.h"
#include "game/common/platformconfig.h"
#include "game/common/sys.h"
#include "game/common/wiringhelper.h"
#include "game/common/zenkaconfig.h"
#include "game/common/zenkastage.h"
#include "game/shell/stringmobilezenka.h"
#include "game/tables/staticinfomanager.h"
#include "launcher/platformrun.h"
#include "runtime/device/channelsdk.h"
#include "runtime/device/desktopchannel.h"
#include "tests/journeys/game/books.h"
#include "tests/journeys/journey.h"

#include <filesystem>

namespace zenka {

template <class T> T* model() { return WiringHelper::getInstance()->getModel<T>(); }

// A model of the battle that runs, or none
template <class T> T* ofBattle() {
    if (auto* const battle = battle::LogicManager::getInstance())
        for (const auto& model : battle->modelVector())
            if (auto* const found = dynamic_cast<T*>(model.get())) return found;
    return nullptr;
}

class PackageJourney : public Journey {
protected:
    using Journey::Journey;

    void start(IPlatformRun* channel = nullptr) {
        root = loop->overlay->addChild(make<StringMobileZenka>());
        root->setPlatformRunner(channel);
        root->setAssetFolderUrl(std::filesystem::absolute(RESOURCES));
    }
    void startFromChannel() {
        device->channel = make<DesktopChannel>();
        launcher::PlatformRun::loginURL = town() + "/zenkalogin/user!login.action";
        auto* const channel = device->only<launcher::PlatformRun>();
        channel->platformInit();
        start(channel);
    }
    // ... and enters, until the town stands.
    void comeHome() {
        startFromChannel();
        ASSERT_TRUE(reach("EnterButton"));
        tap("EnterButton");
        ASSERT_TRUE(reach("newBtn_btnSystem", 300)) << "the town has not appeared";
        wait(1);
    }
    void openCard(const char* card) {   // of the dungeons, from the town
        tap("newBtn_btnFuben");
        ASSERT_TRUE(reach(card));
        wait(1);
        tap(card);
    }
    void enterEndlessRun() {   // ... with everybody in his place
        openCard("fubenBackMovie4");
        ASSERT_TRUE(reach("剩余次数：1"));
        wait(1);
        tap("btnStart");
        ASSERT_TRUE(reach("总击杀", 300));
        wait(1);
        ofBattle<battle::UserDataModel>()->oneKeyAddAllTower();
        wait(1);
    }
    // The program ends, and is started again on the same device.
    void restart() {
        compare();
        StaticInfoManager::close();
        forget();
        Journey::restart();
    }
    // Client and server agree when a journey ends, and whenever the program does. A journey that has changed the
    // player behind the client's back names what may differ, by the beginnings of the lines.
    void compare() {
        std::vector<std::string> found;
        for (int second = 0; second < 12; ++second) {   // what counts up comes to rest; a new day is told after ten
            askOthers();
            if (!until([&] { return !answers->awaited(); }, 5)) break;
            found = differences(*server, *loop->game);
            std::erase_if(found, [&](const std::string& line) {
                return std::ranges::any_of(mayDiffer, [&](auto& begin) { return line.starts_with(begin); });
            });
            if (found.empty()) return;
            wait(1);
        }
        for (const std::string& line : found) ADD_FAILURE() << line;
    }
    std::vector<std::string> mayDiffer;

    // A journey in which several play.
    virtual std::string town() const { return server->url(""); }   // where its account is
    virtual void askOthers() {}   // what they have changed, before anything is compared

    void TearDown() override {
        compare();
        StaticInfoManager::close();
        forget();
        Journey::TearDown();
    }

    StringMobileZenka* root = nullptr;

private:
    // What a new process would not know either.
    static void forget() {
        battle::TowerConfigData::towerConfigDataMap() = {};
        battle::TowerEffectConfigData::fightEffectConfigDataMap() = {};
        battle::TowerLvUpConfigData::towerLvUpConfigDataMap() = {};
        battle::BattleHeroConfigData::battleHeroConfigDataMap() = {};
        battle::MonsterSkillConfigData::monsterSkillConfigDataMap() = {};
        battle::WaveUnitConfigData::waveUnitConfigDataMap() = {};
        PlatformConfig::setPlatformRunner(nullptr);
        ZenkaConfig::getInstance()->copy(*make<ZenkaConfig>());
        Core::setStage(nullptr);
        SYS::STAGE = nullptr, SYS::OSTAGE = nullptr, SYS::apps = nullptr;
    }
};

}   // namespace zenka
