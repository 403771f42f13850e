#include "game/tables/town.h"

#include "game/tables/staticinfomanager.h"
#include "runtime/files/json.h"

namespace zenka {

const FuzzletInfo* FuzzletInfo::getPetTrainVoByCount(int level) {
    const FuzzletInfo* row = StaticInfoManager::getInstance()->fuzzletStaticInfoDic[level];
    if (!row) throw std::runtime_error("该守护兽数据不存在!");
    return row;
}

void GuildBuildingStaticVO::ps(const std::string& json) {
    if (!json.empty()) parameters = readJson(json);
}

}   // namespace zenka
