#include "game/replay/recordedfight.h"

#include "game/battle/frame/texturemanager.h"

#include <algorithm>
#include <cmath>

namespace zenka::replay {

namespace {

const Value& part(const Value& of, const char* name, Value::Kind kind) {
    const Value* const found = of.find(name);
    if (!found || found->kind() != kind) throw DataError(std::string("a recorded fight lacks \"") + name + "\"");
    return *found;
}

template <class T> std::vector<T> readAll(const Value& of, const char* name, T (*read)(const Value& entry)) {
    std::vector<T> all;
    for (const Value& entry : part(of, name, Value::LIST).list()) all.push_back(read(entry));
    return all;
}

bool flag(const Value& number) { return number.asInt() != 0; }
double amount(const Value& number) { return std::isfinite(number.asNumber()) ? number.asNumber() : 0; }

TargetVO readTarget(const Value& entry) {
    const Value& result = part(entry, "accInfo", Value::MAP);
    return {entry["posID"].asInt(),
            entry["type"].asInt(),
            {amount(result["addHP"]), amount(result["hp"]), flag(result["isCrit"]), flag(result["isDie"]),
             flag(result["isMiss"])}};
}

AcceptVO readGroup(const Value& entry) { return {entry["tnum"].asInt(), readAll(entry, "targets", readTarget)}; }

RoundInfoItem readAttack(const Value& entry) {
    const Value& by = part(entry, "attInfo", Value::MAP);
    return {toInt(entry["attTime"].asNumber() * battle::TextureManager::FPS),
            {by["attPosID"].asInt(), by["type"].asInt(), amount(by["attPoint"]), flag(by["isBound"])},
            readAll(entry, "accept", readGroup)};
}

FormationListVO readPlace(const Value& entry) {
    FormationListVO place{entry["posID"].asInt()};
    if (const Value& hero = entry["hInfo"]; hero.has())
        place.hInfo = {hero["heroID"].asInt(), hero["heroName"].asText(), hero["level"].asInt(), amount(hero["hp"]),
                       hero["heroType"].asInt()};
    return place;
}

PVPFormationVO readSide(const Value& info, const char* name) {
    const Value& sent = part(info, name, Value::MAP);
    PVPFormationVO side{sent["type"].asInt(), sent["fightValue"].asInt(), sent["userName"].asText(),
                        readAll(sent, "hList", readPlace)};
    for (FormationListVO& place : side.hList) place.type = side.type;
    return side;
}

}   // namespace

void readFight(const Value& sent, BattlePVPDataVO& fight) {
    const Value &rounds = part(sent, "roundInfo", Value::MAP), &info = part(sent, "info", Value::MAP);
    fight.win = sent["win"].asInt();
    fight.roundInfo = {rounds["steps"].asInt(), readAll(rounds, "roundList", readAttack)};
    fight.info = {readSide(info, "pvp1"), readSide(info, "pvp2")};
}

bool RoundInfoVO::isOver(int frame) const {
    return std::ranges::all_of(roundList,
                               [=](const RoundInfoItem& item) { return item.attTime <= frame && item.isPlayed; });
}

int RoundInfoVO::lastFrame() const {
    int last = 0;
    for (const RoundInfoItem& item : roundList) last = std::max(last, item.attTime);
    return last;
}

RoundInfoItem* RoundInfoVO::getRoundItem(int frame, int posID, int type) {
    const auto found = std::ranges::find_if(roundList, [=](const RoundInfoItem& item) {
        return item.attTime == frame && item.attInfo.attPosID == posID && item.attInfo.type == type && !item.isPlayed;
    });
    return found == roundList.end() ? nullptr : &*found;
}

}   // namespace zenka::replay
