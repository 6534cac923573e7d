#pragma once

#include "platform/base/ByteReader.h"
#include "platform/base/Room.h"
#include "platform/net/Amf3Reader.h"

namespace platform {

// Reads the values of a remoting packet. They are in the format's first version, which switches to the third
// for whatever is in that. Throws an Error.
class Amf0Reader {
 public:
  Amf0Reader(ByteReader& data, Room& room) : _data(data), _room(room), _amf3(data, room) {}
  Value read();

 private:
  Value readList();
  Value readMap();
  Value readText(uint32_t length);

  ByteReader& _data;
  Room& _room;
  Amf3Reader _amf3;
};

}  // namespace platform
