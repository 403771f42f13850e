// Journeys of the game package without the launcher: the player has an account of his own, or comes from a channel as
// the launcher would hand it over.
#pragma once

#include "game/battle/core/towertables.h"
#include "game/battle/core/waveunitconfigdata.h"
#include "game/common/platformconfig.h"
#include "game/common/sys.h"
#include "game/common/zenkaconfig.h"
#include "game/common/zenkastage.h"
#include "game/shell/stringmobilezenka.h"
#include "game/tables/staticinfomanager.h"
#include "launcher/platformrun.h"
#include "runtime/device/channelsdk.h"
#include "runtime/device/desktopchannel.h"
#include "tests/journeys/journey.h"

#include <filesystem>

namespace zenka {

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
        launcher::PlatformRun::loginURL = server->url("/zenkalogin/user!login.action");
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
    // The program ends, and is started again on the same device.
    void restart() {
        StaticInfoManager::close();
        forget();
        Journey::restart();
    }
    void TearDown() override {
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
