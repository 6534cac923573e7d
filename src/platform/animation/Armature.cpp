#include "platform/animation/Armature.h"

#include <numbers>

#include "platform/display/Image.h"

namespace platform {
namespace {

// The two keys around a time, and how far between them; the ends hold.
template <class Key>
std::pair<const Key*, const Key*> around(const std::vector<Key>& keys, double time, double& share) {
  auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
  share = 0;
  if (next == keys.begin()) return {&keys.front(), &keys.front()};
  const Key& before = *(next - 1);
  if (next == keys.end()) return {&before, &before};
  share = before.ease((time - before.time) / (next->time - before.time));
  return {&before, &*next};
}

double mix(double a, double b, double share) { return a + (b - a) * share; }

}  // namespace

Armature::Armature(std::shared_ptr<const SkeletonData> skeleton, const SkeletonData::Armature& data,
                   const Atlas* atlas, const MakeChild& makeChild)
    : _skeleton(std::move(skeleton)), _data(data), _display(make<Container>()), _pose(data.bones.size()) {
  for (const SkeletonData::Slot& slot : _data.slots) {
    Shown& shown = _slots.emplace_back();
    for (const SkeletonData::Display& display : slot.displays) {
      std::shared_ptr<Armature> child = display.armature.empty() ? nullptr : makeChild(display.armature);
      std::shared_ptr<Node> node = child ? std::shared_ptr<Node>(child->display()) : nullptr;
      if (!node) {
        auto found = atlas ? atlas->find(display.image) : Atlas::const_iterator();
        node = make<Image>(atlas && found != atlas->end() ? found->second : Region());
      }
      node->pivotX = display.pivotX, node->pivotY = display.pivotY;
      node->name = slot.name;
      shown.displays.push_back(_display->add(node));
      shown.children.push_back(std::move(child));
    }
  }
}

void Armature::made() {
  Owner::made();
  _display->name = name();
  if (hasAnimation(_data.start))
    play(_data.start);
  else
    sample();
}

void Armature::endChildren() {
  for (Shown& shown : _slots)
    for (auto& child : shown.children)
      if (child) child->dispose();
  _display->dispose();
}

Armature* Armature::child(std::string_view slot) const {
  for (size_t i = 0; i < _slots.size(); ++i)
    if (_data.slots[i].name == slot || _data.bones[size_t(_data.slots[i].bone)].name == slot)
      for (auto& child : _slots[i].children)
        if (child) return child.get();
  return nullptr;
}

void Armature::play(std::string_view wanted, int plays, double fade) {
  const SkeletonData::Animation* animation = _data.animation(wanted);
  if (!animation) return;
  _fade = _animation ? (fade < 0 ? animation->fade : fade) : 0;  // nothing to blend from at first
  _from = _pose;
  _faded = _time = 0;
  _animation = animation;
  _plays = plays < 0 ? animation->plays : plays;
  _playing = true;
  sample();
}

void Armature::standAtStart(std::string_view animation) {
  play(animation, asDataSays, 0);
  _playing = false;
}

void Armature::advance(double seconds) {
  auto self = shared_from_this();
  for (Shown& shown : _slots)
    for (auto& child : shown.children)
      if (child) child->advance(seconds * timeScale);
  if (!_playing || disposed()) return;
  _time += seconds * timeScale;
  _faded += seconds * timeScale;
  bool over = _plays > 0 && _time >= _plays * _animation->duration - 1e-9;
  if (over) _playing = false;
  sample();
  if (over) send(COMPLETE, {_animation->name});
}

void Armature::sample() {
  double time = _time;
  if (_animation) {
    double whole = std::floor(time / _animation->duration);
    bool ended = _plays > 0 && whole >= _plays;
    time = ended ? _animation->duration : time - whole * _animation->duration;
  }
  double blend = _fade > 0 ? std::min(_faded / _fade, 1.0) : 1;
  for (size_t i = 0; i < _pose.size(); ++i) {
    const SkeletonData::Bone& bone = _data.bones[i];
    Pose pose{bone.x, bone.y, bone.rotation, bone.scaleX, bone.scaleY};
    if (_animation && !_animation->bones[i].empty()) {
      double share;
      auto [a, b] = around(_animation->bones[i], time, share);
      pose = {pose.x + mix(a->x, b->x, share), pose.y + mix(a->y, b->y, share),
              pose.rotation + mix(a->rotation, b->rotation, share),
              pose.scaleX * mix(a->scaleX, b->scaleX, share), pose.scaleY * mix(a->scaleY, b->scaleY, share)};
    }
    if (blend < 1) {
      const Pose& from = _from[i];
      double turn =
          std::remainder(pose.rotation - from.rotation, 2 * std::numbers::pi);  // the short way round
      pose = {mix(from.x, pose.x, blend), mix(from.y, pose.y, blend), from.rotation + turn * blend,
              mix(from.scaleX, pose.scaleX, blend), mix(from.scaleY, pose.scaleY, blend)};
    }
    _pose[i] = pose;
  }
  for (size_t i = 0; i < _slots.size(); ++i) {
    int display = _data.slots[i].display;
    double alpha = _data.slots[i].alpha;
    if (_animation && !_animation->slots[i].empty()) {
      double share;
      auto [a, b] = around(_animation->slots[i], time, share);
      display = a->display;
      alpha *= mix(a->alpha, b->alpha, share);
    }
    for (size_t k = 0; k < _slots[i].displays.size(); ++k) {
      Node& node = *_slots[i].displays[k];
      node.visible(int(k) == display);
      node.alpha = alpha;
    }
  }
  place();
}

void Armature::place() {
  std::vector<Matrix> bones(_pose.size());
  for (size_t i = 0; i < _pose.size(); ++i) {
    const Pose& p = _pose[i];
    double c = std::cos(p.rotation), s = std::sin(p.rotation);
    bones[i] = {c * p.scaleX, s * p.scaleX, -s * p.scaleY, c * p.scaleY, p.x, p.y};
    if (int parent = _data.bones[i].parent; parent >= 0) bones[i] = bones[size_t(parent)] * bones[i];
  }
  for (size_t i = 0; i < _slots.size(); ++i)
    for (auto& node : _slots[i].displays) {
      Matrix m = bones[size_t(_data.slots[i].bone)];
      m.tx -= m.a * node->pivotX + m.c * node->pivotY;
      m.ty -= m.b * node->pivotX + m.d * node->pivotY;
      node->matrix(m);
    }
}

}  // namespace platform
