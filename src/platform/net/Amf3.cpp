#include "platform/net/Amf3.h"

#include "platform/net/Amf3Reader.h"
#include "platform/net/Amf3Writer.h"

namespace platform {

Result<Value> readAmf3(std::span<const uint8_t> data) {
  ByteReader bytes(data);
  Room room;
  try {
    return Amf3Reader(bytes, room).read();
  } catch (const Error& error) {
    return Error{"AMF3, byte " + std::to_string(bytes.at()) + ": " + error.text};
  }
}

Bytes writeAmf3(const Value& value) {
  ByteWriter out;
  Amf3Writer(out).write(value);
  return out.take();
}

}  // namespace platform
