#include "platform/assets/AssetStore.h"

#include <algorithm>

#include "platform/Machine.h"
#include "platform/assets/Picture.h"
#include "platform/base/Log.h"

namespace platform {
namespace {

std::string_view fileOf(std::string_view address) { return address.substr(0, address.find('?')); }

std::string_view lastPart(std::string_view address) {
  std::string_view file = fileOf(address);
  size_t slash = file.find_last_of("/\\");
  return slash == file.npos ? file : file.substr(slash + 1);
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
  std::string_view file = lastPart(address);
  return std::string(file.substr(0, file.rfind('.')));
}

std::string_view AssetStore::extensionOf(std::string_view address) {
  std::string_view file = lastPart(address);
  size_t dot = file.rfind('.');
  return dot == file.npos ? "" : file.substr(dot + 1);
}

void AssetStore::loadQueue(Call<double> progress) {
  std::deque<std::shared_ptr<File>> files;
  for (std::string& address : std::exchange(_queue, {}))
    files.push_back(std::make_shared<File>(File{std::move(address)}));
  begin({.files = std::move(files), .progress = std::move(progress)});
}

void AssetStore::begin(Pass pass) {
  _passes.push_back(std::move(pass));
  if (_passes.size() == 1) machine().clock.after(0, {*this, [this] { step(); }});
}

void AssetStore::step() {
  Pass& pass = _passes.front();
  size_t before = pass.done;
  work(pass);
  bool finished = pass.done == pass.total, news = pass.done != before;
  double ratio = finished ? 1 : double(pass.done) / double(pass.total);
  Call<double> progress = pass.progress;
  bool restored = finished && pass.restores;
  if (finished) {
    joinAtlases();
    _passes.pop_front();
  }
  if (!_passes.empty()) machine().clock.after(0, {*this, [this] { step(); }});
  if (restored) send(TEXTURES_RESTORED);
  if (finished || news) progress(ratio);
}

void AssetStore::work(Pass& pass) {
  const size_t most = pixelsAFrame();
  for (size_t used = 0; used < most;) {
    if (pass.fill) {
      used += pass.fill->step(most - used);
      if (!pass.fill->done()) continue;
      close(*pass.file, *pass.fill);
      pass.fill.reset();
    } else {
      pass.file = next(pass);
      if (!pass.file) return;
      auto fill = take(*pass.file);
      if (!fill) log(Level::warning, "assets", fill.error());
      if (fill) pass.fill = std::move(*fill);
      if (pass.fill && extensionOf(pass.file->address) != "tex") used += decodingCost * pass.fill->size();
    }
    if (!pass.fill) ++pass.done;
  }
}

// Whichever has arrived; none when all are on their way.
std::shared_ptr<AssetStore::File> AssetStore::next(Pass& pass) {
  while (!pass.files.empty() && pass.onTheWay.size() < size_t(std::max(1, numConnections))) {
    auto file = pass.files.front();
    pass.files.pop_front();
    pass.onTheWay.push_back(file);
    fetchFile(file->address, {*this, [file](Result<FileBytes>& bytes) { file->bytes = std::move(bytes); }});
  }
  auto arrived = std::ranges::find_if(pass.onTheWay, [](auto& file) { return file->bytes.has_value(); });
  if (arrived == pass.onTheWay.end()) return nullptr;
  auto file = std::move(*arrived);
  pass.onTheWay.erase(arrived);
  return file;
}

Result<void> AssetStore::loadNow(const std::string& address) {
  File file{address, nullptr, FileBytes::map(std::string(fileOf(address)))};
  auto fill = take(file);
  if (!fill) return Error{fill.error()};
  if (*fill) {
    (*fill)->step((*fill)->size());
    close(file, **fill);
  }
  joinAtlases();
  return {};
}

// Keeps it, unless it's a picture, whose pixels have to get to the GPU first.
Result<std::optional<TextureFill>> AssetStore::take(const File& file) {
  const Result<FileBytes>& bytes = *file.bytes;
  if (!bytes) return Error{bytes.error()};
  std::string_view extension = extensionOf(file.address);
  if (!file.lost && !isPicture(extension)) {
    (extension == "xml" ? _descriptions : _bytes).insert_or_assign(nameOf(file.address), *bytes);
    return std::optional<TextureFill>();
  }
  auto picture = readPicture(*bytes, file.address);
  if (!picture) return Error{picture.error()};
  auto fill = TextureFill::begin(std::move(*picture), file.address, file.lost);
  if (!fill) return Error{fill.error()};
  return std::optional(std::move(*fill));
}

void AssetStore::close(const File& file, const TextureFill& fill) {
  if (!file.lost)
    _textures.insert_or_assign(nameOf(file.address), Stored{Region(fill.texture()), file.address});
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

Region AssetStore::getTexture(std::string_view name) const {
  if (auto own = find(_textures, name)) return own->region;
  for (const auto& [_, atlas] : _atlases)
    if (auto part = find(atlas.regions, name)) return *part;
  return {};
}

std::vector<Region> AssetStore::getTextures(std::string_view prefix) const {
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

void AssetStore::addTexture(std::string name, Region region, std::string address) {
  _textures.insert_or_assign(std::move(name), Stored{std::move(region), std::move(address)});
}

void AssetStore::removeTexture(std::string_view name) { erase(_textures, name); }

const Atlas* AssetStore::getTextureAtlas(std::string_view name) const {
  auto found = find(_atlases, name);
  return found ? &found->regions : nullptr;
}

void AssetStore::removeTextureAtlas(std::string_view name) { erase(_atlases, name); }

const FileBytes* AssetStore::getByteArray(std::string_view name) const { return find(_bytes, name); }

void AssetStore::restoreTextures() {
  std::deque<std::shared_ptr<File>> files;
  auto add = [&](const Stored& stored) {
    if (!stored.address.empty())
      files.push_back(std::make_shared<File>(File{stored.address, stored.region.texture}));
  };
  for (const auto& [_, stored] : _textures) add(stored);
  for (const auto& [_, atlas] : _atlases) add(atlas.page);
  begin({.files = std::move(files), .restores = true});
}

}  // namespace platform
