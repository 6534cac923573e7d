#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/animation/ClipLoader.h"
#include "platform/animation/TimelineClip.h"
#include "platform/assets/AssetStore.h"
#include "platform/display/Image.h"
#include "platform/display/WindowStage.h"

namespace core {

// Where an atlas lies. Its two files share its name.
struct AtlasRecord {
  std::string name, texture, xml;
};

// Where a full-screen clip lies.
struct ClipRecord {
  std::string name, path;
};

// The one store of what the game draws, and the one loader of its files. Paths begin with "/" and are
// completed with a base and a revision, which gets past every cache.
class AssetsManager : public platform::AssetStore {
 public:
  using Image = platform::Image;
  using Region = platform::Region;
  using TimelineClip = platform::TimelineClip;
  template <class... Args>
  using Call = platform::Call<Args...>;

  inline static std::string BASE_PATH = ".";  // the program's own files; in the page an address
  inline static int GRAPHICS_REV = 0, DATA_REV = 0;
  inline static bool ALLOW_MISSING_TEXTURES = false;  // shows a black square in place of nothing
  inline static std::string GRAPH_PATH;               // the social network's address, for profile pictures

  explicit AssetsManager(platform::WindowStage& window) : _window(window) {}

  static std::string completePath(const std::string& path, const std::string& basePath, int rev = 0);

  // For the next `loadQueue`. These complete the paths; `enqueue` takes them as they are.
  void enqueueTexture(const std::string& texture);
  void enqueueTextures(const std::vector<std::string>& textures);
  void enqueueAtlas(const AtlasRecord& atlas);
  void enqueueAtlases(const std::vector<AtlasRecord>& atlases);

  // Loads files of all kinds, also bundles of clips. The progress reaches 1 right before `onComplete`, which
  // always comes: look what is there then. False when there was nothing to load.
  bool loadAssets(const std::vector<std::string>& assetsPaths, Call<> onComplete = {},
                  Call<double> onProgress = {});

  Region getTexture(std::string_view name) const override;
  bool hasTexture(std::string_view name) const { return bool(AssetStore::getTexture(name)); }
  Region getMissingTexturePlaceholder() const { return _placeholder; }
  bool hasAtlases(const std::vector<AtlasRecord>& atlases) const;
  void removeAtlases(const std::vector<AtlasRecord>& atlases);

  // A data file from its full address, as text or bytes.
  void loadData(const std::string& path, Call<const platform::FileBytes&> onComplete, Call<> onError = {});

  // A picture from the net, kept under its address. It fills the frame's present box.
  void loadPhoto(const std::string& fullPath, const std::shared_ptr<Image>& frame = nullptr,
                 Call<const Region&> onComplete = {}, Call<> onError = {});
  template <class VO>
  static std::string getFBPhotoPathFromVO(const VO& vo) {
    return GRAPH_PATH + "/" + vo.userId + "/picture";
  }
  // Draws an object into a texture of that name, from its origin to the far edge of its bounds.
  Region rasterize(const std::string& name, platform::Node* object, bool transparent = true,
                   const platform::Matrix& matrix = {});

  // Full-screen clips: one of each, which stands until it's played. None while it isn't loaded.
  void loadClips(const std::vector<ClipRecord>& clips);
  void loadClip(const std::string& name, const std::string& path, Call<TimelineClip&> onComplete = {},
                Call<> onError = {});
  std::shared_ptr<TimelineClip> getClip(const std::string& name);
  bool hasClips(const std::vector<ClipRecord>& clips);

  // A new clip of a loaded bundle at each call, or none. The bundle is called as the animation when not
  // named.
  std::shared_ptr<TimelineClip> createTimelineAnimation(const std::string& animation,
                                                        const std::string& bundle = {}) const;

 protected:
  void made() override;
  void onDispose() override;

 private:
  using FileBytes = platform::FileBytes;
  using Library = std::shared_ptr<platform::ClipLibrary>;
  struct Pass {
    Call<> onComplete;
    Call<double> onProgress;
    std::vector<std::string> bundles;
    size_t pending = 1;  // the files count as one
  };
  struct Photo {
    std::weak_ptr<Image> frame;
    Call<const Region&> onComplete;
    Call<> onError;
  };
  struct Clip {
    Library library;
    std::string root;
    std::shared_ptr<TimelineClip> clip;
  };

  void progress(const std::shared_ptr<Pass>& pass, double ratio);
  void finish(Pass& pass);
  void unpackPhoto(const std::string& fullPath, const FileBytes& file,
                   std::shared_ptr<platform::TextureFill> fill);
  void losePhoto(const std::string& fullPath, std::string_view reason);
  static void show(const Photo& photo, const Region& texture);
  void restore();

  platform::WindowStage& _window;
  Region _placeholder;
  std::shared_ptr<platform::ClipLoader> _clipLoader;
  std::map<std::string, Library> _bundles;
  std::map<std::string, Clip> _clips;                 // without a library while they are on their way
  std::map<std::string, std::vector<Photo>> _photos;  // on their way, by address
};

}  // namespace core
