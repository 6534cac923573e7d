#pragma once

#include "core/ui/ToolTip.h"
#include "platform/display/Touch.h"

namespace core {

// Shows a tip beside the pointer while that hovers over a target.
class HoverTip : public platform::Owner {
 public:
  using Node = platform::Node;
  using Container = platform::Container;

  // The tip is placed in the units of `space`, whatever its parent.
  HoverTip(Node& target, std::shared_ptr<Node> tip, Container* space, const ToolTipOptions& options);

  const std::shared_ptr<Node>& tip() const { return _tip; }
  bool isOn(const Node& target) const { return _target.lock().get() == &target; }
  void release();  // lets the tip go, for another use
  void check();    // at every frame: the target may have moved away or be gone

 protected:
  void made() override;
  void onDispose() override;

 private:
  void onTouch(const platform::TouchEvent& event);
  void show();
  void hide();
  void place(platform::Point pointer);

  std::weak_ptr<Node> _target;
  std::shared_ptr<Node> _tip;
  std::weak_ptr<Container> _space, _parent;
  std::string _align;
  platform::Point _offset, _pointer;
  double _delay;
  bool _shown = false;
};

}  // namespace core
