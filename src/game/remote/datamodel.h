// One record of the chat, as it travels over the socket in both directions.
#pragma once

#include "runtime/base/record.h"

namespace zenka {

class DataModel : public Record {
public:
    int channel = 0;                // 0: the login and its confirmation
    std::string userName, userId;   // the sender
    std::string message;
    std::string titleName;
    std::string duifangUserName, duifangUserId;   // to whom a private line goes
    std::string unionId;
    int errorCode = 0;
    std::string resultMsg;
    std::string weddingId, partnerName;
    int genderType = 0;
    int participantCount = 0;
    int msgType = 0;     // within the channel
    int actionId = 0;    // what an announcement is about ...
    int msguserId = 0;   // ... whom ...
    std::optional<std::string> msguserName;
    std::optional<std::string> objectId, objectName, objectId1;   // ... and what
    int duifangGenderType = 1;

    FIELDS(DataModel, Record, channel, userName, userId, message, titleName, duifangUserName, duifangUserId, unionId,
           errorCode, resultMsg, weddingId, partnerName, genderType, participantCount, msgType, actionId, msguserId,
           msguserName, objectId, objectName, objectId1, duifangGenderType)
};

}   // namespace zenka
