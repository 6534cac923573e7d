#pragma once

#include "core/utils/MathUtil.h"
#include "model/vos/MapAnimationVO2.h"
#include "model/vos/QuestVO.h"
#include "platform/animation/Armature.h"
#include "platform/time/Clock.h"

namespace game {

// A little animal of the world map. It stays in one place, turns up in several, or walks about; its record
// says which.
class MapAnimation2 : public platform::Container {
 public:
  using Point = platform::Point;

  // `corner`: the upper left one of the animal's row. A quest's animal comes when the quest is completed.
  MapAnimation2(std::shared_ptr<MapAnimationVO2> record, Point corner,
                std::shared_ptr<QuestVO> quest = nullptr)
      : vo(std::move(record)), quest(std::move(quest)), _corner(corner) {}
  const std::shared_ptr<MapAnimationVO2> vo;
  const std::shared_ptr<QuestVO> quest;

  void enabled();   // goes on from where it stands
  void disabled();  // costs nothing any more
  Point place() const { return _anim ? Point{_anim->x, _anim->y} : Point(); }

 protected:
  void made() override;
  void onDispose() override;

 private:
  void start(bool moves);
  void idle(int plays);
  void onIdleEnd();
  void walk();
  void arrive();

  Point _corner;
  std::shared_ptr<platform::Armature> _armature;
  std::shared_ptr<platform::Container> _anim;
  std::shared_ptr<platform::Tween> _way, _fade;
  platform::Clock::Id _pause = 0;
  bool _stopped = false;
};

}  // namespace game
