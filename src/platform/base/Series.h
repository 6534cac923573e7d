#pragma once

#include "platform/base/Value.h"

namespace platform {

// A list of which each item is made when it is written, so that they never lie in memory together.
class Series : public Object {
 public:
  virtual size_t size() const = 0;
  virtual Value item(size_t at) const = 0;
  Value plain() const override {
    Value list = Value::list();
    for (size_t i = 0; i < size(); ++i) list.push(item(i));
    return list;
  }
};

}  // namespace platform
