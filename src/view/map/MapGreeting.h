#pragma once

namespace game {

// The panel that meets the player when the map opens: at most one.
class MapGreeting {
 public:
  bool open();                                           // whether there was one
  void onLeave() { _welcomed = _askedForLives = true; }  // these belong to the first time on the map

 private:
  bool openUpdate();  // a new version, or a message of the server's

  bool _updateTold = false, _welcomed = false, _invited = false, _askedForLives = false;
};

}  // namespace game
