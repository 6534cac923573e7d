#pragma once

#include <vector>

#include "platform/animation/Armature.h"
#include "platform/time/Tweens.h"

namespace game {

// Beavers between felled trees: they keep the way closed where the player hasn't come yet. They stand on the
// view's lower left corner.
class BeaversWorking : public platform::Container {
 public:
  void visible(bool value) override;
  using Container::visible;

 protected:
  void made() override;

 private:
  struct Figure {
    std::shared_ptr<platform::Armature> armature;
    const char *sudden, *usual;  // animations; null: none
    std::shared_ptr<platform::Tween> waiting;
  };
  void addFigure(const char* name, const char* sudden, const char* usual);
  void launch(Figure& figure);

  std::vector<std::shared_ptr<Figure>> _figures;
};

}  // namespace game
