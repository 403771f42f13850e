// The layers of the game, so that town, bars, windows, guide and tips lie above each other whoever adds them. What is
// added to Apps itself lies above all layers.
#pragma once

#include "runtime/display/display.h"

#include <map>

namespace zenka {

class BaseLayer : public Display {
public:
    void setHide() { setVisible(false); }
    void clear() { removeChildren(); }
};
class BuildLayer : public BaseLayer {};
class OprateLayer : public BaseLayer {};
class GuiderLayer : public BaseLayer {};

class Apps : public Display {
public:
    Apps();

    // From the bottom to the top
    BaseLayer* const LAYER_BG;
    BuildLayer* const LAYER_BUILD;
    BaseLayer* const LAYER_MAIN;       // the town
    OprateLayer* const LAYER_OPRATE;   // the bars over it
    BaseLayer* const LAYER_GUIDER_TIP;
    BaseLayer* const LAYER_POP;            // windows and battles
    const Ref<GuiderLayer> LAYER_GUIDER;   // the guide's movies; the guide puts it below its stories when it starts
    BaseLayer* const LAYER_STORY;
    BaseLayer* const LAYER_TIP;   // lets touches through

    // Only of the town, the windows and the tips; the bars and the guide have their own.
    bool visible() const override { return shown_; }
    void setVisible(bool visible);
    void hideAll(Display* butNot = nullptr);
    void showAll(Display* butNot = nullptr);
    void showTown(bool shown);   // with its bars; windows stay
    void hideChat() { LAYER_OPRATE->setVisible(false); }
    void showChat() { LAYER_OPRATE->setVisible(true); }

private:
    bool shown_ = true;
};

struct LayerNameConst {
    static constexpr const char* LAYER_BG = "LAYER_BG";
    static constexpr const char* LAYER_BUILD = "LAYER_BUILD";
    static constexpr const char* LAYER_OPRATE = "LAYER_OPRATE";
    static constexpr const char* LAYER_MAIN = "LAYER_MAIN";
    static constexpr const char* LAYER_POP = "LAYER_POP";
    static constexpr const char* LAYER_TIP = "LAYER_TIP";
    static constexpr const char* LAYER_GUIDER = "LAYER_GUIDER";
    static constexpr const char* LAYER_GUIDER_TIP = "LAYER_GUIDER_TIP";
    static constexpr const char* LAYER_STORY = "LAYER_STORY";
    static constexpr const char* LAYER_STAGE = "LAYER_STAGE";
};

// Finds the layers by their names.
class LayerManager {
public:
    static LayerManager* getInstance();

    void registLayer(Display* layer, const std::string& name);   // the first one of a name counts
    void unRegistLayer(const std::string& name) { layers_.erase(name); }
    void hideLayer(const std::string& name);
    void showLayer(const std::string& name);
    Display* getLayer(const std::string& name) const;

    BaseLayer* getLAYER_BG() const { return baseLayer(LayerNameConst::LAYER_BG); }
    BaseLayer* getLAYER_BUILD() const { return baseLayer(LayerNameConst::LAYER_BUILD); }
    BaseLayer* getLAYER_OPRATE() const { return baseLayer(LayerNameConst::LAYER_OPRATE); }
    BaseLayer* getLAYER_MAIN() const { return baseLayer(LayerNameConst::LAYER_MAIN); }
    BaseLayer* getLAYER_POP() const { return baseLayer(LayerNameConst::LAYER_POP); }
    BaseLayer* getLAYER_TIP() const { return baseLayer(LayerNameConst::LAYER_TIP); }
    BaseLayer* getLAYER_GUIDER() const { return baseLayer(LayerNameConst::LAYER_GUIDER); }
    BaseLayer* getLAYER_GUIDER_TIP() const { return baseLayer(LayerNameConst::LAYER_GUIDER_TIP); }

private:
    BaseLayer* baseLayer(const std::string& name) const { return dynamic_cast<BaseLayer*>(getLayer(name)); }

    std::map<std::string, Weak<Display>> layers_;
};

}   // namespace zenka
