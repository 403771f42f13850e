// A player before the controls of windows, and an ear for what they tell.
#pragma once

#include "tests/game/ui/uiscene.h"

namespace zenka {

class Kit : public UiScene {
protected:
    Kit() {
        cache("base_ui_gpu", {{"btn_commonback", 68, 50, 3},
                              {"btnSmall", 100, 60, 4},
                              {"tab", 100, 40, 2},
                              {"DaGouBG", 38, 38},
                              {"GouGouPic", 36, 30},
                              {"scrollBlockVImage", 10, 26},
                              {"scrollBlockHImage", 26, 10}});
    }
    void TearDown() override {
        ear = nullptr;
        UiScene::TearDown();
    }
    Ref<Ear> ear = make<Ear>();
};

}   // namespace zenka
