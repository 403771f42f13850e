// The monster handbook: which kinds of monsters the player has met. The server keeps the list; a battle tells here what
// it brings onto the road, and hears of new entries.
#pragma once

#include "game/common/iremote.h"
#include "game/common/myevent.h"
#include "game/tables/monsters.h"
#include "runtime/module/module.h"

namespace zenka {

class HandBookMonsterVO : public Object {
public:
    int configID = 0;                     // the kind
    Ref<const MonsterInfoVo> monsterVO;   // none if it has no row
};

struct HandBookEvent : MyEvent {
    static constexpr EventName<HandBookMonsterVO> ADD_HANDBOOK{"add_handbook"};   // everywhere
};

class HandBookModel : public Model {
public:
    void initData(std::string_view seen);   // the login's, "101,102"
    void findNewMonster(int kind);          // in a battle; the server hears of new ones, a few at a time

    HandBookMonsterVO* getHandBookVO(int kind) const;   // none if it was not met
    bool isExists(int kind) const { return getHandBookVO(kind); }

private:
    void addMonsterBook(int kind);
    void onSaved(const Value& reply);

    std::vector<Ref<HandBookMonsterVO>> entries_;
    std::vector<int> waiting_;   // met, and not yet on their way to the server
    std::vector<int> saving_;    // on their way

    Inject<IRemote> remote;
};

}   // namespace zenka
