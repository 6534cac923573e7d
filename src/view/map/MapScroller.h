#pragma once

#include "core/ui/Button.h"
#include "core/ui/TouchSheet.h"
#include "platform/display/Sliced.h"

namespace game {

class Map3;

// A scroll bar for the world map. Pulled past an end, it goes on to the next zone.
class MapScroller : public platform::Container {
 public:
  MapScroller(core::TouchSheet& sheet, Map3& map) : _sheet(sheet), _map(map) {}

  void show();
  void hide();  // half of the bar, until its button is pressed again
  void updateThumb();
  bool enabled() const { return _enabled; }
  void enabled(bool value) { _enabled = value; }

 protected:
  void made() override;

 private:
  void onTouch(const platform::TouchEvent& event);
  void scrollTo(int at);
  void slide(double x);
  int high() const;  // the ends of the shown zone, from the track's top
  int low() const;

  core::TouchSheet& _sheet;
  Map3& _map;
  std::shared_ptr<core::Button> _toggle;
  std::shared_ptr<platform::Image> _lowLine, _highLine, _thumb;
  std::shared_ptr<platform::ThreeSlice> _track;
  bool _enabled = false;
};

}  // namespace game
