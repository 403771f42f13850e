#include "runtime/files/zlib.h"

#include "runtime/base/value.h"

#include <zlib.h>

namespace zenka {

std::string pack(std::string_view bytes) {
    uLongf size = compressBound(bytes.size());
    std::string packed(size, '\0');
    const auto* from = reinterpret_cast<const Bytef*>(bytes.data());
    if (compress(reinterpret_cast<Bytef*>(packed.data()), &size, from, bytes.size()) != Z_OK) throw std::bad_alloc();
    packed.resize(size);
    return packed;
}

std::string unpack(std::string_view packed, std::size_t limit) {
    z_stream stream{};
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.data()));
    stream.avail_in = static_cast<uInt>(packed.size());
    if (inflateInit(&stream) != Z_OK) throw std::bad_alloc();

    std::string bytes;
    int state = Z_OK;
    while (state == Z_OK && bytes.size() <= limit) {
        char part[65536];
        stream.next_out = reinterpret_cast<Bytef*>(part);
        stream.avail_out = sizeof part;
        state = inflate(&stream, Z_NO_FLUSH);
        bytes.append(part, sizeof part - stream.avail_out);
    }
    inflateEnd(&stream);
    if (bytes.size() > limit) throw DataError("packed data grows beyond its limit");
    if (state != Z_STREAM_END) throw DataError("packed data is broken or cut off");
    return bytes;
}

}   // namespace zenka
