#include "game/spending/consumemzenkaandcardview.h"

#include "game/resources/languagemanager.h"
#include "game/ui/zenkacheckbox.h"

namespace zenka {

namespace {

void showPrice(Label& label, int price, bool affordable) {
    const std::string number = std::to_string(price);
    label.setMarkup(affordable ? number : "<font color='#ff0000'>" + number + "</font>");
}

}   // namespace

using namespace layout;
// clang-format off
const Layout ConsumeMZenkaAndCardView::LAYOUT{"base_ui2_gpu", {
    slice("fullscreenRedBackImage", {15.5, 13.5, 459, 310}),
    slice("fullscreenBorderImage", {0, 0, WIDTH, HEIGHT}),
    slice("bgIn", {38, 44, 414, 150}),
    label({58, 64, 374, 110}, {.size = 22, .align = Align::CENTER}).as(&ConsumeMZenkaAndCardView::tsTxt),
    control<ZenkaCheckBox>({70, 206}).as(&ConsumeMZenkaAndCardView::yuanbaoBut)
        .on(ZenkaCheckBox::SELECT, &ConsumeMZenkaAndCardView::choose, false),
    image("yuanbaoIconImage", {114, 203}),
    label({166, 213, 90}, {.size = 20}).as(&ConsumeMZenkaAndCardView::yuanbaoTxt),
    control<ZenkaCheckBox>({266, 206}).as(&ConsumeMZenkaAndCardView::dianjuanBut)
        .on(ZenkaCheckBox::SELECT, &ConsumeMZenkaAndCardView::choose, true),
    label({310, 213, 50}, {.size = 20}).as(&ConsumeMZenkaAndCardView::dianjuanName),
    label({362, 213, 90}, {.size = 20}).as(&ConsumeMZenkaAndCardView::dianjuanTxt),
    button("btnOk", {70, 252}).as(&ConsumeMZenkaAndCardView::btnOk),
    button("btnCancel", {270, 252}).click(&ConsumeMZenkaAndCardView::hideView),
}};
// clang-format on

ConsumeMZenkaAndCardView::ConsumeMZenkaAndCardView() {
    build(LAYOUT);
    dianjuanName->setText(_lang("item_conusmer_dianjuan"));
    centre(WIDTH, HEIGHT);
}

void ConsumeMZenkaAndCardView::setData(ConusmerMZenkaAndCardVO* action) {
    conusmerMZenkaAndCardVO = action;
    const bool premium = action->userZMenoy >= action->ZMoney, coupons = action->userScore >= action->dianjuanNum;
    showPrice(*yuanbaoTxt, action->ZMoney, premium);
    showPrice(*dianjuanTxt, action->dianjuanNum, coupons);
    yuanbaoBut->enabled = premium;
    dianjuanBut->enabled = coupons;
    btnOk->setEnabled(premium || coupons);
    choose(!premium && coupons);
}

bool ConsumeMZenkaAndCardView::paysWithCoupons() const { return dianjuanBut->checked(); }

void ConsumeMZenkaAndCardView::choose(bool coupons) {
    yuanbaoBut->setChecked(!coupons && yuanbaoBut->enabled);
    dianjuanBut->setChecked(coupons);
    const ConusmerMZenkaAndCardVO& action = *conusmerMZenkaAndCardVO;
    tsTxt->setMarkup(_lang("item_conusmer_ts" + std::to_string(action.itemConusemrVO->ConusemrID),
                           {{"ZMenoy", coupons ? action.dianjuanNum : action.ZMoney},
                            {"name", _lang(coupons ? "item_conusmer_dianjuan" : "item_conusmer_yuanbao")},
                            {"times", action.itemConusemrVO->times}}));
}

}   // namespace zenka
