#include "game/resources/proxydisplayobject.h"
#include "tests/game/resources/shelf.h"

namespace zenka {
namespace {

constexpr EventName<> RING{"ring"};
Ref<Object> makeBell() {
    const auto bell = make<LibraryClip>();
    for (const char* label : {"still", "ringing"}) bell->addFrame(label);
    bell->addChild(make<Display>())->name = "clapper";
    return bell;
}

class Proxies : public Shelf {
protected:
    SWFsPool* pool() { return ResourcePool::getInstance()->swfsPool; }
};

TEST_F(Proxies, WhatWasDoneToTheStandInIsDoneToTheClip) {
    write("bells", "<library/>");
    add("bells", "swf", {"bell"});
    const Ref<ProxyDisplayObject> proxy = pool()->getProxy("bell");
    EXPECT_THROW((void)pool()->getProxy("whistle"), std::runtime_error);

    const Ref<Display> standIn = proxy->body();
    loop->game->addChild(standIn);
    loop->game->addChild(make<Display>());
    proxy->set("x", 10), proxy->set("x", 30);
    proxy->call("gotoAndStop", {"still"}), proxy->call("gotoAndStop", {"ringing"});
    proxy->getChildByName("clapper")->set("alpha", 0.5);
    proxy->addEventListener(RING, ear->call("ring"));
    EXPECT_THROW(proxy->call("removeChildAt", {0}), std::runtime_error);
    EXPECT_THROW((void)proxy->get("owner"), std::runtime_error);
    proxy->set("owner", "阿檐");

    const Library::Entry registered{"bell", &makeBell};   // as its package would
    settle();
    auto* const bell = dynamic_cast<LibraryClip*>(proxy->body());
    ASSERT_TRUE(bell);
    EXPECT_NE(bell, standIn);
    EXPECT_EQ(loop->game->children().back().get(), bell);
    EXPECT_EQ(standIn->parent(), nullptr);
    EXPECT_EQ(bell->x(), 30);
    EXPECT_EQ(bell->label(), "ringing");
    EXPECT_EQ(proxy->get("owner").asText(), "阿檐");
    EXPECT_EQ(bell->part("clapper")->alpha(), 0.5f);
    loop->input->press({5, 5});
    turn(Clock::STEP), proxy->call("startDrag");
    loop->input->move({25, 15});
    turn(Clock::STEP), turn(Clock::STEP), proxy->call("stopDrag");
    loop->input->move({90, 90});
    turn(Clock::STEP), turn(Clock::STEP);
    EXPECT_EQ(bell->x(), 50);
    EXPECT_EQ(bell->y(), 10);

    standIn->raise(RING);
    EXPECT_EQ(ear->heard, "");
    bell->raise(RING);
    EXPECT_EQ(ear->heard, "ring");
    EXPECT_THROW(proxy->setDisplay(make<Display>()), std::runtime_error);

    EXPECT_EQ(pool()->getProxy("bell")->get("x"), 0);   // it is there now: no stand-in
}

}   // namespace
}   // namespace zenka
