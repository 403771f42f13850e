// A player who is a program. What he gets comes from the server's own handlers, and what he wins is decided by the game's
// own battle. He does what the game tells him: follows the main tasks, collects what waits for him, wears and improves what
// he has, and fights on as long as his evening and his stamina last.
#pragma once

#include "bench/fight.h"
#include "game/common/refusal.h"
#include "server/battles.h"
#include "server/chance.h"
#include "server/common.h"
#include "server/game.h"
#include "server/room.h"

#include <optional>
#include <set>
#include <sstream>

namespace zenka::server {

struct Habits {
    const char* name;
    battle::Hand hand;
    double hours;    // an evening
    int tries;       // at a wave that he loses, an evening
    bool thorough;   // gilds, trains, lights stars; others train and light as much as the day's tasks ask for
};

inline Value copyOf(const Value& value) {   // with lists and maps of its own
    if (value.kind() == Value::LIST) {
        Value::List all;
        all.reserve(value.list().size());
        for (const Value& each : value.list()) all.push_back(copyOf(each));
        return all;
    }
    if (value.kind() == Value::MAP) {
        Value::Map all;
        all.reserve(value.map().size());
        for (const auto& [name, each] : value.map()) all.push_back({name, copyOf(each)});
        return all;
    }
    return value;
}

// Commands change it as they do on the server, and what is refused changes nothing.
class Account : Neighbours {
public:
    explicit Account(double begin) : now(begin), state(newPlayer(ID, begin, false)) {}

    Value ask(const std::string& command, const Value& asked = Value::Map()) {
        const Value after = copyOf(state);
        Common::Use use(common_);
        Player player(after, now, this);
        refillStamina(player);
        Value reply;
        try {
            reply = Commands::all().at(command)(player, asked);
            for (const Afterwards deed : AfterCommand::all()) deed(player, {command, asked, reply});
        } catch (const Refused& refused) {
            return {{"f", refused.code}};
        }
        refillStamina(player);
        if (const double paid = goldOf(state) - goldOf(after); paid > 0) spent[command] += paid;
        state = after;
        use.keep();
        return reply;
    }
    bool can(const std::string& command, const Value& asked = Value::Map()) { return !refusal(ask(command, asked)); }
    void login() {
        Common::Use use(common_);
        Player player(state, now, this);
        const Value reply = copyOf(state);
        for (const LoginPart& part : AtLogin::all()) part(player, reply);
        use.keep();
    }

    double now;
    Value state;
    std::map<std::string, double> spent;   // gold, by command

private:
    static constexpr int ID = 100'001;

    static double goldOf(const Value& state) { return state["UserInfo"]["userMoney"].asNumber(); }
    std::vector<int> ids() const override { return {ID}; }
    const Player look(int) const override { refuse(UNKNOWN_PLAYER); }
    void visit(int, std::function<void(Player&)>) override {}

    const std::string file_ = testing::TempDir() + "common" + std::to_string(getpid()) + ".json";
    Common common_{(std::remove(file_.c_str()), file_)};
};

class Somebody : public Account {
public:
    Somebody(const Habits& habits, double begin) : Account(begin), habits_(habits) {
        ask("guide!changeGuideFlag", {{"step", 1}, {"heroId", 1003}, {"roleName", "长路"}});
    }

    void evening() {
        login();
        tried_.clear(), today_.clear();
        bool hasRun = false;
        const double end = now + habits_.hours * 3600;
        for (double next = now; now < end;) {
            if (now >= next) collect(), work(), spend(), next = now + 600;
            while (wouldFill(fullestBag + 1)) ++fullestBag;
            if (goOn()) claim();
            else if (!std::exchange(hasRun, true)) run();
            else if (!(lacksStones() && sweep()) && !heroStage(&Somebody::isOfUse) && !sweep())
                now += 300;   // he waits for boxes and for the arena
        }
        claim();
    }

    int level() const { return state["UserInfo"]["expLevel"].asInt(); }
    int stage() const { return state["UserInfo"]["huntInfo"].asInt(); }   // the last one that he has won
    double gold() const { return state["UserInfo"]["userMoney"].asNumber(); }
    std::string mainTask() const {
        const Value open = state["tasks"]["open"];
        for (const auto& [id, done] : open.map())
            if (row("s_task", {{"task_id", id}})["task_type"] == MAIN_TASK) return std::string(id);
        return "";
    }
    double step() const {   // of what he wears
        double sum = 0;
        const auto pieces = worn();
        for (const Value& piece : pieces) sum += stepOf(piece);
        return pieces.empty() ? 0 : sum / static_cast<double>(pieces.size());
    }
    std::vector<Value> lineUp() const {
        std::vector<Value> all;
        const Value heroes = state["HeroList"];
        for (const Value& hero : heroes.list())
            if (hero["fieldNum"].asInt() > 0) all.push_back(hero);
        return all;
    }

    std::function<void(int map)> meets;                // before his first try of an evening
    int fullestBag = 0;                                // cells, when he went to fight
    std::map<int, int> lost;                           // fights, by stage
    std::map<std::pair<int, int>, double> strengths;   // of monsters, by map and wave, beside what the tables say

private:
    static constexpr int MAIN_TASK = 1, EQUIPMENT = 1, GEM = 2, BODY = 5;   // pieces of a hero that gold improves
    static constexpr int DUST = 1030020, SOUL = 1120122, DAWN_MAP = 2001;
    static constexpr int PILLS[] = {1900002, 1900001, 1900000};

    static const Value& item(const Value& itemId) {   // asked for so often that it is kept
        static std::map<int, const Value*> known;
        const Value*& found = known[itemId.asInt()];
        if (!found) found = &server::item(itemId);
        return *found;
    }
    bool isOpen(int feature) const {
        const Value& known = row("openList", {{"id", feature}});
        const Value done = state["tasks"]["finished"], task = known["taskId"];
        return known["levelId"].asInt() <= stage() &&
               (task == 0 || std::ranges::count(done.list(), Value(task.asInt())) > 0);
    }
    int count(int thing) const { return Player(state, now).count(thing); }
    bool wouldFill(int cells) const {   // what he has, a bag of so many
        const Value info = state["UserInfo"], own = info["gridCount"];
        info.set("gridCount", cells);
        const bool full = bagIsFull(Player(state, now));
        info.set("gridCount", own);
        return full;
    }
    void again(const std::string& command, const Value& asked = Value::Map(), int most = 20) {
        while (most-- > 0 && can(command, asked)) {}
    }
    void each(const std::string& command, const char* name, int last) {
        for (int id = 1; id <= last; ++id) can(command, {{name, id}});
    }
    // What a command lists, one after the other
    void eachOf(const Value& list, const std::string& command, std::initializer_list<const char*> names) {
        for (const Value& one : list.list()) {
            const Value asked = Value::Map();
            for (const char* name : names) asked.set(name, one[name]);
            can(command, asked);
        }
    }

    // ---- What waits for him

    void collect() {
        again("onlinebox!onLineBox"), again("build!productMoney"), again("activity!getReward"),
            can("arena!arenaReward");
        can("battle!enterHuntPlace"), can("battle!impose");
        eachOf(ask("onlinebox!viewDailyReward")["rewardList"], "onlinebox!getDailyReward", {"rewardType", "rewardId"});
        eachOf(ask("mail!viewUserMails")["userMails"], "mail!getAttachment", {"userMailId"});
        each("onlinebox!getSevenBox", "boxId", 7), each("openServe!getLVGrowReward", "rewardId", 12);
        if (isOpen(SIGN)) each("sign!signIn", "date", 31);
        claim();
    }

    // What it brings is used at once, as the next one may ask for that.
    void claim() {
        ask("task!taskInfo");
        for (bool more = true; std::exchange(more, false);) {
            const Value open = state["tasks"]["open"];
            for (const auto& [id, done] : open.map())
                if (has(row("s_task", {{"task_id", id}}))) more = can("task!finishTask", {{"taskId", id}}) || more;
            if (more) spend();
        }
        for (const Value& task : rows("s_everyday_task").list())
            can("task!finishSingleDayTask", {{"taskId", task["task_id"]}});
    }

    static constexpr int HERO_LEVEL = 1, RANK = 3, GEMS_SET = 10, COLLECT = 11, GRADE = 13, USE = 15, GOLD = 19,
                         HEROES = 26, WEAR = 28;   // what tasks want

    // What a task asks him to own; what it asks him to do the server counts.
    bool has(const Value& task) const {
        const int type = task["target_type"].asInt(), target = task["target"].asInt();
        const Value heroes = state["HeroList"], bag = state["UserPackageItemList"];
        const auto countIf = [](const Value& list, const auto& isOne) {
            return std::ranges::count_if(list.list(), isOne);
        };
        std::ptrdiff_t own = 0;
        switch (type) {
        case HERO_LEVEL:
        case HEROES: own = countIf(heroes, [&](const Value& hero) { return hero["level"].asInt() >= target; }); break;
        case GRADE: own = countIf(heroes, [&](const Value& hero) { return gradeOf(hero) == target; }); break;
        case COLLECT: own = count(target); break;
        case GOLD: own = static_cast<std::ptrdiff_t>(gold()); break;
        case WEAR: own = std::ssize(worn()); break;
        case RANK:
            own = countIf(bag, [&](const Value& piece) {
                return piece["itemType"] == EQUIPMENT && (stepOf(piece) / 6 + 1) * 10 + stepOf(piece) % 6 >= target;
            });
            break;
        case GEMS_SET:
            for (const Value& piece : bag.list())
                for (const auto& [hole, gem] : gemsIn(piece)) own += item(gem)["item_level"] == target;
            break;
        default: return true;
        }
        return own >= task["target_num"].asInt();
    }
    bool isAskedFor(int thing) const {
        const Value open = state["tasks"]["open"];
        return std::ranges::any_of(open.map(), [&](const auto& task) {
            const Value& known = row("s_task", {{"task_id", task.name}});
            return known["target"] == thing && (known["target_type"] == COLLECT || known["target_type"] == USE) &&
                   task.value.asInt() < known["target_num"].asInt();
        });
    }

    std::set<int> askedGems() const {   // their levels
        std::set<int> levels;
        const Value open = state["tasks"]["open"];
        for (const auto& [id, done] : open.map())
            if (const Value& task = row("s_task", {{"task_id", id}}); task["target_type"] == GEMS_SET)
                levels.insert(task["target"].asInt());
        return levels;
    }
    int askedRank() const {   // by the main task
        const Value& task = row("s_task", {{"task_id", mainTask()}});
        return task["target_type"] == RANK ? task["target"].asInt() / 10 : 0;
    }

    // ---- What the town has for him to do

    static constexpr int ALTAR = 1004, POOL = 1009, TOTEM = 1011, FIELDS = 1100, POND = 3001, SIGN = 3011, ARENA = 3013,
                         DAWN = 3014, NIGHT = 3015, ESCORT = 3022, HERO_STAGES = 4015, GEMS = 5001, SOULS = 5004,
                         GILDING = 5005;                           // of openList
    static constexpr int TRAINING = 46, STARS = 61, BRAVER = 74;   // of s_everyday_task

    void work() {
        if (isOpen(FIELDS)) {
            again("devil!driveDevil", {{"driveType", 1}});
            each("plant!openEarth", "earthId", 10);
            for (int field = 1; field <= 10; ++field) {
                can("plant!gainPlant", {{"plantId", field}});
                for (const Value& seed : rows("s_seed").list())
                    if (can("plant!cropPlant", {{"plantId", field}, {"seedId", seed["item_id"]}})) break;
            }
        }
        if (isOpen(POND)) again("fishing!getFish", {{"grade", 2}}), can("fishing!gainsAllReward");
        if (isOpen(ESCORT)) can("dart!endDart", {{"isSpeed", false}}), can("dart!startDart");
        if (isOpen(ARENA)) duel();
    }

    // The best one who isn't above his own level, or else the last.
    void duel() {
        const Value all = ask("arena!intoArena")["enemyList"];
        Value::List enemies = all.list();
        std::ranges::sort(enemies, {}, [](const Value& enemy) { return enemy["rankId"].asInt(); });
        const auto equal =
            std::ranges::find_if(enemies, [&](const Value& enemy) { return enemy["level"].asInt() <= level(); });
        const Value& chosen = equal == enemies.end() ? enemies.back() : *equal;
        can("pvp!playArena", {{"enemyId", chosen["userId"]}});
    }

    // ---- What he has, and what it is good for

    void spend() {
        recruit();
        choose();
        feed();
        if (isOpen(GEMS)) setGems();
        const int asked = askedRank();
        improve("mania!equipmentUpLevel", "mania!equipmentUpStage", [&](const Value& piece) {
            const int step = stepOf(piece);
            return step / 6 + 1 < asked ? -step : step;   // those that are nearly there come first
        });
        if (habits_.thorough && isOpen(GILDING) && !isAskedFor(DUST))
            improve("mania!equipUpStar", nullptr, [](const Value& piece) { return piece["ps"]["1003"].asInt(); });
        if (isOpen(POOL)) train();
        if (isOpen(TOTEM)) daily(STARS, "starskill!starUpgrade", {{"star_number", 1}});
        if (isOpen(SOULS) && !isAskedFor(SOUL))
            for (const Value& hero : lineUp())
                daily(BRAVER, "endless!addFightSoul",
                      {{"userHeroId", hero["id"]}, {"soulLevel", hero["soulLevel"].asInt() + 1}}, 1);
        if (habits_.thorough) can("build!upgradeBuilding", {{"type", 1}});
    }

    // As often as he can; whoever isn't thorough, as often as the day's small task asks for it.
    void daily(int deed, const std::string& command, const Value& asked, int most = 20) {
        if (!habits_.thorough)
            most = std::min(most, row("s_everyday_task", {{"event_type", deed}})["operate_num"].asInt() - today_[deed]);
        while (most-- > 0 && can(command, asked)) ++today_[deed];
    }

    static int gradeOf(const Value& hero) { return row("s_hero", {{"hero_id", hero["heroId"]}})["type"].asInt(); }
    static int stepOf(const Value& piece) {
        const Value& known = item(piece["itemId"]);
        return 6 * (known["stage_count"].asInt() - 1) + known["equipment_level"].asInt();
    }

    void recruit() {
        if (!isOpen(ALTAR)) return;
        const char* const lamps[] = {"build!recruitChuanQi", "build!recruitShiShi", "build!recruitYouXiu"};
        constexpr int FREE = 1, ONE = 2, TEN = 3, LEGEND = 280, TEN_FOR_GOLD = 27'000;
        for (const char* lamp : lamps) again(lamp, {{"type", FREE}});
        for (const char* lamp : {lamps[0], lamps[1]}) again(lamp, {{"type", ONE}, {"omoney", 0}});   // with his slips
        again(lamps[0], {{"type", ONE}, {"omoney", LEGEND}});
        while (gold() > TEN_FOR_GOLD + 50'000 + 4000 * level() && can(lamps[2], {{"type", TEN}})) {}
        for (const Value& known : rows("s_recruit_hero").list())
            if (known["state"] == 1 && count(known["soul_id"].asInt()) > 0)
                can("build!recruitHero", {{"heroId", known["hero_id"]}});
        const Value heroes = state["HeroList"];
        for (const Value& hero : heroes.list()) again("build!heroUpStar", {{"uHeroId", hero["id"]}});
    }

    // The best heroes stand in the line-up, himself first; a new one has to be clearly better.
    void choose() {
        const auto worth = [&](const Value& hero) {
            const bool himself = row("s_hero", {{"hero_id", hero["heroId"]}})["lead_role"] == 1;
            return 1000 * himself + 10 * gradeOf(hero) + 5 * hero["starLevel"].asInt() +
                   8 * (hero["fieldNum"].asInt() > 0) + 10 * hero["level"].asInt() / level();
        };
        Value::List heroes = state["HeroList"].list(), places;
        std::ranges::stable_sort(heroes, std::ranges::greater(), worth);
        const auto most = std::ranges::count_if(rows("s_embattle_field").list(), [&](const Value& place) {
            return place["user_level"].asInt() <= level();
        });
        heroes.resize(std::min(heroes.size(), static_cast<std::size_t>(most)));
        for (const Value& hero : heroes)
            places.push_back({{"userHeroId", hero["id"]}, {"fieldNum", std::ssize(places) + 1}});
        if (std::ranges::any_of(heroes, [](const Value& hero) { return hero["fieldNum"] == 0; }))   // one has to go
            for (const Value& piece : worn())
                can("userPackage!takeOffEquipment", {{"userPackageId", piece["userPackageId"]}});
        can("embattleAction!embattleHero", {{"embattle", places}});
        for (const Value& hero : heroes) can("userPackage!onekeyWearEquipment", {{"userHeroId", hero["id"]}});
    }

    // The line-up, and whom the main task asks for besides.
    std::vector<Value> pupils() const {
        std::vector<Value> all = lineUp();
        const Value& task = row("s_task", {{"task_id", mainTask()}});
        Value::List others = state["HeroList"].list();
        std::ranges::stable_sort(others, std::ranges::greater(),
                                 [](const Value& hero) { return hero["level"].asInt(); });
        for (const Value& hero : others)
            if (task["target_type"] == HEROES && std::ssize(all) < task["target_num"].asInt() && hero["fieldNum"] == 0)
                all.push_back(hero);
        return all;
    }

    void feed() {
        for (const int pill : PILLS)
            for (bool more = true; std::exchange(more, false);) {
                const auto heroes = pupils();
                const Value least =
                    *std::ranges::min_element(heroes, {}, [](const Value& hero) { return hero["level"].asInt(); });
                const bool useful = least["level"].asInt() < level() || isAskedFor(pill);
                more = useful && can("build!heroDevourPill", {{"uHeroId", least["id"]}, {"itemId", pill}});
            }
    }

    std::vector<Value> worn() const {   // by the line-up, without wings
        std::vector<Value> all;
        const auto heroes = lineUp();
        const Value bag = state["UserPackageItemList"];
        for (const Value& piece : bag.list())
            if (piece["itemType"] == EQUIPMENT && item(piece["itemId"])["equipment_type"].asInt() <= BODY &&
                std::ranges::any_of(heroes, [&](const Value& hero) { return hero["id"] == piece["userHeroId"]; }))
                all.push_back(piece);
        return all;
    }

    static std::map<int, int> gemsIn(const Value& piece) {   // by hole
        std::map<int, int> gems;
        std::istringstream holes(piece["ps"]["1002"].asText());
        for (std::string hole; std::getline(holes, hole, ';');) gems[numbers(hole).at(0)] = numbers(hole).at(1);
        return gems;
    }

    void setGems() {
        const std::set<int> asked = askedGems();
        for (int round = 0; round < 2; ++round) {   // what is left makes better ones
            for (const Value& piece : worn())
                can("mania!onekeyInstallGemstone", {{"ePackageId", piece["userPackageId"]}});
            const Value bag = state["UserPackageItemList"];
            for (const Value& gem : bag.list())
                if (const int three = gem["itemCount"].asInt() / 3 * 3;
                    gem["itemType"] == GEM && three > 0 && !isAskedFor(gem["itemId"].asInt()) &&
                    !asked.contains(item(gem["itemId"])["item_level"].asInt()))
                    can("mania!packGemstoneSynthesis", {{"itemID", gem["itemId"]}, {"useCount", three}});
        }
        if (!asked.empty()) showGems(*asked.begin());
    }

    // A task counts gems of its own level only. They take the places of others until it is done.
    void showGems(int level) {
        const Value bag = state["UserPackageItemList"];
        for (const Value& gem : bag.list())
            if (gem["itemType"] == GEM && item(gem["itemId"])["item_level"] == level)
                for (const Value& piece : worn())
                    for (const Value& hole : rows("s_open_gemstone_hole").list()) {
                        const auto set = gemsIn(piece);
                        const auto now = set.find(hole["hole_num"].asInt());
                        if (hole["hole_type"] != item(gem["itemId"])["attribute_type"] || now == set.end() ||
                            item(now->second)["item_level"] == level)
                            continue;
                        const Value asked{{"ePackageId", piece["userPackageId"]},
                                          {"gPackageId", gem["userPackageId"]},
                                          {"holeNum", hole["hole_num"]}};
                        can("mania!uninstallGemstone", asked), can("mania!installGemstone", asked);
                    }
    }

    // The lowest piece first, as long as anything can be improved.
    template <class Height> void improve(const char* command, const char* orElse, Height heightOf) {
        for (std::set<int> done;;) {
            Value lowest;
            for (const Value& piece : worn())
                if (!done.contains(piece["userPackageId"].asInt()) &&
                    (!lowest.has() || heightOf(piece) < heightOf(lowest)))
                    lowest = piece;
            if (!lowest.has()) return;
            const Value asked{{"userPackageId", lowest["userPackageId"]}};
            if (!can(command, asked) && !(orElse && can(orElse, asked))) done.insert(lowest["userPackageId"].asInt());
        }
    }

    void train() {   // for gold: stones are for VIPs
        for (const Value& hero : lineUp())
            if (!habits_.thorough || gold() > 20'000 + 3000 * level())
                daily(TRAINING, "starlight!trainHeroPropertyByGold",
                      {{"userBuildingId", 9}, {"userHeroId", hero["id"]}}, 3);
    }

    // ---- Battles

    bool goOn() {
        return battle(CAMPAIGN, stage() + 1, habits_.tries) || (isOpen(NIGHT) && night()) ||
               heroStage(&Somebody::isNext);
    }

    // Until it is won, or until he has lost it too often this evening.
    bool battle(int kind, int map, int tries) {
        std::optional<battle::Fight> field;
        while (tried_[map] < tries) {
            const Value entered =
                ask("battle!enterBattlePoint", {{"pveType", kind}, {"pointId", map}, {"battleType", 0}});
            if (refusal(entered)) return false;
            if (meets && kind == CAMPAIGN) meets(map);
            const Value& wave = entered["waveId"];
            const int left = fight(field, map, entered, wave.asInt());
            if (left > 0) {
                tried_[map] = 0;
                return can("battle!endBattle", {{"pveType", kind},
                                                {"pointInstanceId", entered["pointInstanceId"]},
                                                {"battleType", 0},
                                                {"pointId", map},
                                                {"waveId", wave},
                                                {"resultType", 1},
                                                {"hpNow", left}});
            }
            ++tried_[map];
            if (kind == CAMPAIGN) ++lost[map];
        }
        return false;
    }

    double strengthOf(int map, int wave) const {
        const auto own = strengths.find({map, wave});
        return own == strengths.end() ? 1 : own->second;
    }
    int fight(std::optional<battle::Fight>& field, int map, const Value& entered, int wave) {
        if (!field) field.emplace(map, state, habits_.hand, entered);
        const battle::Outcome outcome = field->fight(wave, static_cast<unsigned>(dice()()), strengthOf(map, wave));
        now += outcome.seconds + 15;
        return outcome.left;
    }

    bool night() {
        const int next = 10'001 + static_cast<int>(state["elite"]["won"].map().size());
        if (battle(ELITE, next, 2)) return true;
        bool swept = false;
        for (int chapter = 1; chapter <= 4; ++chapter)
            swept = can("battle!againBattle", {{"pveType", +ELITE}, {"chapterId", chapter}}) || swept;
        return swept;
    }

    // The last one that is worth it, by its crystals, or the next one on the way there. Only VIPs may sweep them.
    bool heroStage(bool (Somebody::*isWorth)(int crystal) const) {
        if (!isOpen(HERO_STAGES)) return false;
        ask("battle!openSoulBattleDlg");
        const int next = state["heroStages"]["frontier"].asInt();
        for (int map = next; map > 30'000; --map)
            for (const Value& stage : rows("s_soulbattle_reward").list())
                if (const int there = stage["point_id"].asInt(); there == map || (map == next && there > map))
                    if ((this->*isWorth)(stage["reward_items"].asInt()) && battle(HERO_STAGE, map, 2)) return true;
        return false;
    }
    bool isNext(int crystal) const { return row("s_task", {{"task_id", mainTask()}})["target"] == crystal; }
    bool isOfUse(int crystal) const {   // as long as its hero lacks a star
        constexpr int MOST_STARS = 5;
        const Value heroes = state["HeroList"];
        return std::ranges::none_of(heroes.list(), [=](const Value& hero) {
            const Value& known = row("s_recruit_hero", {{"hero_id", firstForm(hero["heroId"])}});
            return known["soul_id"] == crystal && hero["starLevel"] == MOST_STARS;
        });
    }

    // For the next rank of what is worn
    bool lacksStones() const {
        std::map<int, int> needed;
        for (const Value& piece : worn()) {
            const Value& now = item(piece["itemId"]);
            needed[now["upstage_item"].asInt()] += now["upstage_item_count"].asInt();
        }
        return std::ranges::any_of(
            needed, [&](const auto& stone) { return stone.first != 0 && count(stone.first) < stone.second; });
    }

    // The boss who leaves most of what his equipment needs next.
    bool sweep() {
        std::set<int> needed;
        for (const Value& piece : worn())
            for (const int material : numbers(item(piece["itemId"])["upstage_item"])) needed.insert(material);
        int best = stage() < 10 ? 6 : 6 + (stage() - 6) / 4 * 4;
        double most = 0;
        for (const Value& drop : rows("s_battle_wave_bonus").list()) {
            const double each = drop["item_count"].asNumber() * drop["weight"].asNumber();
            if (needed.contains(drop["item_id"].asInt()) && drop["point_id"].asInt() <= stage() && each >= most)
                most = each, best = drop["point_id"].asInt();
        }
        if (can("battle!againBattle", {{"pveType", +CAMPAIGN}, {"pointId", best}, {"battleNum", 5}}))
            return now += 20, true;
        return can("battle!addPhysicalStrength", {{"omoney", 0}});
    }

    void run() {   // towards the dawn, until somebody gets through
        if (!isOpen(DAWN)) return;
        std::optional<battle::Fight> field;
        can("endless!cleanOut");   // as far as he has been before
        const Value entered = ask("endless!enterPoint");
        const Value told{{"pveType", +CAMPAIGN}, {"battleType", 0}, {"pointInstanceId", entered["pointInstanceId"]},
                         {"pointId", DAWN_MAP},  {"success", 1},    {"resultType", 1},
                         {"hpNow", 1},           {"count", 20}};
        for (int wave = entered["waveId"].asInt(); !refusal(entered) && fight(field, DAWN_MAP, entered, wave) > 0;
             ++wave)
            told.set("waveId", wave), ask("endless!endWave", told);
        ask("endless!endBattle", told);
    }

    const Habits& habits_;
    std::map<int, int> tried_;   // this evening, by map
    std::map<int, int> today_;   // how often he has done what the day's small tasks ask for
};

}   // namespace zenka::server
