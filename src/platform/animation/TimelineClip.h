#pragma once

#include "platform/animation/ClipData.h"
#include "platform/display/Container.h"

namespace platform {

class ClipLibrary;

// A moving picture made of layers, which are its children while they are to be seen. It runs on the frame
// clock, on display or not, and goes round until it's told otherwise; so do the clips inside it. Frames count
// from 1.
class TimelineClip : public Container {
 public:
  static constexpr EventType<> COMPLETE{"complete"};  // what was played once is over

  TimelineClip(std::shared_ptr<const ClipLibrary> library, const ClipData& data)
      : _library(std::move(library)), _data(data) {}

  // Stands on a frame, held in range, or on a part's first one. The clips inside go on.
  void stop(int frame);
  void stop(std::string_view part);
  void stopAll();  // where it is, with the clips inside

  // A part, or all of it, from the first frame on; then it stands on the last. The clips inside begin anew.
  void playOnce(std::string_view part = {}, bool loopInside = true);

  int frame() const { return std::min(int(_at), frames()); }
  int frames() const { return _data.frames; }

  void advance(double seconds);  // by the clock, or by the clip that holds it

 protected:
  void made() override;
  void endChildren() override;

 private:
  struct Layer {
    const ClipData::Layer& data;
    std::shared_ptr<Node> node;
    std::shared_ptr<TimelineClip> clip;    // the node, when it is a clip
    const ClipData::Key* rests = nullptr;  // on this last key: nothing has to be set any more
  };
  std::shared_ptr<Node> nodeOf(const ClipData::Layer& layer) const;
  ClipData::Part whole() const { return {1, frames()}; }
  ClipData::Part partOf(std::string_view name) const;
  void play(ClipData::Part part, bool loop, bool loopInside);
  void show();

  std::shared_ptr<const ClipLibrary> _library;  // keeps the data
  const ClipData& _data;
  std::vector<Layer> _layers;
  ClipData::Part _part{1, 1};
  double _played = 0;  // frames since the part's first one
  double _at = 1;      // the frame, and how far towards the next one
  bool _playing = false, _loop = true, _loopInside = true;
};

}  // namespace platform
