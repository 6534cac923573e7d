#pragma once

#include "core/ui/Panel.h"
#include "model/vos/TutorialVO.h"
#include "platform/animation/Armature.h"
#include "platform/display/Touch.h"

namespace game {

class TutorialScreen;

// A lesson over the whole stage: all is dark but what it is about. Opened with a TutorialVO. TutorialsModel
// opens and closes it; the panel only asks to be closed.
class TutorialPanel : public core::Panel {
 public:
  static constexpr double DEFAULT_ANIMATIONS_FPS = 20, DEFAULT_CLOSE_ICON_FPS = 2;
  static constexpr double CHARACTER_ANIMATION_DELAY = 2;  // seconds from one move to the next
  static constexpr platform::Point DEFAULT_PANEL_OFFSETS{10, 10};

  void init() override;
  static void positionBubble(TutorialVO& tutorial, int x, int y);  // moves all bubbles there
  bool isInBubble(platform::Point stagePoint) const;
  void close(platform::Call<> onClose = {}) override;

 protected:
  void createChildren() override;
  // It takes touches while it fades in, too: a quick player closes it, and goes on playing.
  platform::Node* hitTest(platform::Point local) override { return Container::hitTest(local); }

 private:
  void build();
  void addScreen();
  void darken() const;
  void addText();
  void addCharacter(platform::Container& box) const;
  void animate(platform::Armature& character) const;
  void addCloseHint(const platform::Node& support, platform::Container& box);
  void placeText(platform::Container& box, const platform::Value& place) const;
  static platform::Rect boardBox();
  static platform::Rect roomBesideBoard();
  bool placeByBoard(platform::Container& box, const platform::Rect& pieces) const;
  void addAnimation();
  void processArrow();
  void addArrow();
  void addSwipe(platform::Point from, platform::Point to);
  void addSkipButton();
  void onTouch(const platform::TouchEvent& event);
  void askToClose() const;

  TutorialVO _tutorial;
  int _waits = 0;
  bool _closesByTouch = false;
  std::shared_ptr<TutorialScreen> _screen;
};

}  // namespace game
