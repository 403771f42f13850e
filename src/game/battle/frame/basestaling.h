// A view that shows one record of the battle, and its mediator, which draws it as soon as it has its record and takes it
// down when the record ends.
//
//     class BloodBarView : public BaseStalingVoView {
//     public:
//         void setMonster(MonsterDataVo* monster) { setVo(monster); }
//         MonsterDataVo* monster() const { return static_cast<MonsterDataVo*>(vo()); }
//         void updateView() override;
//     };
//     class BloodBarMediator : public BaseStalingMediator<BloodBarView> {
//         void mapVoListener() override {
//             BaseStalingMediator::mapVoListener();
//             listen(view->monster(), MonsterDataEvent::CHANGED_HP, &BloodBarMediator::onHp);
//         }
//     };
#pragma once

#include "game/battle/frame/logicmanager.h"
#include "runtime/base/clock.h"

namespace zenka::battle {

class BaseStalingVoView : public Display {
public:
    BaseVo* vo() const { return vo_; }   // none before it is set, and once the view is disposed
    virtual void updateView() {}         // draws what the record says

protected:
    // Each view has a setter of its own for its kind of record. Its mediator has drawn it when this returns, if the view
    // is on stage.
    void setVo(BaseVo* vo);
    void sendRender();   // one updateView() in the next frame; nothing while it is off stage

    void onDispose() override { vo_ = nullptr; }

private:
    void onFrame();

    Ref<BaseVo> vo_;
};

template <class View>   // a BaseStalingVoView
class BaseStalingMediator : public Mediator<View> {
protected:
    // The record is there. Subclasses call this first, then do their own.
    virtual void onVoImport() {
        this->view->updateView();
        mapVoListener();
    }
    virtual void mapVoListener() {
        this->listen(this->view->vo(), BaseEvent::VOISRELEASE, &BaseStalingMediator::voRelease);
    }
    virtual void voRelease() { this->view->dispose(); }   // the record has ended

private:
    void onMade() final {
        if (this->view->vo()) onVoImport();
        else this->listen(this->view, BaseGpuEvent::IMPORTVO, &BaseStalingMediator::onVoImport);
    }
};

}   // namespace zenka::battle
