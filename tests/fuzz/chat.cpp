// Frames of the chat, cut anywhere: all that can be read comes, once.
#include "game/remote/packetbuffer.h"
#include "runtime/device/settings.h"

#include <fuzzer/FuzzedDataProvider.h>

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    using namespace zenka;
    static const bool prepared = (readSettings("assets/"), true);
    (void)prepared;
    FuzzedDataProvider chance(data, size);
    PacketBuffer buffer;
    try {
        while (chance.remaining_bytes() > 0) {
            buffer.push(chance.ConsumeRandomLengthString(64));
            buffer.getPackets();
        }
    } catch (const DataError&) {}
    freeReleased();
    return 0;
}
