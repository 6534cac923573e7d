#pragma once

#include <cassert>
#include <optional>
#include <string>
#include <utility>

namespace platform {

// A plain text that says what is wrong, where, and what was expected.
struct Error {
  std::string text;
};

// A value, or the error that stands in its place. Readers of outside data return it.
template <class T>
class Result {
 public:
  Result(T value) : _value(std::move(value)) {}
  Result(Error error) : _error(std::move(error.text)) {}

  explicit operator bool() const { return _value.has_value(); }
  T& operator*() {
    assert(_value);
    return *_value;
  }
  const T& operator*() const {
    assert(_value);
    return *_value;
  }
  T* operator->() { return &**this; }
  const T* operator->() const { return &**this; }
  const std::string& error() const { return _error; }

 private:
  std::optional<T> _value;
  std::string _error;
};

template <>
class Result<void> {
 public:
  Result() = default;
  Result(Error error) : _failed(true), _error(std::move(error.text)) {}

  explicit operator bool() const { return !_failed; }
  const std::string& error() const { return _error; }

 private:
  bool _failed = false;
  std::string _error;
};

}  // namespace platform
