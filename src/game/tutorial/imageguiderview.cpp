#include "game/tutorial/imageguiderview.h"

#include "game/common/imageguiderevent.h"
#include "game/common/zenkastage.h"
#include "game/player/imageguidermodel.h"
#include "game/ui/apps.h"

namespace zenka {

ImageGuiderView::ImageGuiderView() : picture_(addChild(make<MiniLoader>(screenWidth(), screenHeight()))) {
    name = "imageGuider";
    listen(this, Touch::EVENT, &ImageGuiderView::onTouch);
    listen(picture_, MiniLoader::COMPLETE, &ImageGuiderView::onPicture);
    listen(picture_, MiniLoader::FAILED, &ImageGuiderView::next);
}

void ImageGuiderView::update(const ImageGuiderModel& model, int id) {
    id_ = id;
    pictures_ = model.pictures(id);
    next();
}

void ImageGuiderView::onTouch(const Touch& touch) {
    if (touch.phase == Touch::Phase::BEGAN) next();
}

void ImageGuiderView::next() {
    if (next_ < pictures_.size()) return picture_->load(pictures_[next_++]);
    if (anyShown_) raise(COMPLETE);   // otherwise it is shown another time
    removeFromParent();
}

void ImageGuiderMediator::onEnd() { model->reauestMark(view->id()); }

void ImageGuiderCommand::run(int id) {
    if (id < 0) return;
    apps->addChild(make<ImageGuiderView>())->update(*model, id);
}

void ImageGuiderInitCommand::run() {
    context->mediate<ImageGuiderMediator>();
    context->command<ImageGuiderCommand>(here, ImageGuiderEvent::START_IMAGE_GUIDER);
}

}   // namespace zenka
