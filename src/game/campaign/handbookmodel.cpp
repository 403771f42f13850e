#include "game/campaign/handbookmodel.h"

#include "game/remote/remotelist.h"
#include "game/tables/lists.h"
#include "game/tables/staticinfomanager.h"

namespace zenka {

void HandBookModel::initData(std::string_view seen) {
    for (const std::string& kind : splitList(seen)) addMonsterBook(toInt(readNumber(kind)));
}

HandBookMonsterVO* HandBookModel::getHandBookVO(int kind) const {
    const auto found = std::ranges::find(entries_, kind, &HandBookMonsterVO::configID);
    return found == entries_.end() ? nullptr : found->get();
}

void HandBookModel::addMonsterBook(int kind) {
    if (isExists(kind)) return;
    const auto entry = make<HandBookMonsterVO>();
    entry->configID = kind;
    entry->monsterVO = StaticInfoManager::getInstance()->getMonsterInfoVoByMonsterID(kind);
    entries_.push_back(entry);
    everywhere->raise(HandBookEvent::ADD_HANDBOOK, *entry);
}

void HandBookModel::findNewMonster(int kind) {
    if (isExists(kind)) return;
    if (!std::ranges::count(waiting_, kind)) waiting_.push_back(kind);   // also one on its way, which may be lost
    if (!saving_.empty()) return;
    saving_ = std::exchange(waiting_, {});
    remote->load(RemoteList::SAVE_HANDBOOK, {{"monsterIds", Value::List(saving_.begin(), saving_.end())}},
                 bindToTheEnd(&HandBookModel::onSaved));
}

void HandBookModel::onSaved(const Value& reply) {
    const std::vector<int> saved = std::exchange(saving_, {});
    if (!refusedFor(reply, Refusal::IMPOSSIBLE))   // those that were lost are told again when they are met again
        for (const int kind : saved) addMonsterBook(kind);
    if (waiting_.empty()) return;
    const int last = waiting_.back();
    waiting_.pop_back();
    findNewMonster(last);   // if it is known by now, the others wait until the next one is met
}

}   // namespace zenka
