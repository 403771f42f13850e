// Brings a player's problem report to the maker's service: a picture of the screen, if there is one, then the words. Each
// post tells everywhere how it went (BugBackEvent); the next one waits for that.
#pragma once

#include "runtime/module/module.h"

namespace zenka {

class UserModel;
struct HttpReply;
struct Pixels;

class BugBackModel : public Model {
public:
    void sendBitMap(const Pixels& picture);
    void RemoteByteArray(std::string bytes);               // the picture as it is
    void sendMsgData(int typeId, std::string_view text);   // names the last picture that has arrived

    // Each 16-bit unit of the text in hexadecimal digits: "abc" is "61-62-63".
    static std::string toUnicode(std::string_view text, std::string_view separator = "-");

private:
    void onPicture(HttpReply& reply);
    void onMessage(HttpReply& reply);

    std::string picpath_ = "null";   // where the service keeps the picture

    Inject<UserModel> userModel;
};

}   // namespace zenka
