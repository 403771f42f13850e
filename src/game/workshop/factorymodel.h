// The workshop: makes pieces of equipment better, and sets gems into them. The server decides; what an action costs stands
// in the tables, in the row that the piece had before. Each success is told by a FactoryDataEvent.
#pragma once

#include "game/common/factorydataevent.h"
#include "game/common/feedevent.h"
#include "game/player/bagitems.h"
#include "game/player/basemodel.h"

namespace zenka {

class BackpackModel;
class CheckModel;
class HeroModel;
class MallModel;

// What the workshop's windows ask for. Raised within the main module.
struct FactoryPanelEvent : MyEvent {
    static constexpr EventName<EquipmentVo&> QIANGHUA{"qianghua"}, SHENGJIE{"shengjie"}, DUJIN{"dujin"};
    static constexpr EventName<EquipmentVo&, int, BagItemVo&> XIANGQIAN{"xiangqian"};           // this gem, in a hole
    static constexpr EventName<EquipmentVo&, int> XIECHU{"xiechu"}, GEMSHENGJI{"gemShengji"};   // the one in a hole

    // No window has these two yet.
    static constexpr EventName<int> BUYEQUIP{"buyEquip"};                       // by its item id
    static constexpr EventName<int, EquipmentVo&> TAKEONEQUIP{"takeOnEquip"};   // a hero, by his userHeroId
};

// A thing that an action uses up, and how many of it.
struct Material {
    std::string itemId;
    int count;

    static std::vector<Material> read(const std::string& ids, const std::string& counts);   // "0" is no material
};

class FactoryModel : public BaseModel {
public:
    void sendQianghua(EquipmentVo& piece);   // a strengthen level
    void sendShengjie(EquipmentVo& piece);   // a rank
    void sendDujin(EquipmentVo& piece);      // a gild level
    void sendXiangQian(EquipmentVo& piece, int hole, const BagItemVo& gem);
    void sendXieChu(EquipmentVo& piece, int hole);
    void sendShengjiBaoshi(EquipmentVo& piece, int hole);   // the gem that is in it
    void sendBuyEquip(int itemId);                          // in the mall, for gold
    void sendTakeOnEquip(int userHeroId, EquipmentVo& piece);

    Ref<EquipmentVo> canXiangQian;   // worn, with room for one more gem; none if all are full

private:
    using Piece = Ref<EquipmentVo>;
    void sendQianghuaOver(const Piece& piece, const Value& reply);
    void sendShengjieOver(const Piece& piece, const Value& reply);
    void sendDujinOver(const Piece& piece, const Value& reply);
    void sendXiangQianOver(const Piece& piece, int hole, const std::string& gem, const Value& reply);
    void sendXieChuOver(const Piece& piece, int hole, const Value& reply);
    void sendShengjiBaoshiOver(const Piece& piece, int hole, const std::string& gem, const Value& reply);

    void pay(int gold, const std::vector<Material>& materials);
    void share(const char* feed) { everywhere->raise(FeedEvent::FEED_SEND, std::string(feed)); }
    void shareRank(const EquipmentVo& piece);

    Inject<BackpackModel> bagModel;
    Inject<HeroModel> heroModel;
    Inject<MallModel> mallModel;
};

// ---- commands

// Hands on to the model what a window asks for.
template <auto SEND> class FactoryCommand;
template <class... Asked, void (FactoryModel::*SEND)(Asked...)> class FactoryCommand<SEND> : public Command {
public:
    void run(Asked... asked) { (*factoryModel.*SEND)(asked...); }

private:
    Inject<FactoryModel> factoryModel;
};
using FactoryShengjieCommand = FactoryCommand<&FactoryModel::sendShengjie>;
using FactoryDujinCommand = FactoryCommand<&FactoryModel::sendDujin>;
using FactoryXiangqianCommand = FactoryCommand<&FactoryModel::sendXiangQian>;
using FactoryXieChuCommand = FactoryCommand<&FactoryModel::sendXieChu>;
using FactoryGemShengjiCommand = FactoryCommand<&FactoryModel::sendShengjiBaoshi>;
using FactoryBuyEquipCommand = FactoryCommand<&FactoryModel::sendBuyEquip>;
using FactoryTakeOnEquipCommand = FactoryCommand<&FactoryModel::sendTakeOnEquip>;

class FactoryQianghuaCommand : public Command {
public:
    void run(EquipmentVo& piece);   // up to five levels above the player's own

private:
    Inject<FactoryModel> factoryModel;
    Inject<UserModel> userModel;
};

class FactoryCheckCanXiangQian : public Command {
public:
    void run();

private:
    Inject<CheckModel> checkModel;
    Inject<BackpackModel> bagModel;
    Inject<FactoryModel> factoryModel;
};

}   // namespace zenka
