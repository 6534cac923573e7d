// What lies under and over a piece: locks, ice, sacks, nets, cocoons.
#include "controller/Context.h"
#include "core/managers/SoundsManager.h"
#include "core/utils/DisplayUtil.h"
#include "platform/Machine.h"
#include "view/game/Board.h"
#include "view/game/elements/Gem.h"

using namespace platform;

namespace game {
namespace {

void play(const char* sound) { Context::soundsManager().playSound(sound); }

}  // namespace

// The ladybug goes one place above the picture, so the picture must exist by now. Its clip isn't
// started here: the due time is set to now, and `wake` plays it and then waits 10 to 50 seconds
// before each repeat.
void Gem::downstate(Kind value) {
  if (value == _downstate) return;
  _downstate = value;
  _downstateAt = NEVER;
  if (_downstateImage) std::exchange(_downstateImage, nullptr)->dispose();
  if (_downstate != LADYBUG_OVER) return;
  _downstateImage = clip("effects/ladybugEffect", 18, Context::isMobile() ? 1 : 0.75);
  add(_downstateImage, indexOf(*gem) + 1);
  _downstateAt = machine().tweens.now();
  if (_container) _container->wakeAt(_downstateAt);
}

// The order matters: `lives(0)` cracks the cocoon only while the state is still snow, and
// `takeOffCover` picks pieces and sounds by the old state, so both run before the new one is
// written. `idle` and `putOnCover` read the new one.
void Gem::state(Kind value) {
  if (value == _state) return;
  bool melts = _state == SNOW_STATE && value.empty() && _lives > 0;
  if (melts) lives(0);
  takeOffCover(value);
  _state = value;
  if (_state.empty()) {
    destroyedByBooster = false;
    idle();
  } else {
    putOnCover();
  }
  gem->visible(_state != SACK_STATE && _state != SACK_STATE2);
  addMovesCounter();
}

void Gem::putOnCover() {
  bool sack = _state == SACK_STATE || _state == SACK_STATE2, snow = _state == SNOW_STATE;
  std::string_view frames = _state == LOCKED_STATE          ? "gems/locked_"
                            : _state == DOUBLE_LOCKED_STATE ? "gems/doubleLocked_"
                            : _state == ICED_STATE          ? "gems/icedidle_"
                            : _state == DIRTY_STATE         ? "gems/dirty"
                            : snow                          ? "gems/caterpillar_"
                            : sack                          ? "gems/sack_"
                                                            : "effects/projectileland";
  overlay = add(clip(frames, 18, snow ? 1.2 : 1, overlayOffset));
  // A closed sack shows its last frame at once; "sack2" plays the closing up to it.
  if (_state == SACK_STATE) overlay->frame(overlay->frames() - 1);
  if (_state == SACK_STATE2) overlay->play();
  if (_state == ICED_STATE) {
    _overlayAt = machine().tweens.now();
    if (_container) _container->wakeAt(_overlayAt);
  }
  if (snow) {
    core::DisplayUtil::playAndDispose(*overlay, {*this, [this] { overlay = nullptr; }});
    // Does nothing if the snow is gone by then, as `showCocoon` checks the state.
    machine().tweens.after(0.5, {*this, [this] { showCocoon(); }});
  }
}

// Plays the old cover, or what it breaks into, to its end.
void Gem::takeOffCover(Kind next) {
  auto cover = std::exchange(overlay, nullptr);
  _overlayAt = NEVER;
  if (!cover) return;
  std::shared_ptr<MovieClip> pieces;
  // Only a piece that becomes free breaks its cover with a sound; if another cover follows, the
  // old clip just runs out. Locks have no separate pieces: their own clip, which stood still so
  // far, is played.
  if (next.empty()) {
    if (_state == ICED_STATE) pieces = clip("gems/iced_", 18, Context::isMobile() ? 1.2 : 1, overlayOffset);
    if (_state == SPIT_STATE) pieces = clip("effects/netbreakiing", 18, 1, overlayOffset);
    if (_state == SACK_STATE) pieces = clip("gems/sackdestroy", 18, 1, overlayOffset);
    if (_state == SPIT_STATE || _state == SACK_STATE) play("net_break");
    if (_state == LOCKED_STATE) play("lock");
    if (_state == DOUBLE_LOCKED_STATE) play("doubleLock");
    if (_state == ICED_STATE) play("ice");
    if (_state == SACK_STATE) play("sack");
  }
  if (pieces) {
    // Must come before the old cover is disposed, as the pieces take its depth. After the exchange
    // `cover` is whichever clip has to be played out.
    add(pieces, indexOf(*cover));
    std::exchange(cover, pieces)->dispose();
  }
  core::DisplayUtil::playAndDispose(*cover);
}

void Gem::setAnimatableState(Kind state, double delay) {
  if (state == _state) return;
  takeOffCover(state);
  // The state counts from now on, though the net is only seen after the delay.
  _state = state;
  if (_state != SPIT_STATE) return;
  overlay = clip("effects/projectileland", 18, 1, overlayOffset);
  auto lands = [this, net = overlay.get()] {
    if (overlay.get() != net) return;  // torn before it was seen
    play("cannon_set");
    add(overlay);
    overlay->play();
    addMovesCounter();
  };
  machine().tweens.after(delay, {*this, lands});
}

void Gem::coverWithSnow(int lives) {
  // Both counts are set before the state, because the cocoon is chosen by their difference.
  _maxlives = _lives = lives;
  state(SNOW_STATE);
}

void Gem::lives(int value) {
  _lives = value;
  showCocoon();
}

void Gem::showCocoon() {
  if (_state != SNOW_STATE) return;
  if (_cocoon) std::exchange(_cocoon, nullptr)->dispose();
  // With 3 lives at first and 2 left there is 1 hit, which gives the frames "cocoon32"; 2 hits
  // give "cocoon21", 3 or more "cocoon10". No hit yet means that the cocoon is still to be built.
  int hits = std::min(_maxlives - _lives, 3);
  if (hits <= 0) {
    play("canter_make");
    _cocoon = clip("gems/cocoonbuilt", 14, 1.2);
    add(_cocoon, overlay ? indexOf(*overlay) : -1);
    // The finished cocoon hides the piece, unless the snow has gone while it was being built.
    _cocoon->on(MovieClip::COMPLETE, {*this, [this] { gem->visible(_state != SNOW_STATE); }});
    return _cocoon->play();
  }
  play("canter_crack");
  gem->visible(true);
  std::string cracks = std::to_string(4 - hits) + std::to_string(3 - hits);
  _cocoon = add(clip("gems/cocoon" + cracks, 18, 1.2));
  if (_lives <= 0)
    core::DisplayUtil::playAndDispose(*std::exchange(_cocoon, nullptr));
  else
    _cocoon->play();
}

}  // namespace game
