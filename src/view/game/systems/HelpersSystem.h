#pragma once

#include "events/HelperEvent.h"
#include "platform/animation/Armature.h"
#include "platform/display/WindowStage.h"
#include "view/game/manager/FullScreenClip.h"
#include "view/game/systems/BoardSystem.h"

namespace game {

// Carries out the boosters that are used in play, and shuffles a board without a move. Their animations may
// be missing: then what they do is done at once.
class HelpersSystem : public BoardSystem {
 public:
  inline static HelpersSystem* instance = nullptr;
  explicit HelpersSystem(Board& board) : BoardSystem(board) {}

  // True: no move is left, and a shuffle comes or is offered.
  bool checkReshuffle(bool considerAimGem = false);
  bool working() const { return _effect || _detonating || dragonFlying(); }  // the board isn't stable before

 protected:
  void made() override;
  void onDispose() override;

 private:
  bool dragonFlying() const { return _dragon && _dragon->parent(); }
  void onUseHelper(const HelperEvent& event);
  void onActivateHelper(const HelperEvent& event);
  void onKeyDown(const platform::KeyEvent& event);

  void smashGem(const GemPtr& gem);
  void useWand(const GemPtr& gem);
  void playEffect(std::string_view helper, const char* sound, double soundDelay, const GemPtr& gem,
                  platform::Call<> onComplete);
  void flyDragon(int row);
  void onDragonStep();
  void detonateAnimals();
  void explodeAnimals();
  void shuffle();
  void shuffleComplete();

  std::shared_ptr<platform::Armature> _effect;
  std::shared_ptr<FullScreenClip> _detonator;
  bool _detonating = false;  // until the pieces go off
  std::shared_ptr<platform::Node> _dragon;
  std::vector<GemPtr> _burnList;  // from the right
};

}  // namespace game
