// A journey plays the client as a player does: it looks for what stands on the screen, taps, drags, types and waits.
// No screen and no sound are needed; time is the journey's own and runs as fast as the machine allows. Each has a local
// server and folders of its own. When one fails, its last picture lies in the build folder, under journeys/.
#pragma once

#include "runtime/device/program.h"
#include "runtime/display/input.h"
#include "server/localserver.h"
#include "tests/support/scene.h"

namespace zenka {

class Screen;

// SCREEN=2400x1080 before the program; journeys that are about a certain screen name their own.
ScreenSize usualScreen();

class Journey : public Tidy {
protected:
    explicit Journey(ScreenSize screen = usualScreen());
    ~Journey() override;
    void TearDown() override;

    // The topmost thing that has this name, or a text with these words in it. None if no player could see it.
    Display* find(std::string_view what) const;
    Display* find(std::string_view what, std::string_view row) const;
    bool shows(std::string_view what) const { return find(what) != nullptr; }

    // Goes on until this is so. False if that takes too long for any player.
    [[nodiscard]] bool until(const std::function<bool()>& reached, double seconds = 60);
    [[nodiscard]] bool reach(std::string_view what, double seconds = 60) {
        return until([&] { return shows(what); }, seconds);
    }
    void wait(double seconds);
    void turn(double seconds = 1.0 / 60);

    // These wait until the thing is there, rests and is not covered. If it never is, the journey fails and says why.
    void tap(std::string_view what, std::string_view row = {});   // in a list: the one beside what only its row has
    void drag(std::string_view what, Point by, double seconds = 0.3);   // in units of the game
    void dragTo(std::string_view what, std::string_view there);
    void write(std::string_view field, const std::string& text);   // taps it, and types in place of what it held
    void pressKey(int code);
    std::optional<Point> spot(std::string_view what, std::string_view row = {});   // where he would tap
    void press(Point from, Point by = {}, double seconds = 0);                     // whatever is there

    void picture(const std::string& name);   // of the screen, as journeys/<test>_<name>.png

    // Whether new players are of level 25, with nearly everything open. A journey of a beginner says no before it starts.
    void setSettled(bool now) { server->setSettled(settled_ = now); }
    virtual void tellTime() { server->setTime(times->wall()); }
    // Starts the local server again, with all that it has kept.
    void startServer();
    // Ends the program and makes a new one, on the same device.
    void restart();

    const std::string folder;   // this journey's own; ends in "/"
    std::unique_ptr<server::LocalServer> server;
    std::vector<std::string> expectedProblems;   // of the server
    double grace = 20;   // in the machine's seconds, for servers that it has not let answer; the journey waits with it
    Ref<Answers> answers = make<Answers>();
    Ref<HandTimes> times = make<HandTimes>(answers);
    const ScreenSize screen;
    Ref<MainLoop> loop = make<MainLoop>(answers, times, screen);
    Ref<Program> device = make<Program>(loop, Program::SILENT);

private:
    bool settled_ = true;
    void switchOn();

    std::unique_ptr<Screen> screen_;
    std::string tapped_;
    Point tappedAt_;
    double tappedTime_ = 0;
};

}   // namespace zenka
