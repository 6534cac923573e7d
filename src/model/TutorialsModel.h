#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "core/events/PanelEvent.h"
#include "events/GameEvent.h"
#include "events/HelperEvent.h"
#include "events/TutorialEvent.h"
#include "model/vos/TutorialVO.h"
#include "platform/base/Geometry.h"
#include "platform/display/Node.h"

namespace game {

// Lessons: when each one starts, what it changes in the game while it lasts
// (controller/TutorialsModelActions.cpp), and where its bubbles and its arrow stand
// (controller/TutorialsModelGeometry.cpp). Each comes once a run, one at a time.
class TutorialsModel : public platform::Owner {
 public:
  using Value = platform::Value;
  using Rect = platform::Rect;

  // On these levels lessons come only before the first star.
  inline static const std::vector<int> TUTORIAL_LEVELS_RESTRICTED = {13, 14, 16, 20, 24, 33, 44, 53};
  // On these levels the start panel forgets which boosters were chosen before. Lessons take some out.
  inline static std::vector<int> BOOSTER_TUTORIALS = {12, 14, 20, 27, 33, 38};
  static constexpr bool TUTORIALS_ENABLED = true, TUTORIALS_DEBUG = false;

  void loadTutorials(const Value& data);
  bool checkThatTutorialViewed(std::string_view trigger, const Value& triggerValue) const;
  // Whether this lesson, or any, is shown; and whether it lets the player touch this point of the stage.
  bool isTutorialDisplayed(std::string_view id = {}) const;
  bool isLocationPermitted(double x, double y) const;
  bool hasTaken(std::string_view helper) const { return _taken.contains(helper); }  // in this level
  static bool isBoosterTutorial(int levelNo);
  static bool teaches(int levelNo);                    // whether that level's lessons may still come
  static void tell(const char* trigger, int levelNo);  // what has happened in the level may start a lesson

  // Views and areas from which lessons count their places, by name. Views are forgotten when they are
  // disposed.
  void registerOrigin(const std::string& name, const platform::Node& view);
  void registerOrigin(const std::string& name, const Rect& area) { _origins[name] = area; }
  void unregisterOrigin(const std::string& name) { _origins.erase(name); }

  // These turn the places in the data into places on the stage: maps {type, x, y, width, height}.
  bool isThere(const TutorialVO& tutorial) const;     // what the lesson points at
  bool hasArrived(const TutorialVO& tutorial) const;  // bars may still slide in
  void placeBubbles(TutorialVO& tutorial) const;      // and where touches pass
  static Value processBubble(const Value& bubble);
  static Value transformBoardBubble(const Value& bubble);
  void offsetBubble(TutorialVO& tutorial) const;
  static Rect getBubblesBoundingBox(const Value& bubbles);
  static Value processArrow(const Value& arrow);
  void offsetArrow(TutorialVO& tutorial) const;
  static Value determineArrowByDirection(const Value& arrow, const Rect& bubblesBox);
  static Value processPanel(const Value& panel);

 private:
  using TutorialPtr = std::shared_ptr<TutorialVO>;
  using Origin = std::variant<Rect, std::weak_ptr<const platform::Owner>>;  // an area or a node

  void onTrigger(const TutorialEvent& event);
  void onStartGame();
  void onLogout();
  void onHelper(const HelperEvent& event);
  void onMove(const GameEvent& event);
  void showTutorial(const TutorialPtr& tutorial, bool playSound = true);
  void hideTutorial(const TutorialEvent& event);
  void end();
  void onPanelGone(const core::PanelEvent& event);
  void onResize();
  static void onTutorialStart(TutorialVO& tutorial);
  static void onTutorialEnd(const TutorialVO& tutorial);
  std::shared_ptr<const platform::Node> viewOf(const TutorialVO& tutorial) const;
  platform::Matrix originOf(const TutorialVO& tutorial) const;
  const platform::Node* nodeOf(const TutorialVO& tutorial, const Value& bubble) const;
  void pointAtNode(const TutorialVO& tutorial, Value& bubble) const;

  std::vector<TutorialPtr> _tutorials;
  TutorialPtr _currentTutorial;
  std::set<std::string, std::less<>> _taken;  // boosters, in this level
  std::shared_ptr<core::Panel> _tutorialPanel;
  std::map<std::string, Origin> _origins;
};

}  // namespace game
