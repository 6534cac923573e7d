#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "platform/animation/SkeletonData.h"
#include "platform/assets/Atlas.h"
#include "platform/display/Container.h"

namespace platform {

class Armature;

// An animated skeleton: pictures on bones. It moves by `advance`.
class Armature : public Owner, public Dispatcher {
 public:
  struct Played {
    std::string animation;
  };
  // A finite play has ended; not sent when it was stopped or replaced.
  static constexpr EventType<Played> COMPLETE{"complete"};

  static constexpr int asDataSays = -1;

  // Builds the armature inside a slot, or gives none.
  using MakeChild = std::function<std::shared_ptr<Armature>(const std::string& name)>;
  Armature(std::shared_ptr<const SkeletonData> skeleton, const SkeletonData::Armature& data,
           const Atlas* atlas, const MakeChild& makeChild);

  const std::string& name() const { return _data.name; }
  const std::shared_ptr<Container>& display() const { return _display; }

  // From its first frame, also when it plays already. `plays` 0 = endless; `fade`: seconds of blending from
  // what is shown.
  void play(std::string_view animation, int plays = asDataSays, double fade = asDataSays);
  void stop() { _playing = false; }
  void standAtStart(std::string_view animation);
  bool hasAnimation(std::string_view animation) const { return _data.animation(animation) != nullptr; }
  bool playing() const { return _playing; }
  double timeScale = 1;

  Armature* child(std::string_view slot) const;  // the one that lies in a slot
  void advance(double seconds);

 protected:
  void made() override;
  void endListeners() override { removeListeners(); }
  void endChildren() override;

 private:
  struct Pose {
    double x = 0, y = 0, rotation = 0, scaleX = 1, scaleY = 1;
  };
  struct Shown {
    std::vector<std::shared_ptr<Node>> displays;
    std::vector<std::shared_ptr<Armature>> children;  // beside them; null for pictures
  };
  void sample();
  void place();

  std::shared_ptr<const SkeletonData> _skeleton;  // keeps the data
  const SkeletonData::Armature& _data;
  std::shared_ptr<Container> _display;
  std::vector<Shown> _slots;
  std::vector<Pose> _pose, _from;  // of each bone, and where the blending began
  const SkeletonData::Animation* _animation = nullptr;
  bool _playing = false;
  int _plays = 0;
  double _time = 0, _fade = 0, _faded = 0;
};

}  // namespace platform
