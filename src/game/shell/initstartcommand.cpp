#include "game/shell/initstartcommand.h"

#include "game/common/initevent.h"
#include "game/common/zenkaconfig.h"
#include "game/companions/totemmodel.h"
#include "game/shell/userlogincommand.h"
#include "game/tables/initparse.h"
#include "game/tasks/taskcommands.h"

namespace zenka {

void InitStartCommand::run() {
    if (ZenkaConfig::getInstance()->isInLocal)
        context->command<InitParseCommand>(here, InitEvent::INIT_PARSE_DATA, {.once = true});
    else context->command<InitParseDataByASCommand>(here, InitEvent::INIT_PARSE_DATA, {.once = true});
    context->command<GetTotemDataCommand>(here, InitEvent::INIT_TOTEM);
    context->command<UserLoginCommand>(here, InitEvent::INIT_USER_LOGIN, {.once = true});
    context->command<GetTaskListCommand>(everywhere, InitEvent::INIT_TASKINFO);

    here->raise(InitEvent::INIT_PARSE_DATA);
}

}   // namespace zenka
