// The tutorial: the steps and picture guides that are behind a player, and the making of his character.
#include "server/command.h"
#include "server/names.h"

namespace zenka::server {

namespace {

constexpr int HE = 1001, SHE = 1003, COMPANIONS[] = {5, 4};   // who stand beside the character from the start

void createCharacter(Player& player, const Value& heroId, const std::string& name, const Value& reply) {
    check(heroId == HE || heroId == SHE, IMPOSSIBLE);
    const Value heroes = player.heroes();
    for (const Value& hero : heroes.list())
        check(row("s_hero", {{"hero_id", hero["heroId"]}})["lead_role"] != 1, CLAIMED);
    check(isName(name), IMPOSSIBLE);
    check(!isNameTaken(player, name), NAME_TAKEN);

    player.info().set("userNickName", name);
    player.info().set("userAvatarImageUrl", heroId.asText());
    Value::List recruited;
    std::string places;
    const auto enlist = [&](int id) {
        recruited.push_back(player.recruit(id));
        const Value hero = player.hero(recruited.back()["userHeroId"]);
        hero.set("fieldNum", recruited.size());
        places += (places.empty() ? "" : ";") + hero["fieldNum"].asText() + "," + hero["id"].asText();
    };
    enlist(heroId.asInt());
    for (const int id : COMPANIONS) enlist(id);
    reply.set("userAvatarImageUrl", heroId.asText());
    reply.set("returnValue", {{"addHeroList", recruited}, {"addSkillList", Value::List()}, {"embattlePs", places}});
}

Value changeGuideFlag(Player& player, const Value& asked) {
    const Value reply = Value::Map(), info = player.info();
    if (asked["heroId"].has()) createCharacter(player, asked["heroId"], asked["roleName"].asText(), reply);
    const std::string done = info["guideStep"].asText(), step = asked["step"].asText();
    info.set("guideStep", done.empty() ? step : done + "," + step);
    return reply;
}

Value changePictureFlag(Player& player, const Value& asked) {
    player.info().set("pictureFlag", asked["flag"].asInt());
    return Value::Map();
}

const Commands commands{{"guide!changeGuideFlag", changeGuideFlag}, {"guide!changePictureFlag", changePictureFlag}};

}   // namespace

}   // namespace zenka::server
