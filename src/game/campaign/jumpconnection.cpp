#include "game/campaign/jumpconnection.h"

#include "game/campaign/huntinggroundmodel.h"
#include "game/common/functiontype.h"
#include "game/common/wiringhelper.h"
#include "game/player/checkmodel.h"
#include "game/tables/lists.h"
#include "game/ui/featurewindows.h"
#include "game/ui/pointoutfloatflash.h"

#include <algorithm>

namespace zenka {

class ActiveCenterView;
class ArenaView;
class BagView;
class BreakJarView;
class EndlessMainView;
class EscortView;
class FishingView;
class FriendView;
class FubenView;
class HerofubenView;
class LostTreasureView;
class LvGiftView;
class MailView;
class NewFactoryView;
class NewFormationView;
class NewPlantView;
class NewStarAltarView;
class NewTaskView;
class PrestigeMerchantView;
class PubView;
class SignView;
class SystemConfigView;
class TopFightView;
class WorldMapViewNew;

namespace {

template <class Window> void open(const Value::List& params) { FeatureWindows::getInstance()->open<Window>(params); }

struct Target {
    int feature;   // a FunctionType
    void (*open)(const Value::List& params);
    Value::List params = {};
};

// Pages of the line-up window
constexpr int STAR_POOL = 4, CALL_SPIRIT = 5, FIGHT_SOUL = 6;

std::span<const Target> targets() {
    static const Target all[] = {
        {FunctionType::YING_XIONG, open<NewFormationView>},
        {FunctionType::HAO_YOU, open<FriendView>},
        {FunctionType::BEI_BAO, open<BagView>},
        {FunctionType::YOU_JIAN, open<MailView>},
        {FunctionType::JIE_JING, open<PubView>, {true}},   // the heroes that he has
        {FunctionType::QIANG_HUA, open<NewFactoryView>},
        {FunctionType::SHE_ZHI, open<SystemConfigView>},
        {FunctionType::ZHAN_HUN, open<NewFormationView>, {FIGHT_SOUL}},
        {FunctionType::REN_WU, open<NewTaskView>},
        {FunctionType::HUO_DONG, open<ActiveCenterView>},
        {FunctionType::FU_BEN, open<FubenView>},
        {FunctionType::JING_JI_CHANG, open<ArenaView>},
        {FunctionType::JING_YING_FU_BEN, open<TopFightView>},
        {FunctionType::WU_JIN_FU_BEN, open<EndlessMainView>},
        {FunctionType::KUAI_LE_GUAN_GUAN, open<BreakJarView>},
        {FunctionType::DENG_JI_LI_BAO, open<LvGiftView>},
        {FunctionType::DIAO_YU, open<FishingView>},
        {FunctionType::ZHENG_LONG_DUO_BAO, open<EscortView>},
        {FunctionType::MEI_RI_QIAN_DAO, open<SignView>},
        {FunctionType::HA_DE_SI_SHEN_SHU, open<LostTreasureView>},
        {FunctionType::XING_GUANG_CHI, open<NewFormationView>, {STAR_POOL}},
        {FunctionType::XING_XIANG_JI_TAN, open<NewStarAltarView>},
        {FunctionType::YING_LING_JI_TAN, open<PubView>},
        {FunctionType::FU_BEN_RU_KOU, open<WorldMapViewNew>},
        {FunctionType::SHENG_WANG_SHANG_REN, open<PrestigeMerchantView>},
        {FunctionType::JING_LING_DA_TING, open<NewFormationView>, {CALL_SPIRIT}},
        {FunctionType::KONG_ZHONG_HUA_YUAN, open<NewPlantView>},
        {FunctionType::YING_XIONG_FU_BEN, open<HerofubenView>},
    };
    return all;
}

// Says what is missing, if the feature is closed.
bool isOpen(int feature) {
    CheckModel* const check = WiringHelper::getInstance()->getModel<CheckModel>();
    const std::string id = std::to_string(feature);
    if (check->checkFunctionOpen(id)) return true;
    tell(check->getOpenConditionDes(id));
    return false;
}

class FuBenJumpAction : public IJumpAction {
public:
    int type() const override { return JumpType::FU_BEN; }
    bool execute(const IJumpVO& link, int source) override {
        if (link.type != type()) return false;
        switch (link.number(0)) {
        case FuBenJumpType::PU_TONG: return JumpToHuntingGround::exe(link, source);
        case FuBenJumpType::JING_YING: return JumpToJingYingFuBen::exe(link);
        case FuBenJumpType::YING_XIONG_FU_BEN:
            if (!isOpen(FunctionType::YING_XIONG_FU_BEN)) return false;
            open<HerofubenView>({link.number(1)});
            return true;
        default: return false;
        }
    }
};

class FunctionJumpAction : public IJumpAction {
public:
    int type() const override { return JumpType::FUNCTION; }
    bool execute(const IJumpVO& link, int) override {
        if (link.type != type()) return false;
        const int feature = link.number(0);
        const auto target = std::ranges::find(targets(), feature, &Target::feature);
        if (!isOpen(feature) || target == targets().end()) return false;
        target->open(target->params);
        return true;
    }
};

}   // namespace

int IJumpVO::number(std::size_t argument) const {
    return argument < data.size() ? toInt(readNumber(data[argument])) : 0;
}

JumpVO JumpVO::StringToVO(std::string_view text) {
    JumpVO link;
    link.data = splitList(text, '^');
    link.type = link.number(0);
    if (!link.data.empty()) link.data.erase(link.data.begin());
    return link;
}

bool JumpConnection::jump(const std::string& link, int source) {
    if (link.empty()) throw std::runtime_error("跳转配置错误：" + link);
    const JumpVO parsed = JumpVO::StringToVO(link);
    const auto action = GetAction(parsed.type);
    if (!action) throw std::runtime_error("找不到类型为:" + std::to_string(parsed.type) + "的JumpAction");
    return action->execute(parsed, source);
}

std::unique_ptr<IJumpAction> JumpConnection::GetAction(int type) {
    if (type == JumpType::FU_BEN) return std::make_unique<FuBenJumpAction>();
    if (type == JumpType::FUNCTION) return std::make_unique<FunctionJumpAction>();
    return nullptr;
}

bool JumpToHuntingGround::exe(const IJumpVO& link, int source) {
    const HuntingGroundModel* const campaign = WiringHelper::getInstance()->getModel<HuntingGroundModel>();
    const int stage = link.number(1);
    if (source != JumpConnection::FROM_TASK && stage > campaign->userWave()) {
        tell(campaign->levelMapName(stage).value_or("") + "未开启");
        JumpPointId = -1;
        return false;
    }
    JumpPointId = stage;
    open<WorldMapViewNew>({campaign->getMapID(stage)});
    return true;
}

bool JumpToJingYingFuBen::exe(const IJumpVO& link, int) {
    if (!isOpen(FunctionType::JING_YING_FU_BEN)) {
        JumpMapId = -1;
        return false;
    }
    JumpMapId = link.number(1);
    open<TopFightView>({});
    return true;
}

}   // namespace zenka
