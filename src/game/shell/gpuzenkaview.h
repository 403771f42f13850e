// The root of all that the game shows after the account login. It loads what the first screen needs, behind the loading
// screen, and then brings in the game itself.
#pragma once

#include "game/common/zenkastage.h"
#include "game/resources/loadevents.h"

namespace zenka {

class Apps;
class ZenkaLoadingView;

// The game: its layers, and the context that everything in them works in.
class Zenka : public Display {
public:
    Zenka();
    bool visible() const override;
    void setVisible(bool visible);
    void createSceneView();   // makes the root context, which starts at once

private:
    void onDispose() override;

    Apps* const apps_;
    Ref<Object> context_;
};

class GpuZenkaView : public Display {
public:
    void inits();           // once it is on stage
    void showAlertExit();   // asks whether to leave the game; one question at a time
    void createSceneView();

private:
    enum Step : int { CONFIG = 1, TABLES = 2, BASE = 3 };   // of 4, the players are told

    void load();
    void onConfig();
    void onNoConfig(const std::string& url, const std::string& why);
    void onLists();
    void onTables();
    void onBase();
    void loadGroup(Step step, const char* group, const Callback<>& then);
    void showProgress();
    void onError(const ResourceErrorEvent& event);
    void onLoginOk();
    void exit();

    ZenkaStage* stage_ = nullptr;
    ZenkaLoadingView* loading_ = nullptr;
    Zenka* game_ = nullptr;
    int step_ = 0;
    const char* group_ = "";
};

}   // namespace zenka
