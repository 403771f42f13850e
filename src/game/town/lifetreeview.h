// The life tree's window: the build queues, and the town's buildings with what their next level costs. No button of the
// game opens it.
#pragma once

#include "game/town/buildvo.h"
#include "game/ui/modulemediator.h"

namespace zenka {

class BuildModel;
class BuildQueueView;
class ZenkaScroller;

class BuildItemSprite : public Display {
public:
    explicit BuildItemSprite(BuildVo* building);

    // Up to which level the life tree may rise, and all the others.
    void update(int treeCap, int otherCap, bool blink = false);
    static std::string builderName(int type);   // none for one that nobody has heard of

    const Ref<BuildVo> data;
    GpuReelButton* upgradeBtn = nullptr;

private:
    static const Layout LAYOUT;
    Image* picture_ = nullptr;
    Label *name_ = nullptr, *level_ = nullptr, *cost_ = nullptr, *time_ = nullptr;
};

class LifeTreeView : public UltimateEditionBaseView {
public:
    static constexpr EventName<BuildVo&> UPGRADE{"upgradeBuilding"};

    void createBuildItem(const std::vector<Ref<BuildVo>>& buildings, int treeCap, int otherCap);
    const std::vector<Ref<BuildItemSprite>>& itemList() const { return itemList_; }

private:
    static const Layout LAYOUT;
    void $createChildren() override { build(LAYOUT); }
    void onUpgrade(BuildVo* building) { raise(UPGRADE, *building); }

    ZenkaScroller* buildList_ = nullptr;
    std::vector<Ref<BuildItemSprite>> itemList_;
};

class LifeTreeMediator : public UltimateEditionBaseMediator<LifeTreeView> {
public:
    LifeTreeMediator() { load({.group = "lifetree", .name = "生命之树", .atlas = "new_lifetree_gpu"}); }

private:
    void onResourceLoaded() override;
    int cap() const;   // of every building, by the player's level
    void onUpgrade(BuildVo& building);
    void onUpgraded(const BuildVo& building);

    Inject<BuildModel> buildModel;
};

}   // namespace zenka
