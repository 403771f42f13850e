// Records: one list of fields serves replies, table rows, access by name and copies.
#include "runtime/base/record.h"
#include "tests/support/scene.h"

namespace zenka {
namespace {

class ItemVo : public Record {
public:
    int id = 0;
    std::string name = "nameless";
    FIELDS(ItemVo, Record, id, name)
};
class SwordVo : public ItemVo {
public:
    double attack = 0;
    int gems = 0;
    void sockets(const Value& text) { gems = static_cast<int>(text.asText().size()); }   // "oox"
    FIELDS(SwordVo, ItemVo, attack, gems, sockets)
};

class Records : public Scene {};

TEST_F(Records, OneListFillsReadsAndCopiesInheritedFieldsToo) {
    const auto sword = make<SwordVo>();
    sword->fill({{"id", "4294967303.9"}, {"attack", "2.5"}, {"sockets", "oox"}, {"unknown", 1}});
    EXPECT_EQ(sword->id, 7);   // wrapped into 32 bits, cut toward zero
    EXPECT_EQ(sword->name, "nameless");
    EXPECT_EQ(sword->get("attack").asNumber(), 2.5);
    EXPECT_EQ(sword->get("gems").asInt(), 3);
    EXPECT_FALSE(sword->get("unknown").has());

    const auto copy = make<SwordVo>();
    copy->copy(*sword);
    EXPECT_EQ(copy->id + copy->gems, 10);
    const auto item = make<ItemVo>();
    item->copy(*sword);
    EXPECT_EQ(item->id, 7);
}

}   // namespace
}   // namespace zenka
