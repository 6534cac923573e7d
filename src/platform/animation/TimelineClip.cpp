#include "platform/animation/TimelineClip.h"

#include <cmath>

#include "platform/animation/ClipLibrary.h"
#include "platform/display/Image.h"
#include "platform/display/TextField.h"

namespace platform {
namespace {

constexpr double rounding = 1e-6;  // many small steps don't add up exactly

void pose(Node& node, const ClipData::Key& a, const ClipData::Key& b, double at) {
  double share = &a == &b ? 0 : a.ease((at - a.frame) / (b.frame - a.frame));
  auto between = [&](auto number) { return a.*number + (b.*number - a.*number) * share; };
  node.x = between(&ClipData::Key::x), node.y = between(&ClipData::Key::y);
  node.rotation = between(&ClipData::Key::rotation);
  node.scaleX = between(&ClipData::Key::scaleX), node.scaleY = between(&ClipData::Key::scaleY);
  node.alpha = between(&ClipData::Key::alpha);
}

}  // namespace

std::shared_ptr<Node> TimelineClip::nodeOf(const ClipData::Layer& layer) const {
  if (!layer.clip.empty()) return make<TimelineClip>(_library, _library->data(layer.clip));
  if (!layer.words) return make<Image>(_library->picture(layer.image));
  const ClipData::Words& words = *layer.words;
  TextFormat format{.size = words.size, .colour = words.colour};
  return make<TextField>(words.width, words.height, words.text, format);
}

void TimelineClip::made() {
  Container::made();
  name = _data.name;
  for (const ClipData::Layer& data : _data.layers) {
    auto node = nodeOf(data);
    node->name = data.name;
    node->pivotX = data.pivotX, node->pivotY = data.pivotY;
    _layers.push_back({data, node, std::dynamic_pointer_cast<TimelineClip>(node)});
  }
  play(whole(), true, true);
}

void TimelineClip::endChildren() {
  for (Layer& layer : _layers) layer.node->dispose();
  Container::endChildren();
}

void TimelineClip::stop(int frame) {
  _playing = false;
  _at = std::clamp(frame, 1, frames());
  show();
}

void TimelineClip::stop(std::string_view part) { stop(partOf(part).first); }

// An unknown part is the present frame alone, so that COMPLETE comes all the same.
ClipData::Part TimelineClip::partOf(std::string_view name) const {
  auto found = _data.parts.find(name);
  return found == _data.parts.end() ? ClipData::Part{frame(), frame()} : found->second;
}

void TimelineClip::stopAll() {
  _playing = false;
  for (Layer& layer : _layers)
    if (layer.clip) layer.clip->stopAll();
}

void TimelineClip::playOnce(std::string_view name, bool loopInside) {
  play(name.empty() ? whole() : partOf(name), false, loopInside);
}

void TimelineClip::play(ClipData::Part part, bool loop, bool loopInside) {
  _part = part;
  _loop = loop;
  _loopInside = loopInside;
  _playing = true;
  _played = 0;
  _at = part.first;
  for (Layer& layer : _layers)
    if (layer.clip && layer.clip->parent() == this)
      layer.clip->play(layer.clip->whole(), loopInside, loopInside);
  show();
}

void TimelineClip::advance(double seconds) {
  for (Layer& layer : _layers)
    if (layer.clip && layer.clip->parent() == this) layer.clip->advance(seconds);
  if (!_playing || disposed()) return;
  double length = _part.last - _part.first + 1;
  _played += seconds * _data.fps;
  bool over = _played >= length - rounding;
  if (over) _played = _loop ? std::fmod(_played, length) : length;
  _playing = _loop || !over;
  // A part stands on its last frame: the next one belongs to another part. The whole clip moves on to its
  // very end.
  double end = _part.last == frames() ? frames() + 1 - 2 * rounding : _part.last;
  _at = std::min(_part.first + _played + rounding, end);
  show();
  if (over && !_loop) send(COMPLETE);
}

void TimelineClip::show() {
  int place = 0;
  for (Layer& layer : _layers) {
    const auto& keys = layer.data.keys;
    auto next = std::ranges::upper_bound(keys, _at, {}, [](auto& key) { return double(key.frame); });
    const ClipData::Key* key = next == keys.begin() ? nullptr : &*(next - 1);
    if (!key || key->hidden) {
      remove(*layer.node);
      layer.rests = nullptr;
      continue;
    }
    if (layer.node->parent() != this) {
      add(layer.node, place);
      if (layer.clip) layer.clip->play(layer.clip->whole(), _loopInside, _loopInside);
    }
    ++place;
    if (layer.rests != key) pose(*layer.node, *key, next == keys.end() ? *key : *next, _at);
    layer.rests = next == keys.end() ? key : nullptr;
  }
}

}  // namespace platform
