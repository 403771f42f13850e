#include "game/battle/map/mapmonsterview.h"

#include "game/battle/frame/texturemanager.h"
#include "game/battle/map/monsterconfig.h"
#include "game/tables/lists.h"

namespace zenka::battle {

namespace {

// What hovers over one that flies hangs higher.
float heightOf(const MonsterVo& monster) {
    constexpr int FLIES = 1;
    return monster.row()->monster_type == FLIES ? MonsterConfig::FLY_MONSTER_CENTER_Y_OFFSET : 0;
}

Point buffOffset(const MonsterVo& monster) {
    const auto parts = splitList(monster.config()->buffoffset, '^');
    if (parts.size() != 2) return {};
    return {static_cast<float>(toInt(readNumber(parts[0]))), static_cast<float>(toInt(readNumber(parts[1])))};
}

}   // namespace

// ---- the monster

MapMonsterView::MapMonsterView()
    : layer_state_1(addChildAt(make<Display>(), 0)), layer_state_2(addChild(make<Display>())),
      layer_state_3(addChild(make<Display>())) {
    for (Display* const layer : {layer_state_1, layer_state_2, layer_state_3}) layer->setTouchable(false);
}

void MapMonsterMediator::onVoImport() {
    MapTargetMediator::onVoImport();
    const MonsterVo& monster = *view->getMonsterVo()->monsterVo;
    listen(monster.monsterDataVo, MonsterDataEvent::ADD_STATE, &MapMonsterMediator::onState);

    const auto figure = make<MonsterCartoonView>();
    figure->setMonsterCartoonVo(monster.monsterCartoonVo);
    view->layer_cartoon->addChild(figure);
}

void MapMonsterMediator::onState(MonsterStateDataVo& buff) {
    if (!buff.isHasCartoon()) return;
    const int layer = toInt(buff.buffVO->layer);
    const auto state = make<MonsterStateView>();
    state->setMonsterStateDataVo(&buff);
    (layer == 1 ? view->layer_state_1 : layer == 3 ? view->layer_state_3 : view->layer_state_2)->addChild(state);
}

// ---- its buffs

// Its views outlive the record by their last clip, so the mediator keeps what it needs.
void MonsterStateMediator::onVoImport() {
    BaseStalingMediator::onVoImport();
    MonsterStateDataVo* const state = view->getMonsterStateDataVo();
    buff_ = state->buffVO;
    monster_ = state->monsterDataVo->monsterVo->mapMonsterVo;
    listen(state, MonsterDataEvent::GapCartoonRelease, &MonsterStateMediator::onTick);

    if (buff_->start_cartoon.empty()) return hold();
    if (FrameClip* const clip = play(buff_->start_cartoon, false))
        listen(clip, FrameClip::END, &MonsterStateMediator::onStarted);
    else TextureManager::tellMissing(buff_->start_cartoon);
}

void MonsterStateMediator::onStarted(const Event& event) {
    onPlayed(event);
    if (!view->getMonsterStateDataVo()->disposed()) hold();
}

void MonsterStateMediator::hold() {
    if (buff_->hold_cartoon.empty()) return;
    hold_ = play(buff_->hold_cartoon, true);
    if (!hold_) TextureManager::tellMissing(buff_->hold_cartoon);
}

void MonsterStateMediator::onTick() {
    FrameClip* const clip = buff_->gapcartoon.empty() ? nullptr : play(buff_->gapcartoon, false);
    if (clip) listen(clip, FrameClip::END, &MonsterStateMediator::onPlayed);
}

void MonsterStateMediator::voRelease() {
    if (hold_) hold_->dispose();
    if (buff_->end_cartoon.empty()) return view->dispose();
    FrameClip* const clip = play(buff_->end_cartoon, false);
    if (!clip) {
        TextureManager::tellMissing(buff_->end_cartoon);
        return view->dispose();
    }
    listen(clip, FrameClip::END, &MonsterStateMediator::onEnded);
}

FrameClip* MonsterStateMediator::play(const std::string& name, bool loop) {
    const Ref<FrameClip> clip = TextureManager::getInstance()->getBuffMcByResourceLinkName(buff_->linkName, name, loop);
    if (!clip) return nullptr;
    const MonsterVo* const monster = monster_->monsterVo;
    const Point offset = monster ? buffOffset(*monster) : Point{};
    clip->setPivot(-MonsterConfig::CENTER_X, -MonsterConfig::CENTER_Y - MonsterConfig::Y_OFFSET);
    clip->moveTo(offset.x, offset.y + (monster ? heightOf(*monster) : 0));
    clip->playOn(view->stage()->clock);
    return view->addChild(clip);
}

// ---- its health

BloodBarView::BloodBarView() {
    setTouchable(false);
    constexpr float CAP = 3, MIDDLE = 4, LENGTH = 70;   // pixels
    const auto part = [](const char* name) -> Ref<NineSlice> {
        Texture* const picture = TextureManager::getInstance()->getTextureByPrefix1("common_common1", name);
        return picture ? make<NineSlice>(picture, Rect{CAP, 0, MIDDLE, picture->height}) : nullptr;
    };
    const auto back = part("bloodBarBack"), fill = part("bloodBarFont");
    if (back && fill) bar_ = addChild(make<BaseProcessBarComponent>(back, fill, LENGTH, 1.f));
}

void BloodBarView::setMapMonsterVo(MapMonsterVo* monster) {
    const MonsterConfigData& look = *monster->monsterVo->config();
    if (bar_) {
        const auto length = static_cast<float>(look.monsterWidth);
        bar_->setBackWidth(length);
        bar_->moveTo(-std::max(length, bar_->minWidth) / 2,
                     -static_cast<float>(look.height) + heightOf(*monster->monsterVo));
    }
    setPro(1);
    setVo(monster);
}

void BloodBarView::setPro(float share) {
    if (bar_) bar_->setPercent(share);
    setVisible(share < 1);
}

void BloodBarView::changePosition() {
    const Point place = getMapMonsterVo()->myPointOnMap();
    moveTo(place.x, place.y);
}

void BloodBarMediator::mapVoListener() {
    BaseStalingMediator::mapVoListener();
    MapMonsterVo* const monster = view->getMapMonsterVo();
    onMoved();
    onHp();
    listen(monster->monsterVo->monsterDataVo, MonsterDataEvent::CHANGED_HP, &BloodBarMediator::onHp);
    listen(monster, MapTargetEvent::CHANGED_COORDINATEX, &BloodBarMediator::onMoved);
    listen(monster, MapTargetEvent::CHANGED_COORDINATEY, &BloodBarMediator::onMoved);
    listen(monster, MonsterDataEvent::GOING_TO_DIE, &BloodBarMediator::voRelease);
}

void BloodBarMediator::onHp() {
    const MonsterDataVo& monster = *view->getMapMonsterVo()->monsterVo->monsterDataVo;
    view->setPro(monster.hp() < monster.hpMax() ? static_cast<float>(monster.hp()) / static_cast<float>(monster.hpMax())
                                                : 1);
}

}   // namespace zenka::battle
