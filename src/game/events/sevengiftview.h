// The boxes of the first seven days. Opened from the player panel.
#pragma once

#include "game/events/giftlistwindow.h"
#include "game/events/sevengiftmodel.h"
#include "runtime/module/module.h"

namespace zenka {

class SevenGiftItem : public GiftRow {
public:
    SevenGiftItem(const SevenGiftModel::Box& box, const SevenGiftModel& model);
    const int index;   // of its box

private:
    static const Layout LAYOUT;
    FrameClip* mcDay = nullptr;
};

class SevenGiftView : public GiftListWindow {
public:
    SevenGiftView() : GiftListWindow("七日礼") {}
    void createList(const SevenGiftModel& model);
};

class SevenGiftMediator : public Mediator<SevenGiftView> {
public:
    SevenGiftMediator() { view->createList(*sevenGiftModel); }

private:
    Inject<SevenGiftModel> sevenGiftModel;
};

class SevenGiftItemMediator : public Mediator<SevenGiftItem> {
public:
    SevenGiftItemMediator();

private:
    void onGet() { sevenGiftModel->getSevenGift(view->index); }
    void onGot();

    Inject<SevenGiftModel> sevenGiftModel;
};

}   // namespace zenka
