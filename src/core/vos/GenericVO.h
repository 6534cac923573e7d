#pragma once

#include "platform/base/Fields.h"

namespace core {

// A record of the game that is filled from plain data and goes back into it.
//   class LevelVO : public GenericVO {
//    public:
//     int moves = 20;
//     explicit LevelVO(const Value& obj = {}) { fromObject(obj); }
//     void fields(Fields& f) override { f("moves", moves); }
//   };
// A Value may hold it: what is stored or sent of that is the record as it is by then.
class GenericVO : public platform::Object {
 public:
  using Value = platform::Value;
  using Fields = platform::Fields;

  virtual void fields(Fields& f) = 0;  // all, those of the base class too
  void fromObject(const Value& obj) { Fields::fill(*this, obj); }
  virtual Value toObject() const { return Fields::write(*this); }
  Value plain() const override { return toObject(); }
};

}  // namespace core
