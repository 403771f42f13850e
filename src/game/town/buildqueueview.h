// The four build queues: who is free, who works for how long, and the buttons that hurry one or open another. At the top
// of the life tree's window.
#pragma once

#include "game/town/buildqueuevo.h"
#include "game/ui/layout.h"
#include "runtime/module/module.h"

namespace zenka {

class BuildQueueModel;

class OneQueueView : public Display {
public:
    OneQueueView();
    void importData(OneQueueVo* queue);
    void checkStatus();   // shows how it is now

    Ref<OneQueueVo> vo;
    GpuReelButton *btnSpeedUp = nullptr, *mcOpenQueue = nullptr;

private:
    static const Layout LAYOUT;
    Label* txtTime_ = nullptr;
};

class BuildQueueView : public Display {
public:
    static constexpr int QUEUES = 4;

    BuildQueueView();
    void showUI(const std::vector<Ref<OneQueueVo>>& queues);   // those that are missing can be opened
    OneQueueView* getOneQueueViewByIndex(int number) const;    // from 1; none beyond the last

private:
    std::vector<OneQueueView*> slots_;
};

class BuildQueueMediator : public Mediator<BuildQueueView> {
public:
    BuildQueueMediator();

private:
    void show();
    void onSecond();
    void onSpeedUp(int id);
    void onOpen();

    Inject<BuildQueueModel> buildQueueModel;
};

}   // namespace zenka
