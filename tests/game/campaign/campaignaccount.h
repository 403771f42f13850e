// A player on a campaign of two regions: six single stages, then groups that end with the bosses of stages 10 and 14.
#pragma once

#include "game/campaign/crosshuntingpointcommandnew.h"
#include "game/campaign/huntinggroundmodel.h"
#include "game/campaign/huntingpointmodel.h"
#include "game/common/huntinggroundevent.h"
#include "game/common/zenkaconfig.h"
#include "game/spending/itemconusmermodel.h"
#include "game/tables/places.h"
#include "tests/game/player/account.h"

namespace zenka {

class CampaignAccount : public Account {
protected:
    CampaignAccount() {
        add([&] {
            fill(store->HuntingMapDataInfoDic, &HuntingMapDataInfo::map_id,
                 "map_id,smap_num,map_name,start_num\n1,6,yard,1\n2,9,hill,7\n");
            for (int stage = 1; stage <= 15; ++stage) {
                const auto row = make<FroceGainInfo>();
                row->id = row->map_id = stage;
                row->point_type = stage >= 10 && stage % 4 == 2;
                store->FroceGainInfoDic.put(stage, row);
            }
        });
        root->map<ItemConusmerModel>();
        root->map<HuntingPointModel>();
        root->map<HuntingGroundModel>();
        root->command<CrossHuntingPointCommandNew>(root->everywhere, HuntingGroundEvent::HUNTING_CROSS_POINT);
        ground = root->get<HuntingGroundModel>();
        points = root->get<HuntingPointModel>();
    }
    void begin(int passed) {   // the game login, and what follows it
        ground->setProgress(passed, 2);
        ground->init();
        server->reply(RemoteList::HUNTINGGROUND_GETDATA,
                      R"({"huntInfo": )" + std::to_string(passed) + R"(, "imposeSec": 1799, "forceImposeCount": 1})");
    }
    void pass(int stage) { user->crossHuntingPoint(stage); }
    std::string phases() const {   // "+": passed, "!": the next one, ".": locked
        std::string all;
        for (const auto& point : points->huntingPointVoVector())
            all += point->huntingPhase() == HuntingPointVo::PASSED    ? "+"
                   : point->huntingPhase() == HuntingPointVo::CURRENT ? "!"
                                                                      : ".";
        return all;
    }

    HuntingGroundModel* ground;
    HuntingPointModel* points;
};

}   // namespace zenka
