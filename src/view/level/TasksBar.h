#pragma once

#include <memory>
#include <vector>

#include "core/ui/Group.h"
#include "core/ui/ToolTip.h"
#include "events/ScoreEvent.h"
#include "platform/display/Image.h"
#include "platform/display/Sliced.h"

namespace game {

class TaskItemView;

// The level's goals. What is collected flies here, and counts when it lands. In a duel they stand on their
// side's board, centred on this bar's origin.
class TasksBar : public platform::Container {
 protected:
  void made() override;
  virtual void listen();
  virtual int missing(size_t place) const;  // of the goal at this place

  // The picture of a collected item flies to its goal. Gives the seconds that this takes.
  struct Flight {
    double rise = 1.1;   // its scale when it sets out
    double aside = 100;  // how far from the goal it turns in
  };
  // Pieces of one colour arrive one after the other: how much later the last one did, and its colour.
  struct Last {
    double& delay;
    int& color;
  };
  double fly(const TaskUpdate& update, const TaskItemView& item, platform::Point from, const Flight& flight,
             Last last);

  std::vector<std::shared_ptr<TaskItemView>> _items;  // in the order of the play model's goals

 private:
  void build();
  std::shared_ptr<platform::NineSlice> addBand();
  void placeOnBand(platform::NineSlice& paper);
  void addSeparators();
  void addItem(const std::string& texture, const std::string& tip);
  void onResize();
  void update();

  void onTasks(const ScoreEvent& event);
  static std::shared_ptr<platform::Image> createTaskFlyingIcon(const TaskUpdate& update,
                                                               const TaskItemView& item);
  static double staggered(const TaskUpdate& update, Last last);
  void finalCount(const TaskUpdate& update);

  void showTip(const TaskItemView& item, const std::string& text);
  void hideTip();

  std::shared_ptr<core::Group> _tasksGroup;
  std::shared_ptr<core::ToolTip> _toolTip;  // while a finger rests on a goal
};

}  // namespace game
