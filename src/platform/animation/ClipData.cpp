#include "platform/animation/ClipData.h"

#include <algorithm>

namespace platform {
namespace {

constexpr int deepest = 16;         // clips within clips
constexpr int mostLayers = 20'000;  // of a clip with all that it holds

Error wrong(const std::string& where, const std::string& what) { return {"clips: " + where + ": " + what}; }

// A key repeats what the one before it said, except for what it names itself.
std::vector<ClipData::Key> readKeys(const Value& description) {
  std::vector<ClipData::Key> keys;
  ClipData::Key key;
  for (const Value& item : description.items()) {
    key.frame = std::max(item["f"].whole(key.frame), key.frame);
    key.ease = ease::named(item["ease"].text());
    key.hidden = item["hidden"].boolean(key.hidden);
    key.x = item["x"].finite(key.x), key.y = item["y"].finite(key.y);
    key.rotation = item["rotation"].finite(key.rotation);
    key.scaleX = item["scaleX"].finite(key.scaleX), key.scaleY = item["scaleY"].finite(key.scaleY);
    key.alpha = item["alpha"].finite(key.alpha);
    keys.push_back(key);
  }
  return keys;
}

ClipData::Layer readLayer(const Value& v) {
  ClipData::Layer layer{v["name"].text(), v["image"].text(), v["clip"].text()};
  if (v["text"].isText()) {
    const Value& style = v["style"];
    ClipData::Words words{v["text"].text()};
    words.size = style["size"].finite(words.size);
    words.width = style["width"].finite(words.width);
    words.height = style["height"].finite(words.height);
    words.colour = uint32_t(style["color"].whole());
    layer.words = std::move(words);
  }
  layer.pivotX = v["pivotX"].finite(0), layer.pivotY = v["pivotY"].finite(0);
  layer.keys = readKeys(v["keys"]);
  return layer;
}

Result<ClipData> readClip(const Value& v) {
  ClipData clip{v["name"].text(), v["fps"].finite(30), v["frames"].whole(1), {}, {}};
  if (!(clip.fps > 0) || clip.frames < 1)
    return wrong(clip.name, "the frame rate and the number of frames have to be above 0");
  for (const auto& [name, span] : v["parts"].entries()) {
    ClipData::Part part{span[0].whole(), span[1].whole()};
    if (part.first < 1 || part.last < part.first || part.last > clip.frames)
      return wrong(clip.name, "the part " + name + " has to lie within its frames");
    clip.parts.emplace(name, part);
  }
  for (const Value& layer : v["layers"].items()) clip.layers.push_back(readLayer(layer));
  return clip;
}

// Counts the layers of a clip and of all clips in it.
class Counter {
 public:
  explicit Counter(const ClipsByName& all) : _all(all) {}

  Result<int> count(const std::string& name, int depth = 0) {
    if (auto known = _counts.find(name); known != _counts.end()) return known->second;
    auto clip = _all.find(name);
    if (clip == _all.end()) return wrong(name, "there is no such clip");
    if (depth > deepest) return wrong(name, "lies too deep in other clips, or in itself");
    int sum = 0;
    for (const ClipData::Layer& layer : clip->second.layers) {
      auto inner = layer.clip.empty() ? 0 : count(layer.clip, depth + 1);
      if (!inner) return inner;
      sum += 1 + *inner;
      if (sum > mostLayers) return wrong(name, "too many layers");
    }
    return _counts[name] = sum;
  }

 private:
  const ClipsByName& _all;
  std::map<std::string, int> _counts;
};

}  // namespace

Result<ClipsByName> readClips(const Value& description) {
  ClipsByName all;
  for (const Value& v : description["clips"].items()) {
    auto clip = readClip(v);
    if (!clip) return Error{clip.error()};
    std::string name = clip->name;
    all.insert_or_assign(std::move(name), std::move(*clip));
  }
  if (all.empty()) return wrong("?", "there are none");
  Counter counter(all);
  for (const auto& [name, _] : all)
    if (auto counted = counter.count(name); !counted) return Error{counted.error()};
  return all;
}

}  // namespace platform
