#include "game/shell/initstartcommand.h"

#include "game/common/initevent.h"
#include "game/common/zenkaconfig.h"
#include "game/shell/userlogincommand.h"
#include "game/tables/initparse.h"

namespace zenka {

void InitStartCommand::run() {
    if (ZenkaConfig::getInstance()->isInLocal)
        context->command<InitParseCommand>(here, InitEvent::INIT_PARSE_DATA, {.once = true});
    else
        context->command<InitParseDataByASCommand>(here, InitEvent::INIT_PARSE_DATA, {.once = true});
    context->command<UserLoginCommand>(here, InitEvent::INIT_USER_LOGIN, {.once = true});

    here->raise(InitEvent::INIT_PARSE_DATA);
}

} // namespace zenka
