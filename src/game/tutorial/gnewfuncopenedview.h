// A feature has opened: its icon and name over the dark screen. A tap leads the player to where he finds it. The town
// scrolls to a new building; the icon of anything else flies to its button.
#pragma once

#include "game/common/firstguiderevent.h"
#include "game/tables/guide.h"
#include "runtime/display/image.h"
#include "runtime/display/touch.h"
#include "runtime/module/module.h"

namespace zenka {

class Apps;
class GuiderModel;

class GNewFuncOpenedView : public Display {
public:
    GNewFuncOpenedView();

    void setOpenedFunctionId(int id);   // shows it
    const OpenListInfo* data() const { return data_; }
    void setData(const OpenListInfo* row) { data_ = row; }

private:
    Display* container_ = nullptr;
    FrameClip *icon_ = nullptr, *name_ = nullptr;
    Ref<const OpenListInfo> data_;
};

class GNewFuncOpenedViewMediator : public Mediator<GNewFuncOpenedView> {
public:
    GNewFuncOpenedViewMediator() { listen(view, Touch::EVENT, &GNewFuncOpenedViewMediator::onTouch); }

private:
    void onTouch(const Touch& touch);
    void sendToButton(const OpenListInfo& row);

    Inject<GuiderModel> guiderModel;
};

class AddOpenMovieCommand : public Command {
public:
    static inline Weak<GNewFuncOpenedView> openMovie;   // one at a time

    void run(const Value& request);

private:
    Inject<Apps> apps;
};

}   // namespace zenka
