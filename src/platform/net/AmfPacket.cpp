#include "platform/net/AmfPacket.h"

#include "platform/net/Amf0Reader.h"
#include "platform/net/Amf3Writer.h"
#include "platform/net/AmfMarkers.h"

namespace platform {
namespace {

constexpr uint32_t version = 3;
constexpr size_t mostForByte = 45, least = 4 << 10;  // bytes of memory; calls take up to 41 times their size

std::string readName(ByteReader& data) { return std::string(data.text(data.big16())); }

Value readValue(ByteReader& data, Room& room) {
  data.big32();  // its length, which some writers don't know
  return Amf0Reader(data, room).read();
}

AmfPacket readPacket(ByteReader& data) {
  AmfPacket packet;
  Room room(least + mostForByte * data.left());
  if (uint32_t found = data.big16(); found != 0 && found != version)
    throw Error{"unknown version " + std::to_string(found)};
  for (uint32_t count = data.big16(); count--;) {
    AmfPacket::Header& header = packet.headers.emplace_back();
    header.name = readName(data);
    header.mustUnderstand = data.byte();
    header.value = readValue(data, room);
  }
  for (uint32_t count = data.big16(); count--;) {
    AmfPacket::Message& message = packet.messages.emplace_back();
    message.target = readName(data);
    message.answerTo = readName(data);
    message.value = readValue(data, room);
  }
  return packet;
}

void writeName(ByteWriter& out, std::string_view name) {
  out.big16(uint32_t(name.size()));
  out.text(name);
}

// A list stands in the form of the first version, as the arguments of a call have to; its items share their
// references.
void writeValue(ByteWriter& out, const Value& value) {
  size_t start = out.size();
  out.big32(0);  // its length, once it is known
  Amf3Writer writer(out);
  auto write = [&](const Value& item) {
    out.byte(amf0::amf3);
    writer.write(item);
  };
  if (value.isList()) {
    out.byte(amf0::list);
    out.big32(uint32_t(value.size()));
    for (const Value& item : value.items()) write(item);
  } else {
    write(value);
  }
  out.big32(start, uint32_t(out.size() - start - 4));
}

}  // namespace

Result<AmfPacket> readAmfPacket(std::span<const uint8_t> data) {
  ByteReader bytes(data);
  try {
    return readPacket(bytes);
  } catch (const Error& error) {
    return Error{"remoting packet, byte " + std::to_string(bytes.at()) + ": " + error.text};
  }
}

Bytes writeAmfPacket(const AmfPacket& packet) {
  ByteWriter out;
  out.big16(version);
  out.big16(uint32_t(packet.headers.size()));
  for (const AmfPacket::Header& header : packet.headers) {
    writeName(out, header.name);
    out.byte(header.mustUnderstand);
    writeValue(out, header.value);
  }
  out.big16(uint32_t(packet.messages.size()));
  for (const AmfPacket::Message& message : packet.messages) {
    writeName(out, message.target);
    writeName(out, message.answerTo);
    writeValue(out, message.value);
  }
  return out.take();
}

}  // namespace platform
