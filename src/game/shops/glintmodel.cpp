#include "game/shops/glintmodel.h"

#include "game/player/usermodel.h"

namespace zenka {

void GlintModel::getGlintEveryDay() {
    netCall(RemoteList::GLINT_EVERYDAY, bindToTheEnd(&GlintModel::onEveryDay), {{"isYear", 0}});
}
void GlintModel::getGlintYears() {
    netCall(RemoteList::GLINT_YEARS, bindToTheEnd(&GlintModel::onYears), {{"isYear", 1}});
}
void GlintModel::getNewPlayer() { netCall(RemoteList::GLINT_NEWPLAYER, bindToTheEnd(&GlintModel::onNewPlayer)); }

void GlintModel::take(const Value& reply, const EventName<Value>& event) {
    if (!refusal(reply)) userModel->updateMenoy(reply["money"].asInt());
    everywhere->raise(event, reply);
}

}   // namespace zenka
