#include "platform/base/Zip.h"

#include <zlib.h>

#include <algorithm>

#include "platform/base/ByteReader.h"
#include "platform/base/Zlib.h"

namespace platform {
namespace {

constexpr uint32_t fileSign = 0x04034B50, directorySign = 0x02014B50, endSign = 0x06054B50;
constexpr size_t endSize = 22, longestComment = 65535;
constexpr uint32_t stored = 0, deflated = 8;
constexpr uint32_t encryptedFlag = 1, utf8Flag = 1 << 11;

uint32_t checkSum(std::span<const uint8_t> data) { return uint32_t(crc32_z(0, data.data(), data.size())); }

// Where the record begins that ends the archive; only a comment may follow it.
size_t findEnd(std::span<const uint8_t> archive) {
  if (archive.size() >= endSize) {
    size_t first = archive.size() - std::min(archive.size(), endSize + longestComment);
    for (size_t at = archive.size() - endSize + 1; at-- > first;) {
      ByteReader reader(archive.subspan(at));
      if (reader.little32() == endSign) return at;
    }
  }
  throw Error{"this is no zip archive, or its end is missing"};
}

void put(Bytes& out, uint32_t number, int count) {
  for (; count--; number >>= 8) out.push_back(uint8_t(number));
}
void put(Bytes& out, std::string_view text) { out.insert(out.end(), text.begin(), text.end()); }

}  // namespace

Result<Zip> Zip::open(Bytes archive) {
  Zip zip;
  zip._archive = std::move(archive);
  try {
    zip.readDirectory();
  } catch (const Error& error) {
    return Error{"zip: " + error.text};
  }
  return zip;
}

void Zip::readDirectory() {
  ByteReader reader(_archive);
  reader.moveTo(findEnd(_archive) + 10);
  uint32_t count = reader.little16();
  reader.little32();  // size of the directory
  reader.moveTo(reader.little32());
  while (count--) {
    if (reader.little32() != directorySign) throw Error{"its list of files is damaged"};
    Entry entry;
    reader.take(4);
    uint32_t flags = reader.little16();
    entry.method = reader.little16();
    reader.take(4);
    entry.check = reader.little32();
    entry.packedSize = reader.little32();
    entry.size = reader.little32();
    uint32_t nameLength = reader.little16(), extraLength = reader.little16(),
             commentLength = reader.little16();
    reader.take(8);
    entry.header = reader.little32();
    std::string name(reader.text(nameLength));
    reader.take(extraLength + commentLength);
    if (flags & encryptedFlag) throw Error{"\"" + name + "\" is encrypted"};
    if (name.ends_with('/')) continue;  // a folder
    if (_entries.insert_or_assign(name, entry).second) _names.push_back(std::move(name));
  }
}

Result<Bytes> Zip::read(std::string_view name) const {
  auto wrong = [&](const std::string& what) { return Error{"zip: \"" + std::string(name) + "\": " + what}; };
  auto found = _entries.find(name);
  if (found == _entries.end()) return wrong("there is no such file");
  const Entry& entry = found->second;
  std::span<const uint8_t> packed;
  try {
    packed = this->packed(entry);
  } catch (const Error& error) {
    return wrong(error.text);
  }
  if (entry.size > mostInflated) return wrong("it is too large");
  if (entry.method != stored && entry.method != deflated) return wrong("it is packed in an unknown way");
  auto data = entry.method == stored ? Bytes(packed.begin(), packed.end()) : inflateRaw(packed, entry.size);
  if (!data) return wrong(data.error());
  if (data->size() != entry.size || checkSum(*data) != entry.check) return wrong("its content is damaged");
  return data;
}

std::span<const uint8_t> Zip::packed(const Entry& entry) const {
  ByteReader reader(_archive);
  reader.moveTo(entry.header);
  if (reader.little32() != fileSign) throw Error{"its header is damaged"};
  reader.take(22);
  uint32_t nameLength = reader.little16(), extraLength = reader.little16();
  reader.take(nameLength + extraLength);
  return reader.take(entry.packedSize);
}

Bytes writeZip(std::span<const std::pair<std::string, Bytes>> files) {
  constexpr uint32_t version = 20, date1980 = 0x21;
  Bytes out, directory;
  for (const auto& [name, data] : files) {
    Bytes packed = deflateRaw(data);
    bool smaller = packed.size() < data.size();
    const Bytes& content = smaller ? packed : data;
    uint32_t header = uint32_t(out.size());
    Bytes common;  // what both headers say
    put(common, version, 2);
    put(common, utf8Flag, 2);
    put(common, smaller ? deflated : stored, 2);
    put(common, date1980 << 16, 4);
    put(common, checkSum(data), 4);
    put(common, uint32_t(content.size()), 4);
    put(common, uint32_t(data.size()), 4);
    put(common, uint32_t(name.size()), 2);
    put(common, 0, 2);

    put(out, fileSign, 4);
    out.insert(out.end(), common.begin(), common.end());
    put(out, name);
    out.insert(out.end(), content.begin(), content.end());

    put(directory, directorySign, 4);
    put(directory, version, 2);
    directory.insert(directory.end(), common.begin(), common.end());
    put(directory, 0, 2 + 2 + 2);  // no comment, first disk, no attributes
    put(directory, 0, 4);
    put(directory, header, 4);
    put(directory, name);
  }
  uint32_t start = uint32_t(out.size());
  out.insert(out.end(), directory.begin(), directory.end());
  put(out, endSign, 4);
  put(out, 0, 4);
  put(out, uint32_t(files.size()), 2);
  put(out, uint32_t(files.size()), 2);
  put(out, uint32_t(directory.size()), 4);
  put(out, start, 4);
  put(out, 0, 2);
  return out;
}

}  // namespace platform
