#pragma once

#include <deque>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/assets/Atlas.h"
#include "platform/assets/Fetch.h"
#include "platform/assets/TextureFill.h"
#include "platform/base/Dispatcher.h"

namespace platform {

// Loads the program's files and keeps them by name: textures, atlases (a picture and an .xml of the same
// name), and everything else as bytes. A file's name is the last part of its address, without "?" and what
// follows and without its last extension.
class AssetStore : public Owner, public Dispatcher {
 public:
  // The stored textures have their pixels again after a lost graphics context.
  static constexpr EventType<> TEXTURES_RESTORED{"texturesRestored"};

  int numConnections = 32;  // files on their way at the same time

  static std::string nameOf(std::string_view address);
  static std::string_view extensionOf(std::string_view address);

  void enqueue(std::string address) { _queue.push_back(std::move(address)); }
  // Loads what is queued. The progress rises to 1, which comes exactly once, at the end, when everything is
  // usable; also when files failed or there were none.
  void loadQueue(Call<double> progress);
  // For the small files that have to be there from the first frame.
  Result<void> loadNow(const std::string& address);

  // By its own name, or as a part of any atlas; an empty one when there is none.
  virtual Region getTexture(std::string_view name) const;
  std::vector<Region> getTextures(std::string_view prefix) const;  // in the order of their names
  // With its file it comes back after a lost graphics context, wherever that came from.
  void addTexture(std::string name, Region region, std::optional<FileBytes> file = {});
  void removeTexture(std::string_view name);

  bool isEmpty() const { return _textures.empty() && _atlases.empty(); }  // no picture has been loaded

  const Atlas* getTextureAtlas(std::string_view name) const;  // null when there is none
  void removeTextureAtlas(std::string_view name);

  const FileBytes* getByteArray(std::string_view name) const;

  void restoreTextures();  // after a lost graphics context; says when it's done

 protected:
  void endListeners() override { removeListeners(); }

 private:
  struct Stored {
    Region region;
    std::string address;                 // where its pixels come from; none for textures that were added
    std::optional<FileBytes> file = {};  // of an added one
  };
  struct StoredAtlas {
    Atlas regions;
    Stored page;
  };
  struct File {
    std::string address;
    std::shared_ptr<Texture> lost;  // the texture that needs its pixels again
    std::optional<Result<FileBytes>> bytes;
    Download download;
    bool done = false;
  };
  struct Pass {
    std::vector<std::shared_ptr<File>> files;
    Call<double> progress;
    bool restores = false;
    size_t asked = 0, done = 0;  // how many
    double ratio = 0;            // that was told last
    std::vector<std::shared_ptr<File>> onTheWay = {};
    std::shared_ptr<File> file = nullptr;  // whose pixels go to the GPU at the moment
    TextureFill::Ptr fill = {};
  };
  template <class T>
  using Named = std::map<std::string, T, std::less<>>;

  void begin(Pass pass);
  void step();
  void work(Pass& pass);  // until it has to wait
  static double ratioOf(const Pass& pass);
  std::shared_ptr<File> next(Pass& pass);
  TextureFill::Ptr take(const File& file);
  void keep(const std::string& address, const FileBytes& file);
  void keep(const std::string& address, const std::shared_ptr<Texture>& texture);
  void joinAtlases();
  Result<void> join(const std::string& name, const FileBytes& description);

  std::vector<std::string> _queue;
  std::deque<Pass> _passes;
  Named<Stored> _textures;
  Named<StoredAtlas> _atlases;
  Named<FileBytes> _bytes, _descriptions;  // descriptions still wait for their texture
};

}  // namespace platform
