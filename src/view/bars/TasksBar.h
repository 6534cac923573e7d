#pragma once

#include <memory>
#include <vector>

#include "core/ui/Group.h"
#include "core/ui/ToolTip.h"
#include "events/ScoreEvent.h"
#include "platform/display/Image.h"

namespace game {

class TaskItemView;

// The level's goals. What is collected flies here, and counts when it lands.
class TasksBar : public platform::Container {
 public:
  // Pieces of one colour arrive one after the other: how much later the last one did, and its colour.
  inline static double flyingDelay = 0;
  inline static int prevTaskTarget = 0;

 protected:
  void made() override;

 private:
  void build();
  void addSeparators();
  void addItem(const std::string& texture, const std::string& tip);
  void onResize();
  void update();
  void onBoss() { update(); }
  void onBoardStable() { flyingDelay = 0; }

  void onTasks(const ScoreEvent& event);
  static std::shared_ptr<platform::Image> createTaskFlyingIcon(const TaskUpdate& update,
                                                               const TaskItemView& item);
  static double staggered(const TaskUpdate& update);
  void fly(platform::Image& picture, const TaskItemView& item, double wait, double time);
  void finalCount(const TaskUpdate& update);

  void showTip(const TaskItemView& item, const std::string& text);
  void hideTip();

  std::shared_ptr<core::Group> _tasksGroup;
  std::vector<std::shared_ptr<TaskItemView>> _items;  // in the order of the play model's goals
  std::shared_ptr<core::ToolTip> _toolTip;            // while a finger rests on a goal
};

}  // namespace game
