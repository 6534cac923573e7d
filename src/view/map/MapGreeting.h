#pragma once

namespace game {

// The panel that meets the player when the map opens: at most one.
class MapGreeting {
 public:
  bool open();                                           // whether a panel has opened
  void onLeave() { _welcomed = _askedForLives = true; }  // they belong to the first visit

 private:
  bool openUpdate();  // a new version, or a message of the server's

  bool _updateTold = false, _welcomed = false, _invited = false, _askedForLives = false;
};

}  // namespace game
