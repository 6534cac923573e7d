#include "view/game/elements/Virus.h"

#include "controller/Context.h"
#include "model/GameModel.h"
#include "view/game/BoardConfig.h"

using namespace platform;

namespace game {

Virus::Virus(Board* container, int row, int column, Kind virusType, GemPtr oldGem)
    : Obstacle(0, container, row, column, virusType, virusType == VIRUS_TYPE ? 24 : 18),
      _oldGem(std::move(oldGem)) {
  bool web = virusType == VIRUS_TYPE;
  gemOffset = web ? Point{-1, phoneScale(-24, -23)} : Point{0, 1};
  idleDelay = web ? std::array{0.0, 0.0} : std::array{6.0, 10.0};
}

void Virus::made() {
  Obstacle::made();
  playSound("webCreated");
  if (auto* spun = dynamic_cast<MovieClip*>(gem.get()); spun && _oldGem)
    spun->on(MovieClip::COMPLETE, {*this, [this] { dropCovered(); }});
}

void Virus::dropCovered() {
  GemPtr covered = std::exchange(_oldGem, nullptr);
  if (!covered) return;
  covered->clearContainer();
  covered->dispose();
}

void Virus::remove() {
  if (!beginRemoval()) return;
  dropCovered();
  hidePicture();
  // While a goal collects them, the web itself flies there.
  if (!Context::gameModel().otherTaskStillActual(TaskVO::COLLECT_SPIDER_WEBS_TASK))
    burst("effects/virusBreak", 24, phoneScale(1.2, 1));
  disposeAfter(BoardConfig::VIRUS_DESTROY_DELAY);
}

void Virus::onDispose() {
  dropCovered();
  Obstacle::onDispose();
}

}  // namespace game
