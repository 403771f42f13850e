#include "game/workshop/factorymodel.h"

#include "game/common/activityevent.h"
#include "game/common/stagemessageevent.h"
#include "game/player/backpackmodel.h"
#include "game/player/checkmodel.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/resources/languagemanager.h"
#include "game/shops/mallmodel.h"
#include "game/tables/lists.h"
#include "game/tables/tables.h"

#include <algorithm>

namespace zenka {

namespace {

constexpr int STRENGTHENED = 32;   // among the day's activities
constexpr int ABOVE_PLAYER = 5;    // levels
constexpr int RANK_TO_SHARE = 3, GEM_TO_SHARE = 4, HOLE_TO_SHARE = 7;

}   // namespace

std::vector<Material> Material::read(const std::string& ids, const std::string& counts) {
    const auto items = splitList(ids), amounts = splitList(counts);
    std::vector<Material> materials;
    for (std::size_t i = 0; i < std::min(items.size(), amounts.size()); ++i)
        if (!items[i].empty() && items[i] != "0") materials.push_back({items[i], toInt(readNumber(amounts[i]))});
    return materials;
}

void FactoryModel::pay(int gold, const std::vector<Material>& materials) {
    userModel->updateMenoy(-gold);
    for (const auto& [id, count] : materials) {
        bagModel->updateItemCountById(id, -count);
        everywhere->raise(StageMessageEvent::SEND_MESSAGE,
                          _lang("item_conusmer_used", {{"itemname", tables().itemName(id)}, {"count", count}}));
    }
}

void FactoryModel::shareRank(const EquipmentVo& piece) {
    if (const auto* const row = piece.itemInfo(); row && row->stage_count >= RANK_TO_SHARE) share("9");
}

// ---- Strengthening

void FactoryModel::sendQianghua(EquipmentVo& piece) {
    netCall(RemoteList::QIANGHUA_EQUIP, bindToTheEnd(&FactoryModel::sendQianghuaOver, Piece(&piece)),
            {{"userPackageId", piece.itemSoleId}, {"userFriendIds", ""}});
}

void FactoryModel::sendQianghuaOver(const Piece& piece, const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    const EquipmentStaticInfo& before = *piece->itemInfo();
    pay(before.uplevel_money, Material::read(before.uplevel_item, before.uplevel_item_count));
    piece->setItemStaticId(before.uplevel_id);
    everywhere->raise(FactoryDataEvent::qianghuaSucced, *piece);
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, STRENGTHENED, 1);
    shareRank(*piece);
}

// ---- Ranks

void FactoryModel::sendShengjie(EquipmentVo& piece) {
    netCall(RemoteList::SHENGJIE_EQUIP, bindToTheEnd(&FactoryModel::sendShengjieOver, Piece(&piece)),
            {{"userPackageId", piece.itemSoleId}});
}

void FactoryModel::sendShengjieOver(const Piece& piece, const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    const EquipmentStaticInfo& before = *piece->itemInfo();
    pay(before.upstage_money, Material::read(before.upstage_item, before.upstage_item_count));
    piece->setItemStaticId(before.upstage_id);
    everywhere->raise(FactoryDataEvent::shengjieSucced, *piece);
    shareRank(*piece);
}

// ---- Gilding

void FactoryModel::sendDujin(EquipmentVo& piece) {
    netCall(RemoteList::DUJIN_EQUIP, bindToTheEnd(&FactoryModel::sendDujinOver, Piece(&piece)),
            {{"userPackageId", piece.itemSoleId}});
}

void FactoryModel::sendDujinOver(const Piece& piece, const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    if (const EquipStarLevelInfo* const before = tables().equipStarLevelInfoDic[piece->starlevel])
        pay(before->up_need_gmoney, Material::read(before->up_items, before->up_item_counts));
    piece->starlevel = reply["starLevel"].asInt();
    everywhere->raise(FactoryDataEvent::dujinSucced, piece->starlevel, *piece);
}

// ---- Gems

void FactoryModel::sendXiangQian(EquipmentVo& piece, int hole, const BagItemVo& gem) {
    netCall(RemoteList::XIANGQIAN_OK,
            bindToTheEnd(&FactoryModel::sendXiangQianOver, Piece(&piece), hole, std::string(gem.itemStaticId())),
            {{"ePackageId", piece.itemSoleId}, {"gPackageId", gem.itemSoleId}, {"holeNum", hole}});
}

void FactoryModel::sendXiangQianOver(const Piece& piece, int hole, const std::string& gem, const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    bagModel->updateItemCountById(gem, -1);
    piece->equipHoleObj[std::to_string(hole)] = gem;
    everywhere->raise(FactoryDataEvent::xiangqianSucced, *piece, hole);
    if (hole >= HOLE_TO_SHARE) share("11");
}

void FactoryModel::sendXieChu(EquipmentVo& piece, int hole) {
    netCall(RemoteList::XIANGQIAN_CANCEL, bindToTheEnd(&FactoryModel::sendXieChuOver, Piece(&piece), hole),
            {{"ePackageId", piece.itemSoleId}, {"holeNum", hole}});
}

void FactoryModel::sendXieChuOver(const Piece& piece, int hole, const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    piece->equipHoleObj.erase(std::to_string(hole));
    const Value back = reply["adduserPackageList"];
    if (!back.list().empty()) bagModel->insetItemIntoBag(BackpackModel::makeReward(back.list().front()));
    everywhere->raise(FactoryDataEvent::xiechuSucced, *piece, hole);
}

void FactoryModel::sendShengjiBaoshi(EquipmentVo& piece, int hole) {
    const auto gem = piece.equipHoleObj.find(std::to_string(hole));
    if (gem == piece.equipHoleObj.end()) return;
    netCall(RemoteList::XIANGQIAN_HECHENG,
            bindToTheEnd(&FactoryModel::sendShengjiBaoshiOver, Piece(&piece), hole, std::string(gem->second)),
            {{"userPackageId", piece.itemSoleId}, {"holeNum", hole}});
}

// The gem in the hole is one of those that make the better one.
void FactoryModel::sendShengjiBaoshiOver(const Piece& piece, int hole, const std::string& gem, const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    const HechengInfo& way = *tables().hechengInfoDic[gem];
    piece->equipHoleObj[std::to_string(hole)] = way.target_item_id;
    bagModel->updateItemCountById(gem, 1 - way.item_count);
    everywhere->raise(FactoryDataEvent::gemShengjiSucced, *piece, hole);
    const GemStaticInfo* const better = tables().gemStaticInfoDic[way.target_item_id];
    if (better && better->item_level >= GEM_TO_SHARE) share("10");
}

// ---- A new piece

void FactoryModel::sendBuyEquip(int itemId) {
    MallItemVo* const goods = mallModel->getMallItemByItemId(std::to_string(itemId));
    if (!goods) return;
    goods->selectMoneyType = MallItemVo::GOLD;
    mallModel->buy(goods, 1, MallModel::FOR_WORKSHOP);
}

void FactoryModel::sendTakeOnEquip(int userHeroId, EquipmentVo& piece) {
    heroModel->takeOnEquip(userHeroId, toInt(readNumber(piece.itemStaticId())), piece.itemSoleId, {},
                           piece.itemInfo()->equipment_type);
}

// ---- commands

void FactoryQianghuaCommand::run(EquipmentVo& piece) {
    if (piece.itemInfo()->equipment_level >= userModel->userVo()->userLv + ABOVE_PLAYER)
        return everywhere->raise(StageMessageEvent::SEND_MESSAGE, "已达到强化上限，继续强化请提升战队等级");
    factoryModel->sendQianghua(piece);
}

void FactoryCheckCanXiangQian::run() {
    const auto worn = bagModel->getHeroEquipMent();
    const auto found =
        std::ranges::find_if(worn, [&](const EquipmentVo* piece) { return checkModel->checkEquipCanXianQian(*piece); });
    factoryModel->canXiangQian = found == worn.end() ? nullptr : *found;
    here->raise(FactoryDataEvent::equipCanXiangQian, factoryModel->canXiangQian.get());
}

}   // namespace zenka
