// What a battle costs: fought without a screen, and played with sound and 60 pictures a second, which nobody hears or sees,
// both against its own time; and a picture of it, from the display tree to the finished quads, against a bare loop that
// writes the same ones. It is the fullest battle that the game's tables have: 42 monsters within half a minute, five
// heroes who can't stop them all, and the HUD. Needs the built resources:
//     ninja -C build/play assets bench && build/play/bin/bench-battle
#include "game/common/zenkaconfig.h"
#include "game/player/battledatavo.h"
#include "game/remote/remotelist.h"
#include "game/resources/soundmanager.h"
#include "game/resources/zenkaresourceconfigloadhelper.h"
#include "game/spending/jsandas.h"
#include "runtime/files/json.h"
#include "runtime/files/xml.h"
#include "tests/game/battle/map/field.h"

#include <cstdio>
#include <ctime>

namespace zenka::battle {
namespace {

constexpr int ROUNDS = 8, FULLEST = 1009;   // the map of the opening battle
constexpr double PICTURE = 1.0 / 60;

// The heroes stand on the field when the battle begins. Afterwards the server says nothing.
class FiveTowers : public Model, public IRemote {
public:
    static constexpr const char* HEROES = R"([
        {"id": 11, "heroId": 1001, "starLevel": 1, "level": 30, "fieldNum": 1},
        {"id": 12, "heroId": 14, "starLevel": 1, "level": 30, "fieldNum": 2},
        {"id": 13, "heroId": 1, "starLevel": 1, "level": 30, "fieldNum": 3},
        {"id": 14, "heroId": 7, "starLevel": 1, "level": 30, "fieldNum": 4},
        {"id": 15, "heroId": 2, "starLevel": 1, "level": 30, "fieldNum": 5}])";

    void load(std::string_view call, Value, Callback<const Value&> answer, const CallOptions&) override {
        if (call == RemoteList::BATTLEFIELD_GETDATA)
            answer(readJson(R"({"s": 0, "waveId": 1, "pointData": [
                {"towerId": 1, "towerLevel": 1, "type": 1001, "userHeroId": 11},
                {"towerId": 6, "towerLevel": 1, "type": 14, "userHeroId": 12},
                {"towerId": 3, "towerLevel": 1, "type": 1, "userHeroId": 13},
                {"towerId": 4, "towerLevel": 1, "type": 7, "userHeroId": 14},
                {"towerId": 5, "towerLevel": 1, "type": 2, "userHeroId": 15}]})"));
    }
};

double processorTime() {   // of the game's own thread, in seconds
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

template <class Work> double microseconds(Work work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::micro>(std::chrono::steady_clock::now() - start).count();
}

// What the bare loop knows of a quad: its place, size and angle, and what it shows.
struct Sprite {
    float x, y, width, height, angle;
    std::uint32_t texels[4], colour;

    explicit Sprite(const Drawing::Quad& quad) {
        const auto& [corner, right, lower, opposite] = quad.corners;
        x = corner.x, y = corner.y;
        angle = std::atan2(right.y - y, right.x - x);
        width = std::hypot(right.x - x, right.y - y);
        height = (lower.y - y) * std::cos(angle) - (lower.x - x) * std::sin(angle);   // below 0: mirrored
        for (int i = 0; i < 4; ++i) texels[i] = quad.corners[i].texel;
        colour = corner.colour;
    }
};

void writeBare(std::vector<Drawing::Quad>& quads, const std::vector<Sprite>& sprites) {
    Drawing::Quad* quad = quads.data();
    for (const Sprite& sprite : sprites) {
        const float cosine = std::cos(sprite.angle), sine = std::sin(sprite.angle), x = sprite.x, y = sprite.y;
        const Point across{sprite.width * cosine, sprite.width * sine};
        const Point down{-sprite.height * sine, sprite.height * cosine};
        quad->corners[0] = {x, y, sprite.texels[0], sprite.colour};
        quad->corners[1] = {x + across.x, y + across.y, sprite.texels[1], sprite.colour};
        quad->corners[2] = {x + down.x, y + down.y, sprite.texels[2], sprite.colour};
        quad->corners[3] = {x + across.x + down.x, y + across.y + down.y, sprite.texels[3], sprite.colour};
        ++quad;
    }
}

void compare(const Drawing::Quad& one, const Drawing::Quad& other) {
    for (int i = 0; i < 4; ++i) {
        const auto &a = one.corners[i], &b = other.corners[i];
        if (std::abs(a.x - b.x) + std::abs(a.y - b.y) > 0.01f || a.texel != b.texel || a.colour != b.colour)
            throw std::logic_error("the bare loop writes other quads");
    }
}

class Battle : public Field {
public:
    Battle()
        : Field({joinHud, joinTowers, joinSkills, [](Wiring& battle) { battle.context->map<IRemote, FiveTowers>(); }}) {
        ZenkaConfig::getInstance()->resourcePath = RESOURCES;
        ZenkaTextureManager::getInstance()->clear();   // the tests' pictures
        TextureManager::getInstance()->clear();
        const auto list = readFile(RESOURCES "assets/asset_atf.xml"), sounds = readFile(RESOURCES "assets/sound.xml");
        if (!list || !sounds) throw std::runtime_error("make the resources first: ninja -C build/play assets");
        ZenkaResourceConfigLoadHelper::parseConfigAsset(readXml(*list).document_element());
        ResourceLoadHelper::loadByRelateObjectArr({"base_1", "battleprogram"});
        SoundManager::getInstance()->loadData(ZenkaConfig::getInstance()->IMAGE_URL(), *sounds);
        pass(1);

        context->map<JsAndAs>();
        GuiderModel::setFlag(200);   // he knows it all
        auto& heroes = *context->get<HeroModel>();
        heroes.updateHeroData(readJson(FiveTowers::HEROES));
        const auto battle = make<BattleDataVo>();
        battle->mapId = FULLEST;
        battle->heroAry = heroes.starArr();
        const auto session = model<UserDataModel>().creatUserDataVoByCreatObj(*battle);
        model<UserDataModel>().setUserDataVo(session);
        pass(30);   // the art is loaded, the towers come, and the HUD

        model<Chance>().seed(1);
        model<BattleMonsterUnitDataModel>().creatWaveByLevelIdAndWaveIdCopy(FULLEST, 1);
        model<UserDataModel>().beginWave();
    }
    ~Battle() override {
        GuiderModel::setFlag(-1);
        TearDown();
    }

    // These give how often the time spent fits into the battle's own.
    double fight() {
        const double start = processorTime();
        int steps = 0;
        for (; goesOn(); ++steps) frames();
        return steps * Clock::STEP / (processorTime() - start);
    }
    double play() {
        const double start = processorTime();
        int pictures = 0;
        for (; goesOn(); ++pictures) picture();
        return pictures * PICTURE / (processorTime() - start);
    }

    // The picture after each step of the battle
    struct Picture {
        std::size_t quads;
        double tree, bare;   // microseconds
    };
    std::vector<Picture> pictures() {
        std::vector<Picture> all;
        std::vector<Sprite> sprites;
        std::vector<Drawing::Quad> quads;
        while (goesOn()) {
            frames();
            const double tree = microseconds([&] { game->draw(); });
            const Drawing& drawing = game->drawing();
            const std::size_t count = drawing.batches().back().first + drawing.batches().back().count;
            sprites.clear();
            for (std::size_t i = 0; i < count; ++i) sprites.emplace_back(drawing.quads()[i]);
            quads.resize(count);
            all.push_back({count, tree, microseconds([&] { writeBare(quads, sprites); })});
            for (std::size_t i = 0; i < count; ++i) compare(quads[i], drawing.quads()[i]);
        }
        return all;
    }

private:
    void TestBody() override {}
    static bool goesOn() { return model<UserDataModel>().isStart(); }
    void picture() {
        while (answers->awaited()) answers->deliver(0.001);   // files are read by others, and cost nothing here
        turn(PICTURE);
        game->draw(), overlay->draw();
    }
    void pass(double seconds) {
        for (; seconds > 0; seconds -= PICTURE) picture();
    }
};

// The same battle again and again, as the machine may be busy: the smallest times count.
void measure() {
    double fought = 0, played = 0;
    std::vector<Battle::Picture> best;
    for (int round = 0; round < ROUNDS; ++round) {
        fought = std::max(fought, Battle().fight());
        played = std::max(played, Battle().play());
        const auto pictures = Battle().pictures();
        if (best.empty()) best = pictures;
        for (std::size_t i = 0; i < best.size(); ++i) {
            best[i].tree = std::min(best[i].tree, pictures.at(i).tree);
            best[i].bare = std::min(best[i].bare, pictures.at(i).bare);
        }
    }
    double quads = 0, tree = 0, bare = 0;
    for (const auto& picture : best)
        quads += static_cast<double>(picture.quads), tree += picture.tree, bare += picture.bare;
    const auto count = static_cast<double>(best.size());
    std::printf("fought without a screen      %6.0f times as fast as real time\n", fought);
    std::printf("played, 60 pictures a second %6.0f times as fast\n", played);
    std::printf("a picture of %.0f quads: %.2f us, %.2f times the bare loop\n", quads / count, tree / count,
                tree / bare);
}

}   // namespace
}   // namespace zenka::battle

int main() { zenka::battle::measure(); }
