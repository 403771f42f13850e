#include "game/events/giftcenterview.h"

#include "game/resources/languagemanager.h"
#include "game/resources/paster.h"
#include "game/ui/alertmodule.h"
#include "game/ui/featurewindows.h"
#include "game/ui/pointoutfloatflash.h"

namespace zenka {

using namespace layout;
// clang-format off
const Layout GiftPackItem::LAYOUT{{
    label({16, 50, 130}, {.size = 18, .colour = 0xffe6a8, .outline = 1}).as(&GiftPackItem::txtName),
}};
// clang-format on

GiftPackItem::GiftPackItem(GiftPackVo* pack) : vo(pack) {
    LAYOUT.build(this);
    txtName->setText(pack->packName());
    constexpr float ROOM_FOR_SIX = 0.67f;
    show(pack->gifts(), GiftIcons::PLAIN, ROOM_FOR_SIX);
    setState(WAITS);
}

void GiftCenterView::createList(const GiftCenterModel::Packs& packs) {
    clearRows();
    for (const auto& pack : packs) {
        const auto row = make<GiftPackItem>(pack.get());
        row->btnGet->record = pack;
        listen(row->btnGet, GpuReelButton::MOUSE_CLICK, &GiftCenterView::onGet);
        addRow(row);
    }
}

void GiftCenterView::onGet(const Event& event) {
    raise(CLICK_GET_GIFT, dynamic_cast<GiftPackVo&>(*dynamic_cast<GpuReelButton&>(event.source).record));
}

GiftCenterMediator::GiftCenterMediator() {
    listen(view, GiftCenterView::CLICK_GET_GIFT, &GiftCenterMediator::claim);
    listen(everywhere, GiftCenterEvent::GET_GIFT_SUCCESS, &GiftCenterMediator::onGot, {.sameClass = true});
    listen(everywhere, GiftCenterEvent::HAS_NO_GIFT, &GiftCenterMediator::close);
    listen(everywhere, GiftCenterEvent::GET_INFO_SUCCESS, &GiftCenterMediator::show, {.sameClass = true});
    show();
}

void GiftCenterMediator::show() {
    if (const auto& packs = giftCenterModel->userGifts()) view->createList(*packs);
}

void GiftCenterMediator::claim(const GiftPackVo& pack) {
    if (pack.packId != GiftCenterModel::ARENA) return giftCenterModel->getGift(&pack);
    if (IArenaReward* arena = IArenaReward::get()) arena->getReward();
}

void GiftCenterMediator::onGot(const GiftGot& got) {
    const auto tell = [](const std::string& text) {
        AlertModule::getInstance()->showAlert(text, {.labels = {"确定"}});
    };
    if (const Value& arena = got.arenaData; arena.has()) {
        tell(_lang("arena_txt10", {{"rank", arena["rank"]},
                                   {"money", Paster::parseBigNumber(arena["money"].asNumber())},
                                   {"shengwang", Paster::parseBigNumber(arena["reputation"].asNumber())}}));
        giftCenterModel->gone(GiftCenterModel::ARENA);
    } else if (got.packId == GiftCenterModel::SHENLONG || got.packId == GiftCenterModel::DAMOWANG) {
        const char* const boss = got.packId == GiftCenterModel::SHENLONG ? "神龙" : "大魔王";
        tell(_lang(got.type == 0 ? "gift_txt12" : "gift_txt13",
                   {{"boss", boss}, {"rank", got.rank}, {"item", got.msg}}));
    }
    show();
}

void GiftCenterStartCommand::run() {
    FeatureWindows::getInstance()->add<GiftCenterView>();
    context->mediate<GiftCenterMediator>();
}

}   // namespace zenka
