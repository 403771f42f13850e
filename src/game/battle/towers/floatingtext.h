// What floats over the field for a moment: damage, critical damage, misses, and clips of hits.
#pragma once

#include "game/battle/frame/basestaling.h"
#include "game/battle/map/effects.h"
#include "runtime/display/image.h"

namespace zenka::battle {

class CommonEffectCarttonView : public BaseStalingVoView {
public:
    CommonEffectCarttonView() { setTouchable(false); }
    void setCommonEffectCarttonDataVo(CommonEffectDataVo* effect) { setVo(effect); }
    CommonEffectDataVo* getCommonEffectCarttonDataVo() const { return static_cast<CommonEffectDataVo*>(vo()); }
};

// A whole number in pictures of its digits.
class NumberBitmapData : public Display {
public:
    explicit NumberBitmapData(int number);
};

// A critical one, in the middle of a burst.
class NumberBaoJiBitmapData : public Display {
public:
    explicit NumberBaoJiBitmapData(int number);

private:
    void burst();

    Ref<FrameClip> burst_;   // none if its pictures are missing
};

class CommonEffectCarttonMediator : public BaseStalingMediator<CommonEffectCarttonView> {
    void onVoImport() override;
    void createNormalAttack(const CommonEffectDataVo& effect);
    void createBaoJiAttack(const CommonEffectDataVo& effect);
    void createHeal(const CommonEffectDataVo& effect);
    void createLifeLost();
    void rise(const Ref<Display>& text);
    void createMissAttack(const CommonEffectDataVo& effect);
    void creatCartoonStatic(const CommonEffectDataVo& effect);
    void stay(double seconds);   // then it goes
    void hides();
};

}   // namespace zenka::battle
