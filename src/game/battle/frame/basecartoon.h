// A figure on the field: its record says which clip plays, its view holds the figure, and its mediator makes the figure
// and hears of its marks and ends. Towers and monsters have subclasses of all three.
#pragma once

#include "game/battle/frame/basestaling.h"
#include "game/battle/frame/cartoontarget.h"

namespace zenka::battle {

class BaseCartoonVo : public BaseVo {
public:
    const std::string& cartoonName() const { return cartoonName_; }
    void setCartoonName(const std::string& name);   // raises CHANGED_CARTOONNAME if it is another one

    void addCartoon(const Ref<CartoonMcConfig>& config) { cartoonMcConfigVector_.push_back(config); }
    const std::vector<Ref<CartoonMcConfig>>& cartoonMcConfigVector() const { return cartoonMcConfigVector_; }

private:
    std::string cartoonName_;
    std::vector<Ref<CartoonMcConfig>> cartoonMcConfigVector_;
};

// Within the battle: a figure's clip is over. They bring its record.
struct CartoonPlayOverEvent : BaseEvent {
    static constexpr EventName<BaseCartoonVo&> DIE{"die"};
    static constexpr EventName<BaseCartoonVo&> ATTACK{"attack"};
};

class BaseCartoonTargetView : public BaseStalingVoView {
public:
    void setBaseCartoonVo(BaseCartoonVo* vo) { setVo(vo); }
    BaseCartoonVo* getBaseCartoonVo() const { return static_cast<BaseCartoonVo*>(vo()); }

    CartoonTarget* cartoonTarget() const { return cartoonTarget_; }   // none until the mediator has made it
    void setCartoonTarget(const Ref<CartoonTarget>& figure);          // at the bottom

protected:
    virtual void onAction(const ActionPoint&) {}   // the clip passes a mark; the view raises ActionPointArrival as well
    void onDispose() override;

private:
    void onActionHandler(const ActionPoint& mark);

    Ref<CartoonTarget> cartoonTarget_;
};

template <class View>   // a BaseCartoonTargetView
class BaseCartoonTargetMediator : public BaseStalingMediator<View> {
protected:
    // For subclasses
    virtual Ref<CartoonTarget> creatCartoonTarget() = 0;   // from the record's clips; see TextureManager
    virtual void onCartoonChanged() {}                     // plays the clip that the record names now
    virtual void onAction(const ActionPoint&) {}           // the clip passes a mark
    virtual void onPlayLastFrame(const std::string&) {}    // the clip of that name is over; told in each frame

    // Subclasses call these and go on from there.
    void onVoImport() override {
        BaseStalingMediator<View>::onVoImport();
        this->view->setCartoonTarget(creatCartoonTarget());
        onCartoonTargetImport();
    }
    virtual void onCartoonTargetImport() {   // places the figure and starts its first clip
        CartoonTarget* const figure = this->view->cartoonTarget();
        if (!figure) return;
        this->listen(figure, BaseGpuEvent::PLAYATLASTFRAME, &BaseCartoonTargetMediator::onPlayLastFrame);
        this->listen(figure, BaseCartoonEvent::ActionPointArrival, &BaseCartoonTargetMediator::onAction);
    }
    void mapVoListener() override {
        BaseStalingMediator<View>::mapVoListener();
        this->listen(this->view->vo(), BaseCartoonEvent::CHANGED_CARTOONNAME,
                     &BaseCartoonTargetMediator::onCartoonChanged);
    }

    const std::vector<Ref<CartoonMcConfig>>& getCartoonMcConfig() const {
        return this->view->getBaseCartoonVo()->cartoonMcConfigVector();
    }
};

}   // namespace zenka::battle
