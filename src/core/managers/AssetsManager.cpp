#include "core/managers/AssetsManager.h"

#include <algorithm>

#include "core/utils/Missing.h"
#include "platform/Machine.h"
#include "platform/base/Log.h"
#include "platform/display/Box.h"
#include "platform/display/Canvas.h"

using namespace platform;

namespace core {
namespace {

std::shared_ptr<TimelineClip> standing(const ClipLibrary& library, const std::string& root) {
  auto clip = library.make(root);
  if (clip) clip->stopAll();
  return clip;
}

}  // namespace

void AssetsManager::made() {
  AssetStore::made();
  constexpr int side = 60;
  std::vector<uint32_t> black(side * side, 0xff000000);
  _placeholder = Region(machine().renderer->texture(side, side, Texture::Kind::colour, black.data()));
  _clipLoader = make<ClipLoader>();
  _window.on<&AssetsManager::restore>(WindowEvent::CONTEXT_RESTORED, *this);
}

void AssetsManager::onDispose() {
  _clipLoader->dispose();
  for (auto& [_, clip] : _clips)
    if (clip.clip) clip.clip->dispose();
  AssetStore::onDispose();
}

// The clips come last: they are seldom on display.
void AssetsManager::restore() {
  restoreTextures();
  for (auto& [_, library] : _bundles) _clipLoader->restore(library);
  for (auto& [_, clip] : _clips)
    if (clip.library) _clipLoader->restore(clip.library);
}

std::string AssetsManager::completePath(const std::string& path, const std::string& basePath, int rev) {
  return basePath + path + (rev ? "?rev=" + std::to_string(rev) : "");
}

void AssetsManager::enqueueTexture(const std::string& texture) {
  enqueue(completePath(texture, BASE_PATH, GRAPHICS_REV));
}

void AssetsManager::enqueueTextures(const std::vector<std::string>& textures) {
  for (const std::string& texture : textures) enqueueTexture(texture);
}

void AssetsManager::enqueueAtlas(const AtlasRecord& atlas) { enqueueTextures({atlas.texture, atlas.xml}); }

void AssetsManager::enqueueAtlases(const std::vector<AtlasRecord>& atlases) {
  std::string names;
  for (const AtlasRecord& atlas : atlases) names += " " + atlas.name;
  log(Level::debug, "assets", "AM::enqueueAtlases" + names);
  for (const AtlasRecord& atlas : atlases) enqueueAtlas(atlas);
}

bool AssetsManager::loadAssets(const std::vector<std::string>& assetsPaths, Call<> onComplete,
                               Call<double> onProgress) {
  auto pass = std::make_shared<Pass>(Pass{std::move(onComplete), std::move(onProgress), {}});
  if (assetsPaths.empty()) {
    finish(*pass);
    return false;
  }
  for (const std::string& path : assetsPaths) {
    std::string_view extension = extensionOf(path);
    if (extension == "clip") {
      loadClip(nameOf(path), path);
      continue;
    }
    if (extension == "zip") pass->bundles.push_back(nameOf(path));
    enqueue(completePath(path, BASE_PATH, GRAPHICS_REV));
  }
  loadQueue({*this, [this, pass](double ratio) { progress(pass, ratio); }});
  return true;
}

// The last tenth is for the bundles.
void AssetsManager::progress(const std::shared_ptr<Pass>& pass, double ratio) {
  pass->onProgress(ratio * 0.9);
  if (ratio < 1) return;
  for (const std::string& name : pass->bundles) {
    const FileBytes* bytes = getByteArray(name);
    if (!bytes) continue;
    ++pass->pending;
    _clipLoader->load(*bytes, name, {*this, [this, pass, name](const Library& library) {
                                       if (library) _bundles[name] = library;
                                       finish(*pass);
                                     }});
  }
  finish(*pass);
}

void AssetsManager::finish(Pass& pass) {
  if (--pass.pending > 0) return;
  pass.onProgress(1);
  pass.onComplete();
}

Region AssetsManager::getTexture(std::string_view name) const {
  Region texture = AssetStore::getTexture(name);
  if (!texture && !isEmpty()) missing("texture", name);
  return texture || !ALLOW_MISSING_TEXTURES ? texture : _placeholder;
}

bool AssetsManager::hasAtlases(const std::vector<AtlasRecord>& atlases) const {
  return std::ranges::all_of(atlases, [&](const AtlasRecord& atlas) { return getTextureAtlas(atlas.name); });
}

void AssetsManager::removeAtlases(const std::vector<AtlasRecord>& atlases) {
  for (const AtlasRecord& atlas : atlases) removeTextureAtlas(atlas.name);
}

void AssetsManager::loadData(const std::string& path, Call<const FileBytes&> onComplete, Call<> onError) {
  fetchFile(path, {*this, [onComplete, onError](Result<FileBytes>& file) {
                     if (file) return onComplete(*file);
                     log(Level::warning, "assets", file.error());
                     onError();
                   }});
}

void AssetsManager::loadPhoto(const std::string& fullPath, const std::shared_ptr<Image>& frame,
                              Call<const Region&> onComplete, Call<> onError) {
  if (fullPath.empty()) return;
  Photo photo{frame, std::move(onComplete), std::move(onError)};
  if (Region known = AssetStore::getTexture(fullPath)) return show(photo, known);
  auto& waiting = _photos[fullPath];
  waiting.push_back(std::move(photo));
  if (waiting.size() > 1) return;
  fetchFile(fullPath, {*this, [this, fullPath](Result<FileBytes>& file) {
                         if (!file) return losePhoto(fullPath, file.error());
                         unpackPhoto(fullPath, *file, TextureFill::begin(*file, nameOf(fullPath)));
                       }});
}

void AssetsManager::unpackPhoto(const std::string& fullPath, const FileBytes& file,
                                std::shared_ptr<TextureFill> fill) {
  while (!fill->done()) {
    auto step = fill->step(~size_t(0));
    if (!step) return losePhoto(fullPath, step.error());
    if (*step) continue;
    auto later = [this, fullPath, file, fill] { unpackPhoto(fullPath, file, fill); };
    machine().clock.after(0, {*this, later});  // the browser is still unpacking it
    return;
  }
  auto waiting = std::move(_photos.extract(fullPath).mapped());
  Region texture(fill->texture());
  addTexture(fullPath, texture, file);
  for (const Photo& photo : waiting) show(photo, texture);
}

void AssetsManager::losePhoto(const std::string& fullPath, std::string_view reason) {
  log(Level::info, "assets", reason);
  auto waiting = std::move(_photos.extract(fullPath).mapped());
  for (const Photo& photo : waiting) photo.onError();
}

void AssetsManager::show(const Photo& photo, const Region& texture) {
  if (auto frame = photo.frame.lock()) frame->region(texture);
  photo.onComplete(texture);
}

Region AssetsManager::rasterize(const std::string& name, Node* object, bool transparent,
                                const Matrix& matrix) {
  if (!object || name.empty()) return {};
  if (Region known = AssetStore::getTexture(name)) return known;
  Region texture;
  if (auto image = dynamic_cast<Image*>(object)) {
    texture = image->region();
  } else {
    Rect bounds = object->bounds(object);
    Canvas canvas(bounds.right(), bounds.bottom(), 1);
    if (!transparent) canvas.draw(*make<Box>(bounds.right(), bounds.bottom(), 0));
    canvas.draw(*object, matrix);
    texture = canvas.region();
  }
  if (texture) addTexture(name, texture);
  return texture;
}

void AssetsManager::loadClips(const std::vector<ClipRecord>& clips) {
  for (const ClipRecord& clip : clips)
    if (!_clips.contains(clip.name)) loadClip(clip.name, clip.path);
}

void AssetsManager::loadClip(const std::string& name, const std::string& path, Call<TimelineClip&> onComplete,
                             Call<> onError) {
  _clips[name] = {};
  auto take = [this, name, root = nameOf(path), onComplete, onError](const Library& library) {
    auto clip = library ? standing(*library, root) : nullptr;
    if (!clip) {
      _clips.erase(name);
      return onError();
    }
    _clips[name] = {library, root, clip};
    onComplete(*clip);
  };
  std::string address = completePath(path, BASE_PATH, GRAPHICS_REV);
  fetchFile(address, {*this, [this, address, take](Result<FileBytes>& file) {
                        if (file) return _clipLoader->load(*file, address, {*this, take});
                        log(Level::warning, "assets", file.error());
                        take(nullptr);
                      }});
}

std::shared_ptr<TimelineClip> AssetsManager::getClip(const std::string& name) {
  auto found = _clips.find(name);
  if (found == _clips.end() || !found->second.library) return nullptr;
  Clip& clip = found->second;
  if (clip.clip->disposed()) clip.clip = standing(*clip.library, clip.root);  // went with the view it lay in
  return clip.clip;
}

bool AssetsManager::hasClips(const std::vector<ClipRecord>& clips) {
  return std::ranges::all_of(clips, [&](const ClipRecord& clip) { return getClip(clip.name) != nullptr; });
}

std::shared_ptr<TimelineClip> AssetsManager::createTimelineAnimation(const std::string& animation,
                                                                     const std::string& bundle) const {
  auto found = _bundles.find(bundle.empty() ? animation : bundle);
  return found == _bundles.end() ? nullptr : found->second->make(animation);
}

}  // namespace core
