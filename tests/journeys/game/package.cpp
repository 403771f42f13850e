#include "tests/journeys/game/package.h"

#include "game/battle/core/towertables.h"
#include "game/battle/core/userdatamodel.h"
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
#include "tests/journeys/game/books.h"

#include <filesystem>

namespace zenka {

std::vector<Object*> battleModels() {
    std::vector<Object*> models;
    if (const auto* const battle = battle::LogicManager::getInstance())
        for (const auto& model : battle->modelVector()) models.push_back(model.get());
    return models;
}

void PackageJourney::start(IPlatformRun* channel) {
    root = loop->overlay->addChild(make<StringMobileZenka>());
    root->setPlatformRunner(channel);
    root->setAssetFolderUrl(std::filesystem::absolute(RESOURCES));
}

void PackageJourney::startFromChannel() {
    device->channel = make<DesktopChannel>();
    launcher::PlatformRun::loginURL = town() + "/zenkalogin/user!login.action";
    auto* const channel = device->only<launcher::PlatformRun>();
    channel->platformInit();
    start(channel);
}

void PackageJourney::comeHome() {
    startFromChannel();
    ASSERT_TRUE(reach("EnterButton"));
    tap("EnterButton");
    ASSERT_TRUE(reach("newBtn_btnSystem", 300)) << "the town has not appeared";
    wait(1);
}

void PackageJourney::visit(const char* house) {
    ASSERT_TRUE(reach(house));
    const Rect place = find(house)->bounds(nullptr);
    const Point middle{static_cast<float>(screen.width) / 2, static_cast<float>(screen.height) / 2};
    press(middle, {middle.x - place.x - place.width / 2, 0}, 0.3);
    wait(1);
    tap(house);
}

void PackageJourney::openCard(const char* card) {
    tap("newBtn_btnFuben");
    ASSERT_TRUE(reach(card));
    wait(1);
    tap(card);
}

void PackageJourney::enterEndlessRun() {
    openCard("fubenBackMovie4");
    ASSERT_TRUE(reach("剩余次数：1"));
    wait(1);
    tap("btnStart");
    ASSERT_TRUE(reach("总击杀", 300));
    wait(1);
    ofBattle<battle::UserDataModel>()->oneKeyAddAllTower();
    wait(1);
}

void PackageJourney::restart() {
    compare();
    forget();
    Journey::restart();
}

void PackageJourney::compare() {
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

void PackageJourney::TearDown() {
    compare();
    forget();
    Journey::TearDown();
}

void PackageJourney::forget() {
    StaticInfoManager::close();
    battle::TowerConfigData::towerConfigDataMap() = {};
    battle::TowerEffectConfigData::fightEffectConfigDataMap() = {};
    battle::TowerLvUpConfigData::towerLvUpConfigDataMap() = {};
    battle::BattleHeroConfigData::battleHeroConfigDataMap() = {};
    battle::MonsterSkillConfigData::monsterSkillConfigDataMap() = {};
    battle::WaveUnitConfigData::waveUnitConfigDataMap() = {};
    PlatformConfig::setPlatformRunner(nullptr);
    ZenkaConfig::getInstance()->copy(*make<ZenkaConfig>());
    SYS::STAGE = nullptr, SYS::OSTAGE = nullptr, SYS::apps = nullptr;
}

}   // namespace zenka
