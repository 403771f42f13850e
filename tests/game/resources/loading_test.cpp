#include "game/resources/loadqueue.h"
#include "runtime/device/settings.h"
#include "runtime/files/zlib.h"
#include "tests/game/resources/shelf.h"
#include "tests/support/archive.h"
#include "tests/support/server.h"

namespace zenka {
namespace {

class Loading : public Shelf {};

TEST_F(Loading, ARecordKeepsItsPlaceAndTakesNewGroups) {
    ResourceMap* const map = ResourceMap::getInstance();
    ResourceVO* const first = map->addResourceVO("a", "txt", "x/a.txt", {"old"});
    map->addResourceVO("a", "img", "x/a.png", {"g", "g"});

    EXPECT_EQ(map->addResourceVO("a", "txt", "y/a.txt", {"g"}), first);
    EXPECT_EQ(first->src, "x/a.txt");
    EXPECT_EQ(map->getResourceVO("a"), first);
    EXPECT_EQ(map->getResourceVO("a", "img")->src, "x/a.png");
    EXPECT_EQ(map->getResourceVOListByRelateObject("g").size(), 2);
    EXPECT_EQ(map->getResourceVOListByRelateObject("g", "txt").size(), 1);
    EXPECT_EQ(map->getResourceVOListByRelateObjectArr({"g", "old"}).size(), 2);
    EXPECT_TRUE(map->getResourceVOListByRelateObject("").empty());
    EXPECT_THROW(map->addResourceVO("b", "png", "b.png"), std::runtime_error);
}

TEST_F(Loading, AListCallsBackOnceWhenAllIsThere) {
    write("words", "你好");
    write("rows", "ID,Name\r1,a\r2,\"b,c\"\r3");
    write("more", archive({{"inner.cvs", "deep"}}));
    add("words", "txt"), add("rows", "csv"), add("more", "zip");

    ResourceLoadHelper::loadByRelateObject("g", ear->call("all"));
    EXPECT_FALSE(ResourceFacade::getData("words"));
    settle();
    EXPECT_EQ(ear->heard, "all");
    EXPECT_EQ(ResourceFacade::getData("words").text(), "你好");
    const Value rows = ResourceFacade::getData("rows").rows;
    ASSERT_EQ(rows.list().size(), 2);
    EXPECT_EQ(rows.list()[1]["name"], "b,c");
    EXPECT_EQ(ResourceFacade::getData("more").zip->read("inner.cvs"), "deep");
    EXPECT_EQ(ResourcePool::getInstance()->getProgressPercent(ResourceMap::getInstance()->getResourceVOList()), 1);

    ResourceLoadHelper::loadByRelateObject("g", ear->call("again"));   // all is there: at once
    EXPECT_EQ(ear->heard, "all again");
}

TEST_F(Loading, FilesComeInTheirOrderOneAtATime) {
    for (const char* name : {"a", "b", "c"}) write(name, name), add(name, "txt");
    for (const char* name : {"a", "b", "c"}) ResourceLoadHelper::loadByName(name, ear->call(name));
    ResourceFacade::pool()->unload({ResourceFacade::map()->getResourceVO("b")});
    settle();
    EXPECT_EQ(ear->heard, "a c");

    ResourceLoadHelper::loadByName("b", ear->call("new"));   // whoever has waited hears of it, too
    settle();
    EXPECT_EQ(ear->heard, "a c b new");
}

TEST_F(Loading, AFileThatFailsIsToldToAllWhoAskAndMayBeLoadedAnew) {
    write("good", "good");
    ResourceVO* const bad = add("bad", "txt");
    add("good", "txt");
    ear->hear(ResourcePool::getInstance(), ResourceErrorEvent::LOAD_ERROR, "error");
    ResourceLoadHelper::loadByRelateObject("g", ear->call("all"));
    ResourceLoadHelper::loadByName("good", ear->call("good"));
    settle();
    EXPECT_EQ(ear->heard, "error good");

    write("bad", "mended");
    ResourceLoadHelper::loadByName("bad", ear->call("late"));
    settle();
    EXPECT_EQ(ear->heard, "error good error");
    ResourcePool::getInstance()->unload({bad});
    ResourceLoadHelper::loadByName("bad");
    settle();
    EXPECT_EQ(ear->heard, "error good error all late");
}

TEST_F(Loading, TheWebIsAskedFourTimes) {
    Server server;
    server.serve("/far.txt", "hi", {Fault::CLOSES, Fault::CLOSES, Fault::CLOSES});
    ResourceMap::getInstance()->addResourceVO("far", "txt", server.url("/far.txt"));
    ResourceLoadHelper::loadByName("far", ear->call("far"));
    settle();
    EXPECT_EQ(ear->heard, "far");
    EXPECT_EQ(ResourceFacade::getData("far").text(), "hi");
}

TEST_F(Loading, APackageBringsWhatItCarries) {
    const auto number = [](unsigned value, int bytes) {
        std::string text;
        while (bytes-- > 0) text += static_cast<char>(value >> 8 * bytes);
        return text;
    };
    const auto entry = [&](const std::string& name, const std::string& content) {
        return number(static_cast<unsigned>(name.size()), 2) + name + number(1, 4) +
               number(static_cast<unsigned>(content.size()), 4) + content;
    };
    const std::string body = number(3, 4) + entry("a", "aaa") + entry("nobody", "x") + entry("b", "");
    write("pack", pack(body));
    write("short", pack(body.substr(0, body.size() - 3)));
    add("pack", "pag"), add("short", "pag");
    add("a", "txt")->inPackage = add("b", "txt")->inPackage = "pack";
    add("lost", "txt", {"h"})->inPackage = "none";
    ear->hear(ResourcePool::getInstance(), ResourceErrorEvent::LOAD_ERROR, "error");

    ResourceLoadHelper::loadByNameList({"a", "b"}, ear->call("both"));
    settle();
    EXPECT_EQ(ear->heard, "both");
    EXPECT_EQ(ResourceFacade::getData("a").text(), "aaa");
    EXPECT_TRUE(ResourceFacade::getData("b"));

    ResourceLoadHelper::loadByName("short");
    ResourceLoadHelper::loadByName("lost");
    settle();
    EXPECT_EQ(ear->heard, "both error error");
}

TEST_F(Loading, BytesAreGuessedUntilTheyAreKnown) {
    ResourceVO* const picture = add("p", "img");
    ResourceVO* const text = add("t", "txt");
    ResourceVO* const known = add("k", "txt");
    known->weight = 1200;
    EXPECT_THROW((void)ResourcePool::getInstance()->getBytesTotal({picture}), std::runtime_error);

    ResourceLoadHelper::loadAll();
    EXPECT_EQ(ResourcePool::getInstance()->getBytesTotal({picture, text, known}), 600000 + 5000 + 1200);
    known->bytesLoaded = 50, known->bytesTotal = 100;
    text->bytesLoaded = text->bytesTotal = 100;
    EXPECT_EQ(ResourcePool::getInstance()->getProgress({picture, text, known}), 0.5);
    settle();
}

TEST_F(Loading, AMarkedTextIsMadePlain) {
    changeSetting("scrambleMarker", "QZ#1");
    changeSetting("scrambleStart", 3), changeSetting("scrambleStep", 2), changeSetting("scrambleModulus", 7);
    write("secret", "QZ#1"
                    "D"
                    "G"
                    "中");   // raised by 3, 5 and 0
    write("plain", "QZ#");
    add("secret", "txt"), add("plain", "txt");
    ResourceLoadHelper::loadAll();
    settle();
    EXPECT_EQ(ResourceFacade::getData("secret").text(), "AB中");
    EXPECT_EQ(ResourceFacade::getData("plain").text(), "QZ#");
}

TEST_F(Loading, ALibraryMayNameOnlyWhatTheGameHas) {
    static const Library::Entry LAMP{"lamp", [] { return Ref<Object>(make<LibraryClip>()); }};
    write("good", "<library><class name=\"lamp\"/></library>");
    write("bad", "<library><class name=\"lamp\"/><class name=\"bomb\"/></library>");
    add("good", "swf"), add("bad", "swf");
    ear->hear(ResourcePool::getInstance(), ResourceErrorEvent::LOAD_ERROR, "error");
    ResourceLoadHelper::loadByName("good", ear->call("good"));
    ResourceLoadHelper::loadByName("bad", ear->call("bad"));
    settle();
    EXPECT_EQ(ear->heard, "good error");
    EXPECT_TRUE(ResourceFacade::getMC("lamp"));
    EXPECT_FALSE(ResourceFacade::getMC("bomb"));
}

}   // namespace
}   // namespace zenka
