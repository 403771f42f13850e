#include "tests/journeys/journey.h"

#include "runtime/device/settings.h"
#include "runtime/display/finger.h"
#include "runtime/render/picture_file.h"
#include "runtime/text/inputfield.h"
#include "runtime/text/keyboard.h"
#include "runtime/text/label.h"
#include "tests/support/gamefonts.h"
#include "tests/support/screen.h"

#include <chrono>
#include <filesystem>
#include <thread>
#include <unistd.h>

namespace zenka {

namespace {

constexpr double PATIENCE = 200;   // of the machine, in seconds, however fast the journey's own time goes

std::string words(const Display& display) {
    if (const auto* text = dynamic_cast<const TextBlock*>(&display)) return text->text();
    if (const auto* field = dynamic_cast<const InputField*>(&display)) return field->text();
    return {};
}

std::string thisTest() {
    const auto* test = testing::UnitTest::GetInstance()->current_test_info();
    std::string name = std::string(test->test_suite_name()) + "." + test->name();
    std::ranges::replace(name, '/', '_');
    return name;
}

}   // namespace

ScreenSize usualScreen() {
    ScreenSize screen;
    const char* const wanted = std::getenv("SCREEN");
    if (wanted && std::sscanf(wanted, "%dx%d", &screen.width, &screen.height) != 2)
        throw std::runtime_error("SCREEN looks like 2400x1080");
    return screen;
}

Journey::Journey(ScreenSize screen)
    : folder(testing::TempDir() + "journey" + std::to_string(getpid()) + "/"), screen(screen) {
    for (const char* part : {"install", "device", "server"}) std::filesystem::create_directories(folder + part);
    std::filesystem::create_directories(JOURNEYS);   // for pictures, and what a random player writes down
    for (const char* file : {"settings.json", "dialog.xml", "dialog.atf"})
        std::filesystem::copy_file(INSTALL + std::string(file), folder + "install/" + file,
                                   std::filesystem::copy_options::overwrite_existing);
    switchOn();
    startServer();
    readSettings(device->installFolder);
}

Journey::~Journey() {
    server = nullptr;
    std::filesystem::remove_all(folder);
}

void Journey::switchOn() {
    device->installFolder = folder + "install/";
    device->dataFolder = folder + "device/";
}

void Journey::restart() {
    loop->game->dispose(), loop->overlay->dispose();
    device = nullptr;
    freeReleased();
    loop = make<MainLoop>(answers, times, screen);
    device = make<Program>(loop, Program::SILENT);
    switchOn();
}

void Journey::startServer() {
    server = nullptr;
    server = std::make_unique<server::LocalServer>(server::Folders{.assets = ASSETS "/",
                                                                   .data = folder + "server/",
                                                                   .updates = folder + "update/",
                                                                   .install = folder + "install/"});
    server->setSettled(settled_);
    server->setTime(times->wall());
}

void Journey::TearDown() {
    EXPECT_EQ(server->problems(), expectedProblems);
    if (HasFailure()) picture("failed");
    screen_ = nullptr;
    loop->game->dispose(), loop->overlay->dispose();
    device = nullptr, loop = nullptr, times = nullptr, answers = nullptr;
    Tidy::TearDown();
}

void Journey::turn(double seconds) {
    // No time passes while an answer is awaited: it would swallow a leap.
    if (seconds > 1 && !times->slow) (void)until([this] { return !answers->awaited(); });
    answers->deliver(answers->awaited() && !times->slow ? 0.001 : 0);
    times->turn(seconds);
    tellTime();
    loop->turn();
    loop->game->shown(), loop->overlay->shown();   // as a window draws them
}

bool Journey::until(const std::function<bool()>& reached, double seconds) {
    const double end = times->steady() + seconds;
    auto begin = std::chrono::steady_clock::now();
    bool late = false;
    while (!reached()) {
        if (!late && times->steady() > end) late = true, begin = std::chrono::steady_clock::now();
        if (std::chrono::steady_clock::now() - begin > std::chrono::duration<double>(late ? grace : PATIENCE))
            return false;
        if (late) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        turn(late ? 0 : 1.0 / 60);
    }
    return true;
}

void Journey::wait(double seconds) {
    const double end = times->steady() + seconds;
    if (!until([&] { return times->steady() >= end; }, seconds + 1)) ADD_FAILURE() << "an answer never comes";
}

Display* Journey::find(std::string_view what) const {
    const auto whole = [=](const Display& each) { return each.name == what || words(each) == what; };
    const auto part = [=](const Display& each) { return words(each).find(what) != std::string::npos; };
    Display* const found = loop->input->find(whole);
    return found ? found : loop->input->find(part);
}

Display* Journey::find(std::string_view what, std::string_view row) const {
    for (const Display* around = find(row); around; around = around->parent())
        if (Display* const found =
                loop->input->find([=](const Display& each) { return each.name == what && each.isWithin(around); }))
            return found;
    return nullptr;
}

std::optional<Point> Journey::spot(std::string_view what, std::string_view row) {
    Finger finger(*loop->input);
    std::optional<Point> at;
    const auto thing = [&] { return row.empty() ? find(what) : find(what, row); };
    if (!until([&] { return (at = finger.ready(thing(), times->steady())).has_value(); }, 10))
        ADD_FAILURE() << '"' << what << (shows(what) ? "\" cannot be touched" : "\" is not on the screen");
    return at;
}

void Journey::press(Point from, Point by, double seconds) {
    loop->input->press(from, 1), turn();
    const int steps = static_cast<int>(seconds * 60);
    for (int i = 1; i <= steps; ++i) {
        const float share = static_cast<float>(i) / static_cast<float>(steps);
        loop->input->move({from.x + by.x * share, from.y + by.y * share}, 1), turn();
    }
    loop->input->lift({from.x + by.x, from.y + by.y}, 1), turn();
}

// Where he has just tapped on something else he looks first: a quick finger would still mean that.
void Journey::tap(std::string_view what, std::string_view row) {
    constexpr double LOOK = 0.8;
    const float samePlace = 30 * static_cast<float>(screen.height) / 640;
    const auto at = spot(what, row);
    if (!at) return;
    const bool there = std::hypot(at->x - tappedAt_.x, at->y - tappedAt_.y) < samePlace;
    if (there && what != tapped_) wait(std::max(0.0, tappedTime_ + LOOK - times->steady()));
    tapped_ = what, tappedAt_ = *at, tappedTime_ = times->steady();
    press(*at);
}

void Journey::drag(std::string_view what, Point by, double seconds) {
    const float scale = std::min(static_cast<float>(screen.width) / 960, static_cast<float>(screen.height) / 640);
    if (const auto at = spot(what)) press(*at, {by.x * scale, by.y * scale}, seconds);
}

void Journey::dragTo(std::string_view what, std::string_view there) {
    ASSERT_TRUE(reach(there)) << there;
    const Rect place = find(there)->bounds(nullptr);
    if (const auto at = spot(what))
        press(*at, {place.x + place.width / 2 - at->x, place.y + place.height / 2 - at->y}, 0.3);
    wait(0.5);
}

void Journey::write(std::string_view field, const std::string& text) {
    tap(field);
    InputField* focused = loop->keyboard->focused();
    if (!focused) {
        ADD_FAILURE() << "nobody can write into \"" << field << '"';
        return;
    }
    focused->selectAll();
    loop->input->type({.text = text}), turn();
}

void Journey::pressKey(int code) { loop->input->pressKey({.code = code}), turn(); }

void Journey::picture(const std::string& name) {
    if (!screen_) screen_ = std::make_unique<Screen>();
    glyphPages().nextFrame();
    const std::string file = std::string(JOURNEYS "/") + thisTest() + "_" + name + ".png";
    writePicture(file,
                 screen_->renderer->read({&loop->game->shown(), &loop->overlay->shown()}, screen.width, screen.height));
    if (name == "failed") std::printf("the last picture: %s\n", file.c_str());
}

}   // namespace zenka
