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

// Of what lies there in a smaller form: `tell` makes each item of it.
template <class T, class Tell>
std::shared_ptr<Series> seriesOf(std::vector<T> things, Tell tell) {
  struct Told : Series {
    Told(std::vector<T> told, Tell by) : things(std::move(told)), tell(std::move(by)) {}
    size_t size() const override { return things.size(); }
    Value item(size_t at) const override { return tell(things[at]); }
    std::vector<T> things;
    Tell tell;
  };
  return std::make_shared<Told>(std::move(things), std::move(tell));
}

}  // namespace platform
