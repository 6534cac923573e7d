#include "platform/assets/AssetStore.h"

#include "platform/Machine.h"
#include "platform/assets/Picture.h"
#include "platform/base/Log.h"

namespace platform {
namespace {

// How much a frame may decode while the player watches a loading bar, in bytes of texture.
constexpr size_t workAFrame = 16 << 20;
constexpr size_t decodingCost = 4;  // of a png or jpg, against pixels that are taken as they are

std::string_view fileOf(std::string_view address) { return address.substr(0, address.find('?')); }

std::string_view extensionOf(std::string_view address) {
  std::string_view file = fileOf(address);
  size_t dot = file.rfind('.');
  return dot == file.npos || file.find_first_of("/\\", dot) != file.npos ? "" : file.substr(dot + 1);
}

bool isPicture(std::string_view extension) {
  return extension == "tex" || extension == "png" || extension == "jpg";
}

template <class Map>
void erase(Map& map, std::string_view name) {
  if (auto found = map.find(name); found != map.end()) map.erase(found);
}

template <class Map>
auto find(Map& map, std::string_view name) {
  auto found = map.find(name);
  return found == map.end() ? nullptr : &found->second;
}

}  // namespace

std::string AssetStore::nameOf(std::string_view address) {
  std::string_view file = fileOf(address);
  if (size_t slash = file.find_last_of("/\\"); slash != file.npos) file.remove_prefix(slash + 1);
  return std::string(file.substr(0, file.rfind('.')));
}

void AssetStore::loadQueue(Call<double> progress) {
  begin({.addresses = std::exchange(_queue, {}), .progress = std::move(progress)});
}

void AssetStore::begin(Pass pass) {
  _passes.push_back(std::move(pass));
  if (_passes.size() == 1) machine().clock.after(0, {*this, [this] { step(); }});
}

void AssetStore::step() {
  Pass& pass = _passes.front();
  bool finished = advance(pass);
  Call<double> progress = pass.progress;
  double ratio = finished ? 1 : double(pass.done) / double(pass.addresses.size());
  bool restored = finished && pass.again;
  if (finished) {
    joinAtlases();
    _passes.pop_front();
  }
  if (!_passes.empty()) machine().clock.after(0, {*this, [this] { step(); }});
  if (restored) send(TEXTURES_RESTORED);
  progress(ratio);
}

bool AssetStore::advance(Pass& pass) {
  for (size_t work = 0; work < workAFrame; ++pass.done) {
    size_t asked = pass.done + pass.files.size();
    for (; asked < pass.addresses.size() && pass.files.size() < size_t(std::max(1, connections)); ++asked)
      pass.files.push_back(fetchFile(pass.addresses[asked]));
    if (pass.files.empty()) return true;
    if (!pass.files.front()->done) return false;
    const std::string& address = pass.addresses[pass.done];
    const Result<FileBytes>& file = pass.files.front()->file;
    Result<size_t> taken = !file        ? Error{file.error()}
                           : pass.again ? refill(address, *file)
                                        : take(address, *file);
    if (taken)
      work += *taken;
    else
      log(Level::warning, "assets", taken.error());
    pass.files.pop_front();
  }
  return pass.done == pass.addresses.size();
}

Result<void> AssetStore::loadNow(const std::string& address) {
  auto file = FileBytes::map(std::string(fileOf(address)));
  if (!file) return Error{file.error()};
  auto taken = take(address, *file);
  if (!taken) return Error{taken.error()};
  joinAtlases();
  return {};
}

// The result is what it cost.
Result<size_t> AssetStore::take(const std::string& address, const FileBytes& file) {
  std::string_view extension = extensionOf(address);
  if (isPicture(extension)) return takePicture(address, file);
  (extension == "xml" ? _descriptions : _bytes).insert_or_assign(nameOf(address), file);
  return size_t(0);
}

Result<size_t> AssetStore::takePicture(const std::string& address, const FileBytes& file) {
  auto picture = readPicture(file, address);
  if (!picture) return Error{picture.error()};
  auto texture =
      machine().renderer->texture(picture->width, picture->height, picture->kind, picture->pixels.data());
  if (!texture) return Error{address + ": too large for the graphics driver"};
  _textures.insert_or_assign(nameOf(address), Stored{Region(texture), address});
  return picture->pixels.size() * (extensionOf(address) == "tex" ? 1 : decodingCost);
}

void AssetStore::joinAtlases() {
  for (const auto& [name, description] : std::exchange(_descriptions, {}))
    if (auto joined = join(name, description); !joined) log(Level::warning, "assets", joined.error());
}

Result<void> AssetStore::join(const std::string& name, const FileBytes& description) {
  auto page = _textures.find(name);
  if (page == _textures.end()) return Error{name + ".xml: its texture is missing"};
  auto regions = readAtlas(description.text(), page->second.region.texture, name + ".xml");
  if (!regions) return Error{regions.error()};
  _atlases.insert_or_assign(name, StoredAtlas{std::move(*regions), std::move(page->second)});
  _textures.erase(page);
  return {};
}

Region AssetStore::texture(std::string_view name) const {
  if (auto own = find(_textures, name)) return own->region;
  for (const auto& [_, atlas] : _atlases)
    if (auto part = find(atlas.regions, name)) return *part;
  return {};
}

std::vector<Region> AssetStore::textures(std::string_view prefix) const {
  std::map<std::string_view, const Region*> found;
  auto gather = [&](const auto& map, auto region) {
    for (auto at = map.lower_bound(prefix); at != map.end() && at->first.starts_with(prefix); ++at)
      found.emplace(at->first, region(at->second));
  };
  gather(_textures, [](const Stored& stored) { return &stored.region; });
  for (const auto& [_, atlas] : _atlases) gather(atlas.regions, [](const Region& region) { return &region; });
  std::vector<Region> regions;
  for (const auto& [_, region] : found) regions.push_back(*region);
  return regions;
}

void AssetStore::addTexture(std::string name, Region region) {
  _textures.insert_or_assign(std::move(name), Stored{std::move(region), ""});
}

void AssetStore::removeTexture(std::string_view name) { erase(_textures, name); }

const Atlas* AssetStore::atlas(std::string_view name) const {
  auto found = find(_atlases, name);
  return found ? &found->regions : nullptr;
}

void AssetStore::removeAtlas(std::string_view name) { erase(_atlases, name); }

const FileBytes* AssetStore::bytes(std::string_view name) const { return find(_bytes, name); }

void AssetStore::removeBytes(std::string_view name) { erase(_bytes, name); }

void AssetStore::restoreTextures() {
  Pass pass{.again = true};
  auto add = [&](const Stored& stored) {
    if (!stored.address.empty()) pass.addresses.push_back(stored.address);
  };
  for (const auto& [_, stored] : _textures) add(stored);
  for (const auto& [_, atlas] : _atlases) add(atlas.page);
  begin(std::move(pass));
}

Result<size_t> AssetStore::refill(const std::string& address, const FileBytes& file) {
  auto picture = readPicture(file, address);
  if (!picture) return Error{picture.error()};
  auto fill = [&](const Stored& stored) {
    if (stored.address != address) return;
    Texture& texture = *stored.region.texture;
    if (picture->width == texture.width && picture->height == texture.height && picture->kind == texture.kind)
      machine().renderer->fill(texture, picture->pixels.data());
    else
      log(Level::warning, "assets", address + ": has changed since it was loaded");
  };
  for (const auto& [_, stored] : _textures) fill(stored);
  for (const auto& [_, atlas] : _atlases) fill(atlas.page);
  return picture->pixels.size();
}

}  // namespace platform
