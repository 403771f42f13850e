#include "game/shell/bugbackmodel.h"

#include "game/common/bugbackevent.h"
#include "game/player/usermodel.h"
#include "game/tables/staticinfomanager.h"
#include "runtime/device/program.h"
#include "runtime/files/xml.h"
#include "runtime/net/http.h"
#include "runtime/render/picture_file.h"
#include "runtime/text/utf8.h"

#include <charconv>
#include <sstream>

namespace zenka {

namespace {

constexpr int QUALITY = 30;

// What the service answered; nothing if it has not kept what was sent.
pugi::xml_document kept(const HttpReply& reply) {
    if (!reply.error.empty()) return {};
    pugi::xml_document document;
    if (!document.load_string(reply.body.c_str())) return {};
    if (std::string_view(document.document_element().child_value("success")) != "0") return {};
    return document;
}

}   // namespace

void BugBackModel::sendBitMap(const Pixels& picture) { RemoteByteArray(packJpeg(picture, QUALITY)); }

void BugBackModel::RemoteByteArray(std::string bytes) {
    program()->http->send({.url = StaticInfoManager::getInstance()->bugBackBitmapURL,
                           .headers = {"Content-Type: application/octet-stream"},
                           .body = std::move(bytes)},
                          bind(&BugBackModel::onPicture));
}

void BugBackModel::onPicture(HttpReply& reply) {
    const pugi::xml_document answer = kept(reply);
    if (!answer.document_element()) return everywhere->raise(BugBackEvent::BUGBACK_SENDError);
    picpath_ = answer.document_element().child_value("picpath");
    everywhere->raise(BugBackEvent::BUGBACK_SENDBITMAP_OK);
}

void BugBackModel::sendMsgData(int typeId, std::string_view text) {
    const StaticInfoManager& store = *StaticInfoManager::getInstance();
    pugi::xml_document document;
    pugi::xml_node bean = document.append_child("bean");
    const auto add = [&](const char* name, const std::string& value) {
        bean.append_child(name).append_child(pugi::node_pcdata).set_value(value.c_str());
    };
    add("userID", Value(userModel->userVo()->userId).asText());
    add("typeID", std::to_string(typeId));
    add("content", toUnicode(text));
    add("picpath", picpath_);
    add("games", "1");
    add("platformID", std::to_string(store.appID));

    std::ostringstream body;
    document.save(body, "", pugi::format_raw | pugi::format_no_declaration);
    program()->http->send({.url = store.bugBackMsgURL, .headers = {"Content-Type: text/xml"}, .body = body.str()},
                          bind(&BugBackModel::onMessage));
}

void BugBackModel::onMessage(HttpReply& reply) {
    const bool arrived = !kept(reply).document_element().empty();
    everywhere->raise(arrived ? BugBackEvent::BUGBACK_SENDDATA_OK : BugBackEvent::BUGBACK_SENDError);
}

std::string BugBackModel::toUnicode(std::string_view text, std::string_view separator) {
    std::string result;
    for (const char16_t unit : toUnits(text)) {
        if (!result.empty()) result += separator;
        char digits[4];
        result.append(digits, std::to_chars(digits, std::end(digits), static_cast<unsigned>(unit), 16).ptr);
    }
    return result;
}

}   // namespace zenka
