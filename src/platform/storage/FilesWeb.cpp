#include <emscripten.h>

#include "platform/storage/Files.h"

// The browser's store holds texts: a file is one entry, and each of its bytes one sign.
// clang-format off
EM_JS(int, countPageFiles, (), {
  try {
    return localStorage.length;
  } catch (error) {
    return 0;
  }
});

EM_JS(void, readPageFileName, (int index, char* to, int room), {
  stringToUTF8(localStorage.key(index) || "", to, room);
});

EM_JS(int, pageFileSize, (const char* name), {
  try {
    const text = localStorage.getItem(UTF8ToString(name));
    return text === null ? -1 : text.length;
  } catch (error) {
    return -1;
  }
});

EM_JS(void, readPageFile, (const char* name, uint8_t* to), {
  const text = localStorage.getItem(UTF8ToString(name));
  for (let i = 0; i < text.length; ++i) HEAPU8[to + i] = text.charCodeAt(i);
});

EM_JS(bool, writePageFile, (const char* name, const uint8_t* from, int size), {
  let text = "";
  for (let i = 0; i < size; ++i) text += String.fromCharCode(HEAPU8[from + i]);
  try {
    localStorage.setItem(UTF8ToString(name), text);
    return true;
  } catch (error) {
    return false;
  }
});

EM_JS(void, removePageFile, (const char* name), {
  try {
    localStorage.removeItem(UTF8ToString(name));
  } catch (error) {
  }
});
// clang-format on

namespace platform {
namespace {

class PageFiles : public Files {
 public:
  explicit PageFiles(std::string folder) : _folder(std::move(folder)) {}

  std::vector<std::string> names() const override {
    std::vector<std::string> names;
    for (int i = 0, count = countPageFiles(); i < count; ++i) {
      char name[200];
      readPageFileName(i, name, sizeof name);
      if (std::string folder = key(""); std::string_view(name).starts_with(folder))
        names.emplace_back(name + folder.size());
    }
    return names;
  }

  bool exists(std::string_view name) const override { return pageFileSize(key(name).c_str()) >= 0; }

  Result<Bytes> read(std::string_view name) const override {
    int size = pageFileSize(key(name).c_str());
    if (size < 0) return Error{std::string(name) + ": not in the page's store"};
    Bytes data(static_cast<size_t>(size));
    if (size) readPageFile(key(name).c_str(), data.data());
    return data;
  }

  Result<void> write(std::string_view name, std::span<const uint8_t> data) override {
    if (!writePageFile(key(name).c_str(), data.data(), int(data.size())))
      return Error{std::string(name) + ": the browser stores nothing more for this page"};
    return {};
  }

  Result<void> rename(std::string_view from, std::string_view to) override {
    auto data = read(from);
    if (!data) return Error{data.error()};
    if (auto written = write(to, *data); !written) return written;
    return remove(from);
  }

  Result<void> remove(std::string_view name) override {
    removePageFile(key(name).c_str());
    return {};
  }

 private:
  std::string key(std::string_view name) const { return _folder + "/" + std::string(name); }
  std::string _folder;
};

}  // namespace

std::unique_ptr<Files> makePrivateFiles(const std::string& folder) {
  return std::make_unique<PageFiles>(folder);
}

}  // namespace platform
