// The launcher's root: reads which platform this is, starts the channel's SDK, updates the resources, loads the game
// package and hands over. Behind the game it stays alive, with the channel runner and the updater.
#pragma once

#include "launcher/codepackageloader.h"
#include "launcher/platformrun.h"
#include "launcher/updatetool.h"

namespace zenka::launcher {

class Main : public Display {
public:
    static constexpr EventName<> HANDED_OVER{"handed_over"};

    Main();

    IAppPatch* game() const { return game_; }
    // What was done when, in seconds since the start, for the trace.
    const std::vector<std::pair<std::string, double>>& steps() const { return steps_; }

private:
    void onConfiguration(const HttpReply& reply);
    void onPlatform();
    void onUpdated();
    void onGame(const Ref<Display>& root);
    void onFailed(CodePackageLoader::Problem problem);
    void installAgain();
    void close();
    void passed(const char* step);

    Ref<PlatformRun> runner_;
    Ref<Entrance> entrance_;
    Ref<ProloadView> view_;
    Ref<UpdateTool> updater_;
    Ref<CodePackageLoader> loader_;
    IAppPatch* game_ = nullptr;
    std::vector<std::pair<std::string, double>> steps_;
};

}   // namespace zenka::launcher
