#pragma once

#include <deque>
#include <string_view>
#include <vector>

#include "platform/base/ByteWriter.h"
#include "platform/base/Value.h"

namespace platform {

// Writes values that share one set of reference tables, as the arguments of a remote call do. What it was
// given must stay as it is until the writer is gone.
class Amf3Writer {
 public:
  explicit Amf3Writer(ByteWriter& out) : _out(out) {}
  void write(const Value& value);

 private:
  // Numbers things in the order in which they come.
  template <class Key>
  class Seen {
   public:
    // The thing's number if it was here before; else it gets the next one, and the answer is `isNew`.
    uint32_t find(Key key);
    static constexpr uint32_t isNew = ~0u;

   private:
    struct Slot {
      Key key{};
      uint32_t number = isNew;
    };
    size_t place(Key key) const;
    void grow();
    std::vector<Slot> _slots{64};
    uint32_t _count = 0;
  };

  void writeWhole(uint32_t number);
  void writeNumber(double number);
  void writeText(std::string_view text);
  void writeShared(const Value& value);
  void writeLoop();
  void writeList(const Value& list);
  void writeMap(const Value& map);
  void writeBytes(const Bytes& bytes);

  ByteWriter& _out;
  Seen<std::string_view> _texts;
  Seen<const void*> _shared;
  std::vector<const void*> _open;  // what is being written: outermost first
  std::deque<Value> _made;         // by `plain()`; kept, so that their addresses aren't used anew
  int _traits[2] = {-1, -1};
  int _traitsCount = 0;
};

}  // namespace platform
