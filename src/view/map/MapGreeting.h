#pragma once

namespace game {

// The panel that meets the player when the map opens: at most one.
class MapGreeting {
 public:
  // Each tells whether a panel has opened.
  bool openUpdate();  // a new version, or a message of the server's
  bool open();        // all others

  void onLeave() { _welcomed = _askedForLives = true; }  // they belong to the first visit

 private:
  bool _updateTold = false, _welcomed = false, _invited = false, _askedForLives = false;
};

}  // namespace game
