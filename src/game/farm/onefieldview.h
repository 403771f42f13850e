// One of the farm's fields: its plot, what grows on it, and how long that takes. A tap asks for what its state allows.
#pragma once

#include "game/farm/plantmodel.h"
#include "game/ui/layout.h"
#include "game/ui/mouseintractive.h"

namespace zenka {

class OneFieldView : public MouseIntractiveSprite {
public:
    OneFieldView();

    void importVo(FieldVo* field);
    void showUI();
    void showTime();
    void playOnce(const char* clip, const Callback<>& then);   // over the field
    FieldVo* vo() const { return vo_.get(); }

    Display* placeSp = nullptr;   // under what grows: the plot, and the window's mark
    Display* ico = nullptr;       // what grows

private:
    static const Layout LAYOUT;
    void showPlant(int frame, float foot);
    void onPlayed(const Callback<>& then, const Event& end);

    Ref<FieldVo> vo_;
    FrameClip *normalPlace_ = nullptr, *vipPlace_ = nullptr, *plant_ = nullptr;
    Label* time_ = nullptr;
    Display* ripeIcon_ = nullptr;
};

class OneFieldMediator : public Mediator<OneFieldView> {
public:
    OneFieldMediator();

private:
    bool isMine(int index) const { return view->vo() && view->vo()->index == index; }
    void onClick();
    void onOpened(int index);
    void onPlanted(int index);
    void onFertilized(int index);
    void onGained(int index, const Value& reply);
    void onSecond() { view->showTime(); }
    void tellOpened();
    void showPlanted();

    Inject<PlantModel> plantModel;
};

}   // namespace zenka
