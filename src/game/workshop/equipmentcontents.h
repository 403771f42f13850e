// The pages of the equipment window. Each shows what one action makes of the piece, and has the buttons for it.
#pragma once

#include "game/workshop/steppreview.h"

namespace zenka {

class EquipmentContent : public Display {
public:
    void resetEquip(EquipmentVo* equipment);   // none: the page stays as it is
    Ref<EquipmentVo> equipVO;

protected:
    virtual void update(const EquipmentStaticInfo& row) = 0;
    StepPreview* preview = nullptr;
};

class EquipmentQianghuaContent : public EquipmentContent {   // strengthen levels
public:
    EquipmentQianghuaContent() { LAYOUT.build(this); }
    GpuReelButton *smallChangeButton = nullptr, *smallXiechuButton = nullptr, *smallQianghuaButton = nullptr;

private:
    static const Layout LAYOUT;
    void update(const EquipmentStaticInfo& row) override { smallQianghuaButton->setEnabled(preview->showLevel(row)); }
};

class EquipmentYuyiContent : public EquipmentContent {   // wings
public:
    EquipmentYuyiContent() { LAYOUT.build(this); }
    GpuReelButton *middleTihuan = nullptr, *middleXieChu = nullptr, *middleQianghua = nullptr;

private:
    static const Layout LAYOUT;
    void update(const EquipmentStaticInfo& row) override;
};

class EquipmentShenjieContent : public EquipmentContent {   // ranks
public:
    EquipmentShenjieContent() { LAYOUT.build(this); }
    GpuReelButton *smallChangeButton = nullptr, *smallXiechuButton = nullptr, *bigShenjieButton = nullptr;

private:
    static const Layout LAYOUT;
    void update(const EquipmentStaticInfo& row) override { bigShenjieButton->setEnabled(preview->showRank(row, true)); }
};

class EquipmentDujinContent : public EquipmentContent {   // gild levels
public:
    EquipmentDujinContent() { LAYOUT.build(this); }
    GpuReelButton *bigFanhuiButton = nullptr, *bigDujinButton = nullptr;

private:
    static const Layout LAYOUT;
    void update(const EquipmentStaticInfo& row) override;

    Display* title_ = nullptr;
    Label* notice_ = nullptr;   // in place of all else, when it cannot be gilded further
};

}   // namespace zenka
