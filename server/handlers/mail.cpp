// The letters of a player. Some wait for him when he comes to the town.
#include "server/mail.h"
#include "server/command.h"
#include "server/room.h"

#include <algorithm>

namespace zenka::server {

namespace {

constexpr int SYSTEM = 0, PERSONAL = 1;   // kinds of letters

struct FirstLetter {
    int type;
    const char *sender, *title, *text;
    double daysAgo;
    int gold = 0, ingots = 0, stamina = 0;
    std::initializer_list<std::pair<const char*, int>> items = {};
};

const FirstLetter FIRST_LETTERS[] = {
    {SYSTEM,
     "梅缨",
     "守城的谢礼",
     "掌灯人：\n昨夜守住了。伙食费从我这里出，汤要喝完。\n另：更楼的灯油还剩半桶，别让小炮知道放在哪。",
     0.1,
     2000,
     60,
     0,
     {{"1120032", 2}, {"1900000", 5}}},
    {PERSONAL, "鹅七", "鹅七要还钱了", "上回借的三百文，连本带利都在这里。\n利息是老七算的。它说这是道理。", 1.2, 300},
    {PERSONAL, "栽栽", "别喂汪汪太多", "它说它没吃。\n它每天都说它没吃。", 2.3},
    {SYSTEM, "急急", "灯会的请帖",
     "灯会就在今晚！也可能是昨晚。\n信到了就好，日子你自己问问。\n对了，兑换码是「热汤面管够」。别问我管不管够。", 3.4,
     0, 0, 10},
};

Value rowOf(Player& to, const Letter& letter, int type, double sentAt) {   // as replies have it
    return {{"userMailId", to.newId()},
            {"typeId", type},
            {"senderName", letter.sender},
            {"title", letter.title},
            {"content", letter.text},
            {"sendTime", sentAt * 1000},
            {"readStatus", 0},
            {"attachmentStatus", 0},
            {"gold", letter.gold},
            {"zkOmoney", letter.ingots},
            {"cprice", 0},
            {"reputation", 0},
            {"phystrength", letter.stamina},
            {"items", letter.items}};
}

Value mails(Player& player) {
    const Value box = player.part("mail");
    if (box["list"].has()) return box["list"];
    const Value list = Value::List();
    const double born = player.state()["born"].asNumber();   // nobody wrote to him before
    for (const FirstLetter& first : FIRST_LETTERS) {
        Letter letter{first.sender, first.title, first.text, first.gold, first.ingots, first.stamina};
        for (const auto& [id, count] : first.items) letter.items.set(id, count);
        list.add(rowOf(player, letter, first.type, std::max(born, player.now() - first.daysAgo * 86400)));
    }
    box.set("list", list);
    return list;
}

Value mail(Player& player, const Value& id) {
    const Value all = mails(player);
    for (const Value& letter : all.list())
        if (letter["userMailId"] == id) return letter;
    refuse(GONE);
}

Value viewUserMails(Player& player, const Value&) { return {{"userMails", mails(player)}}; }

Value readMail(Player& player, const Value& asked) {
    mail(player, asked["userMailId"]).set("readStatus", 1);
    return Value::Map();
}

Value getAttachment(Player& player, const Value& asked) {
    const Value letter = mail(player, asked["userMailId"]);
    check(letter["attachmentStatus"] == 0, CLAIMED);
    const int stamina = letter["phystrength"].asInt();
    check(stamina == 0 || player.info()[money::STAMINA].asInt() + stamina <= mostStamina(player), STAMINA_FULL);
    letter.set("attachmentStatus", 1);
    const Value reply = Value::Map();
    constexpr std::pair<const char*, std::string_view> AMOUNTS[] = {{"gold", money::GOLD},
                                                                    {"zkOmoney", money::INGOTS},
                                                                    {"cprice", money::SILVER},
                                                                    {"reputation", money::FAME},
                                                                    {"phystrength", money::STAMINA}};
    for (const auto& [field, kind] : AMOUNTS) {
        player.earn(kind, letter[field].asNumber());
        reply.set(field, letter[field]);
    }
    Value::List rows;
    for (const auto& [id, count] : letter["items"].map()) {
        const bool isEquipment = item(id)["item_type"] == ItemType::EQUIPMENT;   // which comes piece by piece
        for (int i = 0; i < (isEquipment ? count.asInt() : 1); ++i)
            rows.push_back(player.give(id, isEquipment ? 1 : count.asInt()));
    }
    check(hasRoomForAll(player), BAG_FULL);
    reply.set("attachmentList", rows);
    return reply;
}

Value deleteUserMails(Player& player, const Value& asked) {
    const auto gone = numbers(asked["userMailIds"]);
    for (const int id : gone) mail(player, id);
    const Value all = mails(player);
    Value::List kept = all.list();
    std::erase_if(kept,
                  [&](const Value& letter) { return std::ranges::count(gone, letter["userMailId"].asInt()) > 0; });
    player.part("mail").set("list", kept);
    return Value::Map();
}

const Commands commands{{"mail!viewUserMails", viewUserMails},
                        {"mail!readMail", readMail},
                        {"mail!getAttachment", getAttachment},
                        {"mail!deleteUserMails", deleteUserMails}};

}   // namespace

void enclose(Letter& letter, const Value& reward) {
    constexpr int GOLD = 1;
    (reward["reward_assets"] == GOLD ? letter.gold : letter.ingots) = reward["reward_assets_num"].asInt();
    const auto items = numbers(reward["reward_item"]), counts = numbers(reward["reward_item_num"]);
    for (std::size_t i = 0; i < items.size(); ++i) letter.items.set(std::to_string(items[i]), counts[i]);
}

void send(Player& to, const Letter& letter) {
    Value::List all{rowOf(to, letter, PERSONAL, to.now())};
    const Value before = mails(to);
    all.insert(all.end(), before.list().begin(), before.list().end());   // the newest lies on top
    to.part("mail").set("list", all);
}

}   // namespace zenka::server
