#include "platform/assets/AssetStore.h"

#include <algorithm>

#include "platform/Machine.h"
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
  return extension == "webp" || extension == "tex" || extension == "png" || extension == "jpg";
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
  std::vector<std::shared_ptr<File>> files;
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
  work(pass);
  bool finished = pass.done == pass.files.size();
  double ratio = finished ? 1 : ratioOf(pass);
  bool news = ratio > std::exchange(pass.ratio, std::max(ratio, pass.ratio));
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
    if (!pass.fill) {
      pass.file = next(pass);
      if (!pass.file) return;
      pass.fill = take(*pass.file);
    }
    if (pass.fill) {
      auto work = pass.fill->step(most - used);
      if (!work) log(Level::warning, "assets", work.error());
      if (work && !*work) return;  // the browser is still unpacking it
      if (work) used += *work;
      if (work && !pass.fill->done()) continue;
      if (work && !pass.file->lost) keep(pass.file->address, pass.fill->texture());
      pass.fill.reset();
    }
    pass.file->done = true;
    pass.file->bytes.reset();
    ++pass.done;
  }
}

// By bytes, as far as their servers tell how many there are; all other files count as much as an average one.
double AssetStore::ratioOf(const Pass& pass) {
  double known = 0, sizes = 0;
  for (auto& file : pass.files) {
    if (!file->done) file->download = Download::of(file->address);
    known += file->download.size > 0, sizes += file->download.size;
  }
  double average = known > 0 ? sizes / known : 1, all = 0, here = 0;
  for (auto& file : pass.files) {
    constexpr double loaded = 0.9;  // then it is unpacked
    double weight = file->download.size > 0 ? file->download.size : average;
    all += weight;
    here += file->done ? weight : std::min(file->download.loaded, weight) * loaded;
  }
  return here / all;
}

// A file that has arrived; null while all are on their way.
std::shared_ptr<AssetStore::File> AssetStore::next(Pass& pass) {
  while (pass.asked < pass.files.size() && pass.onTheWay.size() < size_t(std::max(1, numConnections))) {
    auto file = pass.files[pass.asked++];
    pass.onTheWay.push_back(file);
    if (file->bytes) continue;
    fetchFile(file->address, {*this, [file](Result<FileBytes>& bytes) { file->bytes = std::move(bytes); }});
  }
  auto arrived = std::ranges::find_if(pass.onTheWay, [](auto& file) { return file->bytes.has_value(); });
  if (arrived == pass.onTheWay.end()) return nullptr;
  auto file = std::move(*arrived);
  pass.onTheWay.erase(arrived);
  return file;
}

Result<void> AssetStore::loadNow(const std::string& address) {
  auto file = FileBytes::map(std::string(fileOf(address)));
  if (!file) return Error{file.error()};
  if (isPicture(extensionOf(address))) {
    auto texture = loadTexture(*file, address);
    if (!texture) return Error{texture.error()};
    keep(address, *texture);
  } else {
    keep(address, *file);
  }
  if (_passes.empty()) joinAtlases();  // else an atlas on its way would lose its description
  return {};
}

// Keeps it, unless it's a picture, whose pixels have to get to the GPU first.
TextureFill::Ptr AssetStore::take(const File& file) {
  const Result<FileBytes>& bytes = *file.bytes;
  if (!bytes) {
    log(Level::warning, "assets", bytes.error());
    return nullptr;
  }
  if (file.lost || isPicture(extensionOf(file.address)))
    return TextureFill::begin(*bytes, file.address, file.lost);
  keep(file.address, *bytes);
  return nullptr;
}

void AssetStore::keep(const std::string& address, const FileBytes& file) {
  (extensionOf(address) == "xml" ? _descriptions : _bytes).insert_or_assign(nameOf(address), file);
}

void AssetStore::keep(const std::string& address, const std::shared_ptr<Texture>& texture) {
  _textures.insert_or_assign(nameOf(address), Stored{Region(texture), address});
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

void AssetStore::addTexture(std::string name, Region region, std::optional<FileBytes> file) {
  _textures.insert_or_assign(std::move(name), Stored{std::move(region), {}, std::move(file)});
}

void AssetStore::removeTexture(std::string_view name) { erase(_textures, name); }

const Atlas* AssetStore::getTextureAtlas(std::string_view name) const {
  auto found = find(_atlases, name);
  return found ? &found->regions : nullptr;
}

void AssetStore::removeTextureAtlas(std::string_view name) { erase(_atlases, name); }

const FileBytes* AssetStore::getByteArray(std::string_view name) const { return find(_bytes, name); }

void AssetStore::restoreTextures() {
  std::vector<std::shared_ptr<File>> files;
  auto add = [&](const Stored& stored) {
    if (!stored.address.empty() || stored.file)
      files.push_back(std::make_shared<File>(File{stored.address, stored.region.texture, stored.file}));
  };
  for (const auto& [_, stored] : _textures) add(stored);
  for (const auto& [_, atlas] : _atlases) add(atlas.page);
  begin({.files = std::move(files), .restores = true});
}

}  // namespace platform
