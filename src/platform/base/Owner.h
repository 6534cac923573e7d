#pragma once

#include <cassert>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

#include "platform/base/Value.h"

namespace platform {

// Anything a late call may belong to: views, pieces, models. Made by `make`, so that constructors only store
// and children and listeners come in `made`.
class Owner : public Object, public std::enable_shared_from_this<Owner> {
 public:
  Owner();
  ~Owner() override;
  Owner(const Owner&) = delete;
  Owner& operator=(const Owner&) = delete;

  // Ends the object's listeners, late calls and children, once; repeating it is harmless. The object stays
  // readable, and alive at least to the frame's end.
  void dispose();
  bool disposed() const { return _disposed; }

  static int living();  // owners that exist; tests look for leaks with it

 protected:
  virtual void made();            // after construction; overriders call their base first
  virtual void endListeners() {}  // dispose runs these in this order
  virtual void onDispose() {}     // own clean-up; overriders call their base last
  virtual void endChildren() {}
  virtual void afterDispose() {}

 private:
  template <class T, class... A>
  friend std::shared_ptr<T> make(A&&... arguments);
  bool _made = false, _disposed = false;
};

template <class T, class... A>
std::shared_ptr<T> make(A&&... arguments) {
  std::shared_ptr<T> object(new T(std::forward<A>(arguments)...));
  Owner& owner = *object;
  owner.made();
  assert(owner._made && "an overridden made() has to call its base");
  return object;
}

// Keeps an object alive to the frame's end, however it is dropped meanwhile.
void keepThisFrame(std::shared_ptr<Owner> object);
void releaseKept();  // the frame's end

// A function kept for later, with the object it belongs to: once that is disposed or gone, calling does
// nothing. Functions of fewer arguments fit too. A lambda holds `this`, never its own shared pointer.
template <class... Args>
class Call {
  using Function = std::function<void(Args...)>;

 public:
  Call() = default;
  template <class F>
  Call(Owner& owner, F function) : _owner(owner.weak_from_this()), _raw(&owner) {
    assert(!_owner.expired() && "late calls are for objects that stand: not in constructors");
    if constexpr (std::is_invocable_v<F&, Args...>)
      _function = std::make_shared<Function>(std::move(function));
    else
      _function = std::make_shared<Function>(
          [function = std::move(function)](const Args&...) mutable { function(); });
  }
  void operator()(Args... arguments) const {
    if (alive()) lastly(std::forward<Args>(arguments)...);
  }
  // Calls also when the owner is disposed already, as long as it exists.
  void lastly(Args... arguments) const {
    auto owner = _owner.lock();
    auto function = _function;  // the function may replace this Call while it runs
    if (owner && function) (*function)(std::forward<Args>(arguments)...);
  }
  explicit operator bool() const { return bool(_function); }
  bool alive() const { return _function && !_owner.expired() && !_raw->disposed(); }
  Owner* owner() const { return _owner.expired() ? nullptr : _raw; }

 private:
  std::weak_ptr<Owner> _owner;
  Owner* _raw = nullptr;
  std::shared_ptr<Function> _function;
};

}  // namespace platform
