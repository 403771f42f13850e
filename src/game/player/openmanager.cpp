#include "game/player/openmanager.h"

#include "game/tables/guide.h"
#include "game/tables/shops.h"
#include "game/tables/staticinfomanager.h"

namespace zenka {

bool OpenManager::checkOpen(const std::string& id, const std::vector<std::string>* finishedTasks, int passedStage) {
    if (!openManage) return true;

    const OpenListInfo* const row = StaticInfoManager::getInstance()->openListInfoDic[id];
    if (!row) throw std::runtime_error("[OpenManager]在开启列表中没有找到id为" + id + "的功能或者建筑");

    if (row->taskId != "0") return finishedTasks && std::ranges::count(*finishedTasks, row->taskId);
    return passedStage >= row->levelId;
}

namespace {

constexpr int VipInfo::*GRADES[] = {&VipInfo::vip0,  &VipInfo::vip1,  &VipInfo::vip2, &VipInfo::vip3, &VipInfo::vip4,
                                    &VipInfo::vip5,  &VipInfo::vip6,  &VipInfo::vip7, &VipInfo::vip8, &VipInfo::vip9,
                                    &VipInfo::vip10, &VipInfo::vip11, &VipInfo::vip12};

const VipInfo* benefit(int id) { return StaticInfoManager::getInstance()->vipInfoDic[id]; }

}   // namespace

int VipHelp::needVipGrade(int id, double value) {
    const VipInfo* const row = benefit(id);
    for (int grade = 0; row && grade < static_cast<int>(std::size(GRADES)); ++grade)
        if (row->*GRADES[grade] >= value) return grade;
    return 0;
}

int VipHelp::levelRequirements(int id) {
    const VipInfo* const row = benefit(id);
    return row ? row->levelopen : -1;
}

int VipHelp::getCurVipGradeValue(int id, int grade) {
    const VipInfo* const row = benefit(id);
    return row && grade >= 0 && grade < static_cast<int>(std::size(GRADES)) ? row->*GRADES[grade] : 0;
}

}   // namespace zenka
