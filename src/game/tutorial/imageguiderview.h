// The picture guide over the whole screen: each tap shows the next picture, the last one ends it.
#pragma once

#include "game/ui/miniloader.h"
#include "runtime/display/touch.h"
#include "runtime/module/module.h"

namespace zenka {

class Apps;
class ImageGuiderModel;

class ImageGuiderView : public Display {
public:
    static constexpr EventName<> COMPLETE{"complete"};   // seen to its end

    ImageGuiderView();
    void update(const ImageGuiderModel& model, int id);
    int id() const { return id_; }

private:
    void onTouch(const Touch& touch);
    void onPicture() { anyShown_ = true; }
    void next();

    int id_ = -1;
    std::vector<std::string> pictures_;
    std::size_t next_ = 0;
    bool anyShown_ = false;
    MiniLoader* const picture_;
};

class ImageGuiderMediator : public Mediator<ImageGuiderView> {
public:
    ImageGuiderMediator() { listen(view, ImageGuiderView::COMPLETE, &ImageGuiderMediator::onEnd); }

private:
    void onEnd();

    Inject<ImageGuiderModel> model;
};

class ImageGuiderCommand : public Command {
public:
    void run(int id);

private:
    Inject<Apps> apps;
    Inject<ImageGuiderModel> model;
};

// Runs once when the main module starts.
class ImageGuiderInitCommand : public Command {
public:
    void run();
};

}   // namespace zenka
