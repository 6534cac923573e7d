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
  static T getRandomElement(std::vector<T>& array, bool removeElement) {
    if (!removeElement || array.empty()) return getRandomElement(array);
    auto at = array.begin() + ptrdiff_t(anyIndex(array));
    T element = std::move(*at);
    array.erase(at);
    return element;
  }

  // Lists copy themselves on assignment. Those in plain data are shared: these two copy them, but not what
  // they hold. None for none.
  static platform::Value copyArray(const platform::Value& array) {
    return array.isList() ? platform::Value::list(toArray(array)) : platform::Value();
  }
  static std::vector<platform::Value> toArray(const platform::Value& iterableList) {  // or a map's values
    std::vector<platform::Value> array(iterableList.items().begin(), iterableList.items().end());
    for (const auto& [key, value] : iterableList.entries()) array.push_back(value);
    return array;
  }
  template <class T>
  static bool arraysAreEqual(const std::vector<T>& arr1, const std::vector<T>& arr2) {
    return arr1 == arr2;
  }
  // The elements of the first list that the second holds, too.
  template <class T>
  static std::vector<T> intersect(const std::vector<T>& array1, const std::vector<T>& array2) {
    std::vector<T> common;
    for (const T& element : array1)
      if (arrayContainsValue(array2, element)) common.push_back(element);
    return common;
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
  static std::vector<T> createUniqueCopy(const std::vector<T>& a) {
    return getUniqueArrayByProperty(a, std::identity());
  }
  template <class T>
  static std::vector<T> getUniqueArray(const std::vector<T>& items) {
    return createUniqueCopy(items);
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
  static double getAvgValue(const std::vector<T>& arr, F filter = {}, bool round = false) {
    double sum = 0;
    for (const T& element : arr) {
      double value = std::invoke(filter, element);
      if (!std::isnan(value)) sum += value;
    }
    double average = sum / double(arr.size());
    return round ? platform::roundHalfUp(average) : average;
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
