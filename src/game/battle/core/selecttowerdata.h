// The heroes to choose from in the HUD's hero bar, each with the tower that it would be built as.
#pragma once

#include "game/battle/core/battleherodata.h"

namespace zenka::battle {

class SelectTowerDataVo : public BaseVo {
public:
    double towerConfigId = 1;
    Ref<BattleHeroDataVo> battleHeroDataVo;
    double rangeNum = 0;   // of the hero's attack, in pixels

    // Of that tower
    std::string towerName, linkName, smallpic;
    std::string enabledPic, forbidPic;   // its icon while it is dragged, where it may stand and where not
};

class SelectTowerDataModel : public BaseModel {
public:
    Ref<SelectTowerDataVo> creatSelectTowerVo(BattleHeroDataVo* hero);   // as the hero's first tower
    void updateSelectTowerVo(SelectTowerDataVo& entry);                  // after another tower was chosen
    void changeTowerConfigId(SelectTowerDataVo& entry);                  // the hero's next tower, round and round
};

}   // namespace zenka::battle
