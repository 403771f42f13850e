#include "game/common/zenkastage.h"

namespace zenka {

void ZenkaStage::initScale() {
    if (std::isfinite(scale_)) throw std::logic_error("不能重复设置");

    scale_ = std::min(stageWidth() / orgStageWidth, stageHeight() / orgStageHeight);
    scaledWidth_ = stageWidth() / scale_;
    scaledHeight_ = stageHeight() / scale_;
    setScale(static_cast<float>(scale_));
}

}   // namespace zenka
