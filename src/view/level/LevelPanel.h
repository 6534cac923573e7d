#pragma once

#include <string>

#include "core/ui/Button.h"
#include "core/ui/Panel.h"
#include "platform/display/Image.h"
#include "platform/display/Sliced.h"
#include "platform/display/TextField.h"
#include "view/parts/Parts.h"

namespace game {

class HighScores;

// What the panels before and after a level have in common: a wooden board with title, picture and stars,
// which fills the stage but for the friends' strip. Places come from the layout entry of its name.
class LevelPanel : public core::Panel {
 public:
  void onResize() override;

 protected:
  using Button = core::Button;
  explicit LevelPanel(std::string layout) : _layout(std::move(layout)) {}

  void addFrame(const std::string& title, const char* pictureName, Button::Call onClose);
  // Three in a row, or only the first ones.
  std::shared_ptr<platform::Container> addStars(const char* texture, int count = 3);
  std::shared_ptr<Button> addMainButton(const std::string& place, const char* label, Button::Call action);
  Parts parts() const { return Parts(*panelHolder, _layout); }
  virtual void addHighScores();  // the friends' strip
  void fitToStage();

  int levelNo = 0;
  std::shared_ptr<platform::Container> panelHolder;
  std::shared_ptr<platform::NineSlice> support;
  std::shared_ptr<platform::TextField> txtLevel;
  std::shared_ptr<platform::Image> picture;
  std::shared_ptr<platform::Container> stars;
  std::shared_ptr<Button> closeButton;

 private:
  std::string _layout;
  std::shared_ptr<HighScores> _highScores;
};

}  // namespace game
