#include "game/tutorial/asidemovie.h"

#include "game/common/guiderevent.h"
#include "game/common/zenkastage.h"
#include "game/player/guidermodel.h"
#include "game/tables/guide.h"
#include "game/tables/staticinfomanager.h"
#include "game/ui/apps.h"
#include "runtime/base/clock.h"
#include "runtime/display/image.h"
#include "runtime/display/motion.h"

#include <cmath>

namespace zenka {

namespace {

constexpr std::string_view NARRATOR = "aside.ID98";
constexpr double ROLLS = 9, FADES = 3;   // seconds

}   // namespace

// What begins behind it is not to be seen before it has faded.
void AsideMovie::start(const std::string& markup) {
    name = "AsideMovie";
    const auto width = screenWidth(), height = screenHeight();
    addChild(make<Quad>(width, height));
    setClip({0, 0, width, height});

    container_ = addChild(make<Display>());
    Label* const text = container_->addChild(make<Label>("", TextStyle{.size = 40}));
    text->setLineWidth(std::trunc(width * 0.8f));
    text->setMarkup("    " + markup);
    container_->moveTo((width - text->width()) / 2, height);
    stage()->clock->tween(container_, ROLLS, {toY(height / 4)},
                          {.ease = Ease::QUAD_OUT, .then = bind(&AsideMovie::fade)});
}

void AsideMovie::fade() {
    stage()->clock->tween(container_, FADES, {toAlpha(0)}, {.ease = Ease::QUAD_OUT, .then = bind(&AsideMovie::end)});
}

void AsideMovie::end() {
    GuiderModel::HL_PB_RUNING = false;
    raise(COMPLETE);
    removeFromParent();
}

void AddGuMovie::run(const Value& row) {
    const std::string movie = row["movieName"].asText();
    if (movie == NARRATOR) {
        if (narrator_.get()) return;
        startNarrator(movie.substr(movie.find('.') + 3));   // "ID98"
    }
    GuiderModel::nextFlag();
    guiderModel->checkGuiderPoint();
    everywhere->raise(GuiderEvent::CANCEL_LOCK_SCREEN);
}

// The town stays away until a battle, or a story, brings it back.
void AddGuMovie::startNarrator(const std::string& dialogId) {
    const DialogInfo* const line = StaticInfoManager::getInstance()->dialogInfoDic[dialogId][1];
    if (!line) return;

    GuiderModel::HL_PB_RUNING = true;
    AsideMovie* const movie = apps->LAYER_GUIDER->addChild(make<AsideMovie>());
    narrator_ = movie;
    movie->start(line->language);
    apps->showTown(false);
}

}   // namespace zenka
