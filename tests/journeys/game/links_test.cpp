// The links of tasks, of things and of empty equipment places. Each leads the player somewhere, and he finds back.
#include "game/campaign/jumpconnection.h"
#include "game/common/sys.h"
#include "game/ui/apps.h"
#include "server/game.h"
#include "tests/journeys/game/package.h"

#include <set>

namespace zenka {

namespace {

class Links : public PackageJourney {
protected:
    // All windows that the tables lead to, and of the many stages the first of each kind.
    static std::set<std::string> inTheTables() {
        std::set<std::string> links{"1^1^3", "1^3^30006"};
        const auto add = [&](const char* table, const char* column) {
            for (const Value& row : server::rows(table).list())
                if (const std::string link = row[column].asText(); link.starts_with("2^")) links.insert(link);
        };
        for (const char* table : {"s_item", "s_task", "s_everyday_task"}) add(table, "jump_guide");
        add("jumpEquipHole", "jump_data");
        return links;
    }
    bool isHome() { return SYS::apps->LAYER_POP->children().empty() && !shows("popWindowAlphaMaskImage"); }
    void goBack() {
        for (const char* way : {"returnButton", BESIDE})
            if (shows(way)) return tap(way);
    }
};

}   // namespace

TEST_F(Links, LeadSomewhereAndBack) {
    comeHome();
    server->player([](server::Player& player) { player.info().set("huntInfo", 100); });   // so far, all is open
    restart();
    comeHome();
    for (const std::string& link : inTheTables()) {
        SCOPED_TRACE(link);
        JumpConnection::jump(link, JumpConnection::FROM_TASK);
        ASSERT_TRUE(until([&] { return shows("returnButton") || shows("popWindowAlphaMaskImage"); }, 10));
        wait(1);
        for (int windows = 0; windows < 3 && !isHome(); ++windows) goBack(), wait(1);
        ASSERT_TRUE(isHome());
    }
}

}   // namespace zenka
