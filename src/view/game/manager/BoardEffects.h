#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "events/BoardEvent.h"
#include "platform/display/Container.h"

namespace game {

// Draws what blasts, flights and hits look like, over the board. A few of its marks on pieces are rules:
// which ones charge an animal, and how long they take to go.
class BoardEffects : public platform::Owner {
 public:
  inline static BoardEffects* instance = nullptr;
  using Gems = std::vector<GemPtr>;
  explicit BoardEffects(platform::Container& container) : container(container) {}  // the game view

  // Rules.
  void allowPetalsForMatch(const Gems& gems, std::string_view matchType);
  void allowPetalsForSomeGems(Gems& gems);  // also shuffles the list
  void slowingAnnounceDestruction(const Gems& gems, double factor = 3);

  void encouragingMessageEffect2();  // the praise that the move has earned

  // Blasts.
  void stripedExplosionEffect(const Gem& gem, std::string_view direction, int color = 0);
  void strippedExplosion3Effect(const Gem& gem, std::string_view direction);
  void wrappedExplosionEffect(const Gem& gem, bool combo);
  void yellowExplosionEffect(const Gem& gem, const Gems& targets);
  void yellowExplosionEffectCross(const Gem& gem, const Gems& targets);
  void colorExplosionEffect(const Gem& source, const Gems& targets, std::string_view style = {});
  void blowGreen5x5Effect(const Gem& gem);
  void blowBGEffect(Gem& gem);  // the piece counts as one of colour 4 from now on
  void blowRGEffect(Gem& gem);  // of colour 1

  // Flights and hits.
  void hitBossAnimatedEffect(const BossHit& hit);
  void hitColorBasketAnimatedEffect(const BasketHit& hit);
  std::shared_ptr<platform::Node> createStripeGhost2(std::string_view type, int color);
  // Flies along a row from the right, calls at each step, then says that it was used. Null while its
  // animation isn't there.
  std::shared_ptr<platform::Node> flyDragonEffect(int row, platform::Call<> onStep);
  struct Blown {
    platform::Point at;  // on the stage
    int color = 0;
  };
  void flyMovesBombParticles(const std::vector<Blown>& bombs);  // and takes a move for each

 protected:
  void made() override;
  void onDispose() override;

  platform::Container& container;
};

}  // namespace game
