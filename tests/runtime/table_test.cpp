// Table rows become records by the types of their fields.
#include "runtime/files/file.h"
#include "runtime/files/table.h"

#include <cmath>
#include <gtest/gtest.h>

namespace zenka {
namespace {

class ItemVo : public Record {
public:
    int item_id = 0;
    unsigned price = 0;
    double rate = std::nan("");
    bool sold = false;
    std::optional<std::string> name;
    FIELDS(ItemVo, Record, item_id, price, rate, sold, name)
};
class SwordVo : public ItemVo {
public:
    int width = 90;
    double least = 0;
    void towerWidth(int width) { this->width = width == 0 ? 90 : width; }
    void rewards(const std::string& text) {
        if (text.empty()) throw DataError("no rewards");
        least = static_cast<double>(text.size());
    }
    FIELDS(SwordVo, ItemVo, towerWidth, rewards)
};

TEST(Tables, ACellBecomesWhatItsFieldIs) {
    struct {
        const char* cell;
        int whole;
        unsigned without;
        double real;
        bool flag;
    } cases[] = {
        {"7", 7, 7, 7, true},
        {"\" 7.9 \"", 7, 7, 7.9, true},
        {"-1", -1, 4294967295, -1, true},
        {"+5", 5, 5, 5, true},
        {"0x10", 16, 16, 16, true},
        {"1e3", 1000, 1000, 1000, true},
        {"0", 0, 0, 0, true},
        {"\" \"", 0, 0, 0, true},
        {"", 0, 0, 0, false},
        {"12a", 0, 0, std::nan(""), true},
        {"\"1,2\"", 0, 0, std::nan(""), true},
        {"inf", 0, 0, std::nan(""), true},
        {"+-5", 0, 0, std::nan(""), true},
    };
    for (const auto& [cell, whole, without, real, flag] : cases) {
        const std::string row = std::string(cell) + "," + cell + "," + cell + "," + cell + ",x";
        const auto item = readTable<ItemVo>(Table("items", "item_id,price,rate,sold,name\r\n" + row)).at(0);
        EXPECT_EQ(item->item_id, whole) << cell;
        EXPECT_EQ(item->price, without) << cell;
        EXPECT_TRUE(item->rate == real || (std::isnan(item->rate) && std::isnan(real))) << cell;
        EXPECT_EQ(item->sold, flag) << cell;
    }
}

TEST(Tables, ARecordEndsWithCrUnlessAQuoteIsOpen) {
    const Table table("dialog", "\xEF\xBB\xBFid , text,other\r"
                                "1,\"He said \"\"no\"\",\r\nand left.\" ,\"\"\r\n"
                                " , ,\t\r\n"
                                "2\r"
                                "3,a\nb,c,too many\r\n\r\n");
    ASSERT_EQ(table.size(), 3);
    EXPECT_EQ(table.columns()[0], "id");
    EXPECT_EQ(table.row(0)[1], "He said \"no\",\nand left.");
    EXPECT_EQ(table.row(0)[2], "");
    EXPECT_EQ(table.row(1).size(), 1);
    const Value short_ = table.raw(1), full = table.raw(2);
    EXPECT_FALSE(short_.find("text"));
    EXPECT_EQ(full["text"], "a\nb");
    EXPECT_EQ(full.map().size(), 3);
}

TEST(Tables, AFieldWithoutAColumnStaysAndASetterGetsItsOwnType) {
    const auto swords =
        readTable<SwordVo>(Table("swords", "ITEM_ID,towerWidth,rewards,unknown\r7,abc,1:2,x\r8,40.9,1"));
    EXPECT_EQ(swords.at(0)->item_id, 0);   // case counts
    EXPECT_FALSE(swords[0]->name);         // none, not empty
    EXPECT_EQ(swords[0]->width, 90);
    EXPECT_EQ(swords[1]->width, 40);
    EXPECT_EQ(swords[0]->least, 3);
}

TEST(Tables, AnErrorNamesTableRowAndColumn) {
    const std::pair<const char*, const char*> cases[] = {
        {"item_id,rewards\r1,2\r2,\r", "swords, row 2, rewards: no rewards"},
        {"item_id,name\r1,a\r2,\"b\r3,c\r", "swords, row 2: a quote is never closed"},
    };
    for (const auto& [csv, expected] : cases) {
        try {
            readTable<SwordVo>(Table("swords", csv));
            ADD_FAILURE() << csv;
        } catch (const DataError& error) {
            EXPECT_STREQ(error.what(), expected);
        }
    }
}

TEST(Tables, RecordsCopyAndTellTheirFieldsByName) {
    const auto sword = make<SwordVo>();
    sword->fill(
        {{"item_id", "4294967303.9"}, {"price", -1}, {"sold", "0"}, {"name", {}}, {"rewards", "1"}, {"lost", 1}});
    EXPECT_EQ(sword->item_id, 7);
    EXPECT_FALSE(sword->sold);   // a reply's "0", unlike a table's
    EXPECT_EQ(sword->get("price").asNumber(), 4294967295);
    EXPECT_FALSE(sword->get("name").has());
    EXPECT_FALSE(sword->get("lost").has());

    const auto item = make<ItemVo>();
    item->copy(*sword);
    EXPECT_EQ(item->price, 4294967295);
}

// The game's own tables are kept with plain line ends; the builder gives them CR LF.
TEST(Tables, TheGamesTablesAllHaveRowsAsLongAsTheirColumns) {
    int tables = 0;
    for (const auto& file : std::filesystem::directory_iterator(ASSETS "/tables")) {
        if (file.path().extension() != ".csv") continue;
        std::string csv = readFile(file).value();
        for (std::size_t at = 0; (at = csv.find('\n', at)) != csv.npos; at += 2) csv.insert(at, 1, '\r');
        const Table table(file.path().stem(), csv);
        EXPECT_GT(table.size(), 0) << table.name();
        for (std::size_t i = 0; i < table.size(); ++i)
            EXPECT_EQ(table.row(i).size(), table.columns().size()) << table.name() << ", row " << i + 1;
        ++tables;
    }
    EXPECT_GT(tables, 90);
}

}   // namespace
}   // namespace zenka
