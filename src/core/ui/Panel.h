#pragma once

#include <optional>
#include <string>

#include "core/events/PanelEvent.h"
#include "core/ui/ClassOf.h"
#include "core/ui/Transition.h"
#include "platform/display/Container.h"

namespace core {

// How a panel is opened.
struct PanelOptions {
  struct Sounds {
    std::string open, close;  // ids; empty = silent
  };

  Transition transition;
  platform::Value initObj;                 // whatever the panel needs to know
  std::optional<platform::Point> offsets;  // from the centre; a panel that isn't centred stands there
  bool centerOnScreen = true;
  bool lockBackground = true;                 // dims what lies below and keeps touches off it
  std::optional<Sounds> sounds;               // else the manager's
  double transitionDuration = 0;              // seconds; 0 = the manager's
  bool fitToScreen = false;                   // a centred panel grows, too, to fill the stage
  std::optional<platform::Point> fitMargins;  // to each side; else 10
};

// The base of every pop-up. PopUpManager makes it, gives it its options, opens, closes and disposes it. A
// panel builds itself in `createChildren` and calls the base last: that opens it. While a panel moves in or
// out it hears no touch, since that was meant for what lay there before.
class Panel : public platform::Container, public PanelOptions {
 public:
  virtual void init();        // a panel with a transition of its own sets that here, before it calls the base
  virtual void onResize() {}  // it has been placed anew on a stage of another size
  // The callback runs when the panel has left and is disposed; it may belong to the panel itself.
  virtual void close(platform::Call<> onClose = {});
  bool ready() const { return _ready; }

 protected:
  virtual void createChildren();
  void shiftAllChildren(int dx, int dy);
  platform::Node* hitTest(platform::Point local) override;
  void onDispose() override;
  void afterDispose() override;

 private:
  friend class PopUpManager;
  enum class Leaving { no, toHide, forGood };

  bool _ready = false;
  platform::Call<> _onClose;
  Leaving _leaving = Leaving::no;
  bool _locking = false;                    // holds a lock on the background
  std::shared_ptr<platform::Tween> _tween;  // that opens or closes it
};

using PanelClass = ClassOf<Panel>;

}  // namespace core
