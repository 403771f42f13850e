#include "game/remote/packetbuffer.h"

#include "runtime/device/settings.h"
#include "runtime/files/amf3.h"

namespace zenka {

namespace {

constexpr std::size_t HEAD = 4;

std::size_t lengthAt(std::string_view bytes) {
    std::size_t length = 0;
    for (const unsigned char byte : bytes.substr(0, HEAD)) length = length << 8 | byte;
    return length;
}

Ref<DataModel> recordOf(std::string_view bytes) {
    Value sent;
    try {
        sent = readAmf3(bytes);
    } catch (const DataError&) {
        return nullptr;
    }
    if (sent.kind() != Value::MAP) return nullptr;

    const auto record = make<DataModel>();
    for (const Field& field : record->fields())   // what is missing is empty, whatever a new record begins with
        if (field.name != "resultMsg") record->set(field.name, sent[field.name]);
    return record;
}

}   // namespace

std::vector<Ref<DataModel>> PacketBuffer::getPackets() {
    std::vector<Ref<DataModel>> records;
    std::string_view rest = bytes_;
    while (rest.size() >= HEAD) {
        const std::size_t length = lengthAt(rest);
        if (length > setting("chatFrameLimit").asUnsigned()) {
            if (records.empty()) throw DataError("a chat record of " + std::to_string(length) + " bytes");
            break;   // first those that came before it
        }
        if (rest.size() - HEAD < length) break;

        if (const auto record = recordOf(rest.substr(HEAD, length))) records.push_back(record);
        rest.remove_prefix(HEAD + length);
    }
    bytes_.erase(0, bytes_.size() - rest.size());
    return records;
}

std::string packetOf(const DataModel& record) {
    Value::Map members;
    for (const Field& field : record.fields()) members.push_back({std::string(field.name), record.get(field.name)});
    const std::string bytes = writeAmf3(members);

    std::string packet;
    for (int shift = 24; shift >= 0; shift -= 8) packet += static_cast<char>(bytes.size() >> shift);
    return packet + std::string(2, '\0') + bytes;   // the length does not count these two
}

}   // namespace zenka
