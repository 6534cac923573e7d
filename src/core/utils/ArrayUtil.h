#pragma once

#include <algorithm>
#include <cmath>
#include <functional>
#include <limits>
#include <utility>
#include <vector>

#include "platform/Machine.h"

namespace core {

// Lists. Where there is nothing to return, an empty element comes back: null, 0, an empty text. A `filter`
// says what counts of an element: a function, or one of its fields (`&LevelVO::score`).
class ArrayUtil {
 public:
  template <class T>
  static std::vector<T> shuffle(std::vector<T> array) {
    for (T& element : array) std::swap(element, array[anyIndex(array)]);
    return array;
  }
  // In place, by that many exchanges of any two; 0 = twice as many as there are elements.
  template <class T>
  static void shuffleArray(std::vector<T>& arr, size_t amount = 0) {
    if (arr.empty()) return;
    for (size_t left = amount ? amount : 2 * arr.size(); left > 0; --left) {
      size_t first = anyIndex(arr);
      std::swap(arr[first], arr[anyIndex(arr)]);
    }
  }
  template <class T>
  static T getRandomElement(const std::vector<T>& array) {
    return array.empty() ? T() : array[anyIndex(array)];
  }
  template <class T>
  static T takeRandomElement(std::vector<T>& array) {  // out of the list
    if (array.empty()) return T();
    auto at = array.begin() + ptrdiff_t(anyIndex(array));
    T element = std::move(*at);
    array.erase(at);
    return element;
  }

  template <class T, class V>
  static bool arrayContainsValue(const std::vector<T>& arr, const V& value) {
    return std::ranges::find(arr, value) != arr.end();
  }
  template <class T, class V>
  static void removeValueFromArray(std::vector<T>& arr, V value) {  // copied: it may lie in the list itself
    std::erase_if(arr, [&](const T& element) { return element == value; });
  }

  // Each value once, the first of equal ones, in their order.
  template <class T>
  static std::vector<T> getUniqueArray(const std::vector<T>& items) {
    return getUniqueArrayByProperty(items, std::identity());
  }
  template <class T, class F>
  static std::vector<T> getUniqueArrayByProperty(const std::vector<T>& items, F prop) {
    std::vector<T> unique;
    for (const T& item : items) {
      auto same = [&](const T& other) { return std::invoke(prop, other) == std::invoke(prop, item); };
      if (std::ranges::none_of(unique, same)) unique.push_back(item);
    }
    return unique;
  }

  // The first of equal ones. Elements whose value is NaN are passed over.
  template <class T, class F = std::identity>
  static T getMaxElement(const std::vector<T>& arr, F filter = {}) {
    return best(arr, [&](const T& element) { return double(std::invoke(filter, element)); });
  }
  template <class T, class F = std::identity>
  static T getMinElement(const std::vector<T>& arr, F filter = {}) {
    return best(arr, [&](const T& element) { return -double(std::invoke(filter, element)); });
  }
  // NaN counts as 0. The mean of nothing is NaN.
  template <class T, class F = std::identity>
  static double getAvgValue(const std::vector<T>& arr, F filter = {}) {
    double sum = 0;
    for (const T& element : arr) {
      double value = std::invoke(filter, element);
      if (!std::isnan(value)) sum += value;
    }
    return sum / double(arr.size());
  }

 private:
  template <class T>
  static size_t anyIndex(const std::vector<T>& array) {
    return size_t(platform::machine().random() * double(array.size()));
  }
  template <class T, class F>
  static T best(const std::vector<T>& arr, F value) {
    const T* found = nullptr;
    double highest = -std::numeric_limits<double>::infinity();
    for (const T& element : arr)
      if (double here = value(element); here > highest) highest = here, found = &element;
    return found ? *found : T();
  }
};

}  // namespace core
