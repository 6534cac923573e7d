#pragma once

#include <memory>

#include "platform/base/Owner.h"

namespace core {

// A class as a value: makes objects of it, without arguments, and tells which objects are of it or derived
// from it.
//   PanelClass::of<CoinPanel>()
template <class Base>
class ClassOf {
 public:
  ClassOf() = default;  // no class
  template <class T>
  static ClassOf of() {
    static constexpr Kind kind{[]() -> std::shared_ptr<Base> { return platform::make<T>(); },
                               [](const Base& object) { return dynamic_cast<const T*>(&object) != nullptr; }};
    return ClassOf(&kind);
  }

  std::shared_ptr<Base> create() const { return _kind ? _kind->create() : nullptr; }
  bool includes(const Base& object) const { return _kind && _kind->includes(object); }
  explicit operator bool() const { return _kind; }
  friend bool operator==(ClassOf, ClassOf) = default;

 private:
  struct Kind {
    std::shared_ptr<Base> (*create)();
    bool (*includes)(const Base&);
  };
  explicit ClassOf(const Kind* kind) : _kind(kind) {}
  const Kind* _kind = nullptr;
};

}  // namespace core
