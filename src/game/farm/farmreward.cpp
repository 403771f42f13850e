#include "game/farm/farmreward.h"

#include "game/player/usermodel.h"

namespace zenka {

bool FarmReward::book(UserModel& user, int type, int count) {
    switch (type) {
    case GOLD: user.updateMenoy(count); return true;
    case COUPONS: user.updateScore(count); return true;
    case INGOTS: user.updateZMenoy(count); return true;
    default: return false;
    }
}

}   // namespace zenka
