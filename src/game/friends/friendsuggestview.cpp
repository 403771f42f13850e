#include "game/friends/friendsuggestview.h"

#include "game/friends/friendview.h"
#include "game/resources/moduleresourceloader.h"
#include "game/resources/zenkatexturemanager.h"
#include "game/ui/pointoutfloatflash.h"
#include "game/ui/zenkascroller.h"

namespace zenka {

using namespace layout;

namespace {

constexpr const char* SUGGEST_ATLAS = "new_friend_suggest_gpu";
constexpr float WIDTH = 692, HEIGHT = 526, PAGE = 108;
constexpr Rect SUGGESTED{54, 28, 583, 405};

}   // namespace

// clang-format off
const Layout FriendSuggestItem::LAYOUT{SUGGEST_ATLAS, {
    image("ResFriendItemBg", {3, 2}),
    image("nan", {19, 10}).as(&FriendSuggestItem::manImage),
    image("nv", {19, 10}).as(&FriendSuggestItem::womanImage),
    label({118, 36, 180}, {.size = 22, .outline = 1}).as(&FriendSuggestItem::name_),
    label({304, 38, 110}, {.size = 20, .colour = 0xffe08a, .outline = 1}).as(&FriendSuggestItem::level_),
    button("ResAddBtn", {425, 23}).as(&FriendSuggestItem::addBtn),
}};
// clang-format on

FriendSuggestItem::FriendSuggestItem(const FriendSuggestVo& who) : data(who.userId) {
    LAYOUT.build(this);
    name = "suggested" + data;   // a second tap isn't meant for the row that moves up
    const bool isWoman = who.userHead.find("female") != std::string::npos;
    womanImage->setVisible(isWoman);
    manImage->setVisible(!isWoman);
    name_->setText(who.userName);
    level_->setText("Lv" + std::to_string(who.level));
}

FriendSuggestItemMediator::FriendSuggestItemMediator() {
    listen(view->addBtn, GpuReelButton::MOUSE_CLICK, &FriendSuggestItemMediator::onAdd);
}

// ---- The window

// clang-format off
const Layout FriendSuggestView::LAYOUT{SUGGEST_ATLAS, {
    slice("fullscreenRedBackImage", {13, 14, 665, 497}),
    control<ZenkaScroller>({SUGGESTED.x, SUGGESTED.y}, SUGGESTED.width, SUGGESTED.height).as(&FriendSuggestView::list_),
    text("暂时没有新面孔。", {SUGGESTED.x, SUGGESTED.y + 180, SUGGESTED.width},
         {.size = 22, .colour = 0xb8d0cc, .align = Align::CENTER}).as(&FriendSuggestView::nobody_).hidden(),
    control<Masker>({SUGGESTED.x + SUGGESTED.width / 2, SUGGESTED.y + 11}, SUGGESTED.width),
    control<Masker>({SUGGESTED.x + SUGGESTED.width / 2, SUGGESTED.y + SUGGESTED.height - 11}, SUGGESTED.width, true),
    button("ResNextBtn", {261, 442}).as(&FriendSuggestView::nextBtn),
    slice("fullscreenBorderImage", {0, 0, WIDTH, HEIGHT}).untouchable(),
    button("closeButtonNew", {640, -14}).click(&FriendSuggestView::hideView),
}};
// clang-format on

void FriendSuggestView::onLoadComplete() {
    build(LAYOUT);
    list_->vPageSize = PAGE;
    list_->vScrollVisible = false;
    centre(WIDTH, HEIGHT);
}

void FriendSuggestView::createList(const std::vector<Ref<FriendSuggestVo>>& people) {
    const auto list = make<List>(FriendSuggestItem::HEIGHT);
    for (const auto& who : people) list->add(make<FriendSuggestItem>(*who));
    list_->setSrc(list);
    nobody_->setVisible(people.empty());
}

FriendSuggestMediator::FriendSuggestMediator() {
    ModuleResourceLoader::loadByModule("friendSuggest", bind(&FriendSuggestMediator::onLoaded), "推荐好友", true,
                                       bind(&FriendSuggestMediator::onGivenUp));
}

void FriendSuggestMediator::onDispose() { ZenkaTextureManager::getInstance()->clearDisposeTextureCache(SUGGEST_ATLAS); }

void FriendSuggestMediator::onLoaded() {
    view->onLoadComplete();
    view->showFromRight();
    listen(view->nextBtn, GpuReelButton::MOUSE_CLICK, &FriendSuggestMediator::askForPeople);
    listen(everywhere, FriendEvent::SUGGEST_FRIEND_SUCCESS, &FriendSuggestMediator::showPeople);
    listen(everywhere, FriendEvent::ADD_FRIEND_SUCCESS, &FriendSuggestMediator::onAdded);
    askForPeople();
}

void FriendSuggestMediator::onAdded() {
    tell("添加好友成功");
    showPeople();
}

}   // namespace zenka
