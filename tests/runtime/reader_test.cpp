// JSON, AMF3, XML and packed bytes, as peers send them, and as nobody should.
#include "runtime/files/amf3.h"
#include "runtime/files/digest.h"
#include "runtime/files/file.h"
#include "runtime/files/json.h"
#include "runtime/files/table.h"
#include "runtime/files/xml.h"
#include "runtime/files/zlib.h"

#include <ctime>
#include <gtest/gtest.h>

namespace zenka {
namespace {

std::string repeat(std::string_view part, int times) {
    std::string all;
    for (int i = 0; i < times; ++i) all += part;
    return all;
}

TEST(Json, IsReadAndWrittenAsTheGameServerDoes) {
    const std::pair<const char*, const char*> cases[] = {
        {R"( {"b":1.0,"a":[true,null,{}],"10":"x"} )", R"({"b":1,"a":[true,null,{}],"10":"x"})"},   // order stays
        {R"({"a":1,"b":2,"a":3})", R"({"a":3,"b":2})"},                                             // the last counts
        {R"([0.1,1e21,-0,1.5E-7,1234567890123456789,4294967296])",
         R"([0.1,1e+21,0,1.5e-7,1234567890123456768,4294967296])"},
        {R"("\u4e2d\ud83d\ude00\/\"\\\n\u0001\u007f")", "\"中😀/\\\"\\\\\\n\\u0001\x7f\""},
        {R"("\ud83d|\ude00|\\ud83d")", R"("�|�|\\ud83d")"},   // halves of a character
        {"\xEF\xBB\xBF"
         "7",
         "7"},
    };
    for (const auto& [text, written] : cases) EXPECT_EQ(writeJson(readJson(text)), written);
    EXPECT_EQ(writeJson(0.0 / 0.0), "null");
}

TEST(Json, FaultyTextIsAnErrorWhateverItHolds) {
    const std::string cases[] = {
        "",
        " ",
        "{",
        "[1,]",
        "{\"a\" 1}",
        "{}x",
        "\"a\nb\"",
        "\"\\ud8",
        "\"\\ud:00\"",
        "\"\xff\"",
        "nul",
        "01",
        "1e999",
        "<html>",
        std::string("{}\0x", 4),
        repeat("[", 1000000),
        repeat("{\"a\":", 1000000),
        "[" + repeat("[],", 5000000) + "0]",
    };
    for (const std::string& text : cases) EXPECT_THROW(readJson(text), DataError) << text.substr(0, 20);
}

TEST(Json, AHundredThousandNamesTakeNoLongerThanSortingThem) {
    std::string text = "{";
    for (int i = 0; i < 100000; ++i) text += "\"" + std::to_string(i) + "\":1,";
    const std::clock_t start = std::clock();   // on a busy machine, too
    const Value all = readJson(text + "\"5\":2}");
    EXPECT_EQ(all.map().size(), 100000);
    EXPECT_LT((std::clock() - start) / CLOCKS_PER_SEC, 3);   // seconds; all against all: a minute
}

TEST(Json, WhatCanBeWrittenCanBeReadAgain) {
    for (int depth = 95; depth < 105; ++depth)
        for (const char* const inside : {"", "7"}) {
            Value nested = inside[0] ? Value(Value::List{7}) : Value(Value::List());
            for (int i = 1; i < depth; ++i) nested = Value::List{nested};
            std::string text;
            try {
                text = writeJson(nested);
            } catch (const std::logic_error&) {
                EXPECT_GT(depth, 100);
                continue;
            }
            EXPECT_LE(depth, 100);
            EXPECT_EQ(writeJson(readJson(text)), text) << depth;
        }
}

TEST(Json, AValueThatHoldsItselfIsAnErrorToWrite) {
    const Value ring = Value::Map();
    ring.set("self", ring);
    EXPECT_THROW(writeJson(ring), std::logic_error);
    EXPECT_THROW(writeAmf3(ring), std::logic_error);
    ring.remove("self");
}

TEST(Amf3, WhatIsWrittenIsReadAgain) {
    const Value record({{"channel", 0},
                        {"userName", "阿福"},
                        {"level", -1},
                        {"time", 1.5},
                        {"gone", {}},
                        {"last", true},
                        {"list", Value::List{1, "", 268435455, -268435456, 268435456, 127, 128, 16384, 2097152}}});
    EXPECT_EQ(writeJson(readAmf3(writeAmf3(record) + "what follows")), writeJson(record));
}

TEST(Amf3, OtherPeersUseClassesReferencesAndNamedElements) {
    using namespace std::string_literals;
    const std::pair<std::string, const char*> cases[] = {
        {"\x09\x05\x01"   // a list of two
         "\x0A\x23\x07Msg\x05id\x09name\x04\x07\x06\x05"
         "ab"                           // a Msg with the members id and name
         "\x0A\x01\x04\x08\x06\x06"s,   // the same class again, and the text "ab"
         R"([{"id":7,"name":"ab"},{"id":8,"name":"ab"}])"},
        {"\x09\x03\x03"
         "a\x04\x01\x01\x04\x02"s,
         R"({"a":1,"0":2})"},                                    // a list with a named element
        {"\x09\x05\x01\x0A\x0B\x01\x01\x0A\x02"s, "[{},{}]"},    // one object twice
        {"\x08\x01\x40\x8F\x40\x00\x00\x00\x00\x00"s, "1000"},   // a date
    };
    for (const auto& [bytes, json] : cases) EXPECT_EQ(writeJson(readAmf3(bytes)), json);
}

TEST(Amf3, FaultyBytesAreAnErrorWhateverTheyHold) {
    using namespace std::string_literals;
    const std::string long_ = "\x06\x80\xC0\x80\x01"s + repeat("x", 1 << 20);
    std::string bomb = "\x09\x8F\xFF\xFF\xFF\x01"s + "\x06\xC0\x80\x01"s + repeat("x", 1 << 19);
    bomb += repeat("\x06\x00"s, 1 << 19);   // half a million times the same long text
    const std::string cases[] = {
        "",
        "\x06\x0B"
        "abc"s,
        "\x06\x02"s,
        "\x0A\x00"s,
        "\x0A\x01"s,
        "\x11"s,
        "\x05\x00"s,
        "\x0A\x07\x01"s,
        "\x09\xFF\xFF\xFF\xFF\x01"s,
        "\x0A\xFF\xFF\xFF\xFB\x01"s,
        "\x09\x03\x01\x09\x00"s,   // a list that holds itself
        repeat("\x09\x03\x01", 1000000),
        bomb,
    };
    for (const std::string& bytes : cases) EXPECT_THROW(readAmf3(bytes), DataError) << bytes.size();
}

// Errors are traced, and no trace may hold a password, whoever sent it.
TEST(Readers, NoErrorQuotesWhatWasRead) {
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"JSON", [] { readJson(R"({"passwrod":"lampoil" "k"})"); }},
        {"JSON text", [] { readJson("lampoil"); }},
        {"XML", [] { readXml("<user passwrod='lampoil'><lampoil></user>"); }},
        {"AMF3", [] { readAmf3("\x06\x7Flampoil"); }},
        {"a table", [] { Table("users", "name,passwrod\r1,\"lampoil\r"); }},
        {"packed bytes", [] { unpack("lampoil"); }},
    };
    for (const auto& [what, read] : cases) {
        try {
            read();
            ADD_FAILURE() << what;
        } catch (const DataError& error) {
            EXPECT_EQ(std::string(error.what()).find("lampoil"), std::string::npos) << what << ": " << error.what();
        }
    }
}

TEST(Xml, TextsKeepTheirMarkupAndWhiteSpace) {
    const auto document = readXml("<language id='zh_cn'><!-- --><text id='a'>1 <![CDATA[<b>x</b>&nbsp;]]> &lt;2</text>"
                                  "<text id='b'> </text></language>");
    const auto texts = document.child("language");
    EXPECT_EQ(textOf(texts.first_child()), "1 <b>x</b>&nbsp; <2");
    EXPECT_EQ(textOf(texts.last_child()), " ");
    EXPECT_EQ(textOf(texts.child("lost")), "");

    const std::string broken[] = {"<a>\n<b></a>", repeat("<a>", 1000000), "<a b=>", ""};
    for (const std::string& text : broken) EXPECT_THROW(readXml(text), DataError) << text.substr(0, 20);
    for (const auto& file : std::filesystem::directory_iterator(ASSETS "/texts"))
        EXPECT_TRUE(readXml(readFile(file).value()).child("language")) << file;
}

TEST(PackedBytes, BreakOrGrowIntoAnError) {
    const std::string text = repeat("land of lanterns ", 100000);
    const std::string packed = pack(text);
    EXPECT_EQ(unpack(packed), text);
    EXPECT_THROW(unpack(packed, text.size() - 1), DataError);
    EXPECT_THROW(unpack(packed.substr(0, packed.size() - 1)), DataError);
    EXPECT_THROW(unpack("no zlib"), DataError);
    EXPECT_EQ(md5("abc"), "900150983cd24fb0d6963f7d28e17f72");
}

}   // namespace
}   // namespace zenka
