// The animated figure of a hero, a monster or whatever else moves: named clips (stand, attack, die ...), one of which is
// shown. It says when the clip passes a marked frame, and when it has come to its end.
#pragma once

#include "game/battle/frame/events.h"
#include "runtime/display/image.h"

namespace zenka::battle {

// A frame at which something happens: a tower's shot ("attack"), a monster's spell ("skill").
struct ActionPoint {
    int frame = 0;   // counted from 0
    std::string pointName;
};

class CartoonMcConfig : public Object {
public:
    CartoonMcConfig(std::string mcName, std::string atlasName, bool loop = true, std::vector<ActionPoint> marks = {})
        : mcName(std::move(mcName)), atlasName(std::move(atlasName)), loop(loop), actionPoint(std::move(marks)) {}

    const std::string mcName;      // in the figure
    const std::string atlasName;   // what the names of its pictures begin with, in the figure's atlas
    const bool loop;
    const std::vector<ActionPoint> actionPoint;
    Ref<FrameClip> movie;   // made with the figure

    const ActionPoint* getActionPointByFrame(int frame) const;   // the first one; none if there is none
};

struct BaseCartoonEvent : BaseEvent {
    static constexpr EventName<> CHANGED_CARTOONNAME{"changed_cartoonName"};   // on a figure's record
    static constexpr EventName<> CHANGED_CARTOONDIRECT{"changed_cartoonDirect"};
    static constexpr EventName<ActionPoint> ActionPointArrival{"ActionPointArrival"};   // on the figure and its view
};

class CartoonTarget : public Display {
public:
    CartoonTarget();

    // Shows a clip from its first frame on. The clip that plays already only goes back to its second frame, unless it is
    // forced; a figure that dies plays nothing else. A name that it lacks is an error.
    void playCartoon(const std::string& name, bool mirror = false, bool force = false);
    void setFPS(int rate);   // of this clip and all later ones
    void setMirror(bool mirror);
    bool mirror() const { return mirror_; }

    void addMc(const Ref<CartoonMcConfig>& config);                // an error if there is one of that name
    CartoonMcConfig* getMcByName(const std::string& name) const;   // an error if there is none
    const std::map<std::string, Ref<CartoonMcConfig>>& mcMap() const { return mcMap_; }
    CartoonMcConfig* nowReelConfig() const { return now_; }   // none at first
    std::string nowCartoonStr() const { return now_ ? now_->mcName : ""; }

    void freeze();   // the clip stands still
    void unfreeze();

    Display* const cartoonSp;       // holds the clip
    bool tellsItsEndOnce = false;   // a replay's; in a battle it goes on telling until something else is played

private:
    void onStage();
    void onFrame();
    void pass(int from, int to);
    void onDispose() override;

    std::map<std::string, Ref<CartoonMcConfig>> mcMap_;
    Ref<CartoonMcConfig> now_;
    int rate_ = 24;
    int lastSeen_ = 0;   // frame of the clip
    bool mirror_ = false;
    bool ended_ = false;
    std::string missing_;   // was to be played: it counts as over at once, so that nobody waits for its end
};

}   // namespace zenka::battle
