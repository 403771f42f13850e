// Puts the chat's records together again, however the net has cut their bytes. A record comes as its length in four
// bytes, the highest first, and so many bytes of AMF3.
#pragma once

#include "game/remote/datamodel.h"

namespace zenka {

class PacketBuffer {
public:
    void push(std::string_view bytes) { bytes_ += bytes; }
    // The records that are complete, in their order. What cannot be read is left out. A record that claims to be longer
    // than any may be is a DataError: nothing after it can be found.
    std::vector<Ref<DataModel>> getPackets();
    void clear() { bytes_.clear(); }

private:
    std::string bytes_;
};

std::string packetOf(const DataModel& record);   // as it is sent

}   // namespace zenka
