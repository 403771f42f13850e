// What players have done, told to all: the server names the deed and its objects, the table has the words.
#include "game/campaign/huntingpointmodel.h"
#include "game/chat/chatmodel.h"
#include "game/chat/chattexts.h"
#include "game/chat/iguild.h"
#include "game/common/announced.h"
#include "game/common/heroqualityflag.h"
#include "game/player/usermodel.h"
#include "game/tables/companions.h"
#include "game/tables/heroes.h"
#include "game/tables/items.h"
#include "game/tables/lists.h"
#include "game/tables/places.h"
#include "game/tables/tables.h"

#include <stdexcept>

namespace zenka {

using namespace chat;

namespace {

constexpr unsigned YELLOW = HtmlText::Yellow, GOLD = HtmlText::Glod, RED = HtmlText::Red;
constexpr int BEST = 5;   // grade

// An underlined name in the colour of its grade, which leads to what it names.
std::string link(const std::string& name, int grade, const std::string& target) {
    return run(escaped(name), HeroQualityFlag::getColorByType(grade), true, "event:" + escaped(target));
}
std::string itemLink(const char* kind, const std::string& id) {
    const BaseItemInfo& item = *tables().getBaseItemInfo(id);
    return link(item.item_name, item.quality_colour + 1, kind + id);
}
const HeroInfo& heroOf(const std::string& id) {
    if (const HeroInfo* const hero = tables().getHeroInfoByHeroId(id)) return *hero;
    throw std::runtime_error("there is no hero " + id);
}
std::string heroLink(const std::string& id) { return link(heroOf(id).hero_name, heroOf(id).type, "hero_" + id); }

std::string rewardOf(int actionId, const std::string& id, const std::string& count) {
    if (actionId == Announced::EVENT_REWARD && count == "13") {
        if (const PetStaticVO* const pet = tables().heroPetDataById(Value(id).asInt()))
            return link(pet->pet_name, BEST, "heropet_" + id);
        throw std::runtime_error("there is no pet " + id);
    }
    if (id == "8") return run("金魂*" + escaped(count), GOLD);
    return run(escaped(tables().getBaseItemInfo(id)->item_name + "*" + count), GOLD, true,
               "event:jewel_" + escaped(id));
}

}   // namespace

std::string fillPlaces(std::string text, const std::vector<std::string>& values) {
    std::string filled;
    for (std::size_t at = 0; at < text.size();) {
        const std::size_t end = text[at] == '{' ? text.find('}', at) : std::string::npos;
        const int number = end == std::string::npos ? 0 : Value(text.substr(at + 1, end - at - 1)).asInt();
        if (number < 1 || number > std::ssize(values)) {
            filled += text[at++];
            continue;
        }
        filled += values[static_cast<std::size_t>(number) - 1];
        at = end + 1;
    }
    return filled;
}

std::string ChatModel::announcement(const DataModel& record) const {
    const std::string words = tables().getChatTemplate(record.actionId);
    if (words.empty()) return "";
    const std::string id = record.objectId.value_or(""), name = record.objectName.value_or(""),
                      other = record.objectId1.value_or("");
    const std::string whoId = std::to_string(record.msguserId), whoName = record.msguserName.value_or("");
    const std::string who = nameLink(whoId, whoName, record.duifangGenderType);
    const auto fill = [&](const std::vector<std::string>& rest) {
        std::vector<std::string> values{who};
        values.insert(values.end(), rest.begin(), rest.end());
        return fillPlaces(words, values);
    };

    switch (record.actionId) {
    case Announced::EQUIPMENT_RAISED:
    case Announced::EQUIPMENT_FOUND:
    case Announced::EQUIPMENT_IN_JAR:
    case Announced::EQUIPMENT_GILDED:
        return fill({itemLink("equip_", id), other.empty() ? "" : HtmlText::glod(escaped(other))});
    case Announced::FAIRY_FOUND:
        return fill({link(name, tables().getFairyInfoById(id)->fairy_quality, "sprite_" + id)});
    case Announced::MEDAL_LIT:
        return fill({run(escaped(name), YELLOW, true, "event:" + escaped("medal_" + other + "_" + id + "_" + name))});
    case Announced::BEAST_RAISED:
    case Announced::VIP_GRADE: return fill({run(escaped(name), GOLD, true)});
    case Announced::HERO_CAME_TO_ALTAR:
    case Announced::HERO_PERSUADED:
    case Announced::HERO_FOR_MISSED_DAYS:
    case Announced::HERO_FOR_SIGNING_IN: return fill({heroLink(id)});
    case Announced::STAGE_REPEATED:
    case Announced::STAGE_PASSED: {
        const auto* const stage = huntingPointModel->getHuntingPointVoById(Value(id).asInt());
        return fill({stage ? run(escaped(stage->fullMapName()), YELLOW, true) : ""});
    }
    case Announced::ELITE_STAGE_PASSED:
        if (const TopFightVO* const stage = tables().getTopFightVoByPointId(Value(id).asInt()))
            return fill({run(escaped(stage->point_name), YELLOW, true)});
        throw std::runtime_error("精英副本不存在");
    case Announced::ARENA_RANK: return fill({HtmlText::yellow(escaped(name))});
    case Announced::GEM_IN_JAR:
    case Announced::SEVEN_DAYS_GIFT:
    case Announced::CHEST_OPENED:
    case Announced::GEMS_JOINED: return fill({itemLink("jewel_", id), other.empty() ? "" : itemLink("jewel_", other)});
    case Announced::DRAGON_CALLED: return fill({run(escaped(name), RED)});
    case Announced::DRAGON_ROBBED:
    case Announced::FLOWERS_SENT: {
        auto fields = splitList(record.message);
        fields.resize(std::max<std::size_t>(fields.size(), 7));
        return fill({nameLink(fields[4], fields[5], Value(fields[6]).asInt()), run(escaped(name), RED)});
    }
    case Announced::DRUM_BEATEN:
    case Announced::BOSS_COMES:
    case Announced::BOSS_HALF_FELLED:
    case Announced::BOSS_FELLED:
    case Announced::BOSS_LEAVES:
    case Announced::BOSS_HIT_HARDEST: return fill({});
    case Announced::HERO_REMADE: {   // a hero has become another; the leading one goes by the player's name
        const auto hero = [&](const std::string& heroId) {
            const HeroInfo& info = heroOf(heroId);
            return info.lead_role == 1
                       ? nameLink(whoId, whoName, record.duifangGenderType, HeroQualityFlag::getColorByType(info.type))
                       : heroLink(heroId);
        };
        return fill({hero(id), hero(other)});
    }
    case Announced::FEAST_GIFT:
    case Announced::EVENT_REWARD: return fill({rewardOf(record.actionId, id, other)});

    // The guild
    case Announced::GUILD_RAISED: return fill({run(escaped(other), HeroQualityFlag::getColorByType(BEST)), ""});
    case Announced::SEATS_LEFT:
        return fill({escaped(other),
                     run("进入封魔", YELLOW, true, "event:faction_" + std::to_string(userModel->userVo()->factionId))});
    case Announced::JOINED_GUILD:
    case Announced::LEFT_GUILD:
    case Announced::PROMOTED:
    case Announced::DEMOTED:
    case Announced::STONE_GIVEN: return fill({escaped(other), ""});
    case Announced::GUILD_HANDED_OVER: {
        auto fields = splitList(other, '_');
        fields.resize(std::max<std::size_t>(fields.size(), 3));
        return fill({nameLink(fields[0], name, Value(fields[2]).asInt()), ""});
    }
    default: return words;
    }
}

void ChatModel::followGuild(const DataModel& record) {
    const std::string other = record.objectId1.value_or("");
    const bool handedOver = record.actionId == Announced::GUILD_HANDED_OVER;   // to whom this text begins with
    if (!isMe(handedOver ? other.substr(0, other.find('_')) : std::to_string(record.msguserId))) return;
    switch (record.actionId) {
    case Announced::JOINED_GUILD: return guild->dispatchFactionStateChange(Value(record.objectId.value_or("")).asInt());
    case Announced::LEFT_GUILD: return guild->forget();
    case Announced::PROMOTED:
    case Announced::GUILD_HANDED_OVER: return guild->askAgain();   // he may have handed it on since
    }
}

}   // namespace zenka
