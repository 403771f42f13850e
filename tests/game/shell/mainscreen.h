// A player in the town, and the models that its bars read, before a server that answers when the test says so.
#pragma once

#include "game/common/giftcenterevent.h"
#include "game/common/newpubevent.h"
#include "game/common/timemanager.h"
#include "game/events/giftcentermodel.h"
#include "game/events/onlineboxmodel.h"
#include "game/events/sevengiftmodel.h"
#include "game/player/backpackmodel.h"
#include "game/player/checkmodel.h"
#include "game/player/guidermodel.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/tables/guide.h"
#include "game/tables/heroes.h"
#include "game/tasks/everydaytaskserver.h"
#include "game/tasks/taskmodel.h"
#include "game/town/mainscreen/avatarmediator.h"
#include "game/town/mainscreen/bottomactionmediator.h"
#include "game/town/mainscreen/rightactionmediator.h"
#include "game/town/mainscreen/systemconfigview.h"
#include "game/town/mainscreen/userlevelupview.h"
#include "game/ui/apps.h"
#include "tests/support/scene.h"
#include "tests/support/tables.h"
#include "tests/support/written.h"

namespace zenka {

class Town : public Object {
public:
    explicit Town(Display* screen) : context(make<Context>(screen)) {
        context->map<IRemote, Server>();
        context->map<TimeManager>();
        context->map<UserModel>();
        context->map<HeroModel>();
        context->map<BackpackModel>();
        context->map<CheckModel>();
        context->map<GuiderModel>();
        context->map<OnlineBoxModel>();
        context->map<SevenGiftModel>();
        context->map<GiftCenterModel>();
        context->map<EveryDayTaskServer>();
        context->map<TaskModel>();
        context->mediate<AvatarMediator>();
        context->mediate<BottomActionMediator>();
        context->mediate<RightActionMediator>();
        context->mediate<UserLevelUpMediator>();
        user = context->get<UserModel>();
        server = context->get<Server>();
    }

    struct Server : Model, IRemote {
        void load(std::string_view key, Value, Callback<const Value&> callback, const CallOptions&) override {
            asked += std::string(key) + " ";
            answer = callback;
        }
        std::string asked;
        Callback<const Value&> answer;
    };

    const Ref<Context> context;
    UserModel* user;
    Server* server;

protected:
    void onDispose() override {
        server->answer = {};   // it keeps whoever asked
        context->dispose();
    }
};

// The game's own list of features. Every one is open until a test closes it.
class TownTables : protected Tables {
protected:
    TownTables() {
        fill(store->expInfoDic, &ExpInfo::level, "level,user_exp\n9,900\n10,1200\n35,9100\n");
        for (const TableStep& step : tableSteps())
            if (std::string_view(step.table) == "openList") step.compiled(step.file, *store);
        for (const auto& [id, row] : store->openListInfoDic) written(row).taskId = "0", written(row).levelId = 0;
    }
    void close(const Key& feature) { written(store->openListInfoDic[feature]).taskId = "77"; }
};

}   // namespace zenka
