#include "game/ui/apps.h"

namespace zenka {

Apps::Apps()
    : LAYER_BG(addChild(make<BaseLayer>())), LAYER_BUILD(addChild(make<BuildLayer>())),
      LAYER_MAIN(addChild(make<BaseLayer>())), LAYER_OPRATE(addChild(make<OprateLayer>())),
      LAYER_GUIDER_TIP(addChild(make<BaseLayer>())), LAYER_POP(addChild(make<BaseLayer>())),
      LAYER_GUIDER(make<GuiderLayer>()), LAYER_STORY(addChild(make<BaseLayer>())),
      LAYER_TIP(addChild(make<BaseLayer>())) {
    LAYER_TIP->setTouchable(false);

    LayerManager* const layers = LayerManager::getInstance();
    layers->registLayer(LAYER_BG, LayerNameConst::LAYER_BG);
    layers->registLayer(LAYER_BUILD, LayerNameConst::LAYER_BUILD);
    layers->registLayer(LAYER_MAIN, LayerNameConst::LAYER_MAIN);
    layers->registLayer(LAYER_OPRATE, LayerNameConst::LAYER_OPRATE);
    layers->registLayer(LAYER_GUIDER_TIP, LayerNameConst::LAYER_GUIDER_TIP);
    layers->registLayer(LAYER_POP, LayerNameConst::LAYER_POP);
    layers->registLayer(LAYER_GUIDER, LayerNameConst::LAYER_GUIDER);
    layers->registLayer(LAYER_STORY, LayerNameConst::LAYER_STORY);
    layers->registLayer(LAYER_TIP, LayerNameConst::LAYER_TIP);
}

void Apps::setVisible(bool visible) {
    shown_ = visible;
    for (BaseLayer* layer : {LAYER_BG, static_cast<BaseLayer*>(LAYER_BUILD), LAYER_MAIN, LAYER_POP, LAYER_GUIDER_TIP})
        layer->setVisible(visible);
}

void Apps::showTown(bool shown) {
    for (BaseLayer* layer :
         {LAYER_BG, static_cast<BaseLayer*>(LAYER_BUILD), static_cast<BaseLayer*>(LAYER_OPRATE), LAYER_MAIN})
        layer->setVisible(shown);
}

void Apps::hideAll(Display* butNot) {
    setVisible(false);
    if (butNot) butNot->setVisible(true);
}

void Apps::showAll(Display* butNot) {
    setVisible(true);
    if (butNot) butNot->setVisible(false);
}

LayerManager* LayerManager::getInstance() {
    static LayerManager manager;
    return &manager;
}

void LayerManager::registLayer(Display* layer, const std::string& name) {
    if (!name.empty() && !getLayer(name)) layers_[name] = layer;
}

Display* LayerManager::getLayer(const std::string& name) const {
    const auto found = layers_.find(name);
    return found == layers_.end() ? nullptr : found->second.get();
}

void LayerManager::hideLayer(const std::string& name) {
    if (BaseLayer* const layer = baseLayer(name)) layer->setHide();
}
void LayerManager::showLayer(const std::string& name) {
    if (BaseLayer* const layer = baseLayer(name)) layer->setVisible(true);
}

}   // namespace zenka
