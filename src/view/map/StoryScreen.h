#pragma once

#include "core/ui/Button.h"
#include "core/ui/Screen.h"
#include "util/ScreenAssets.h"

namespace game {

// The game's story: pages with a picture and a text. On phones they slide, and can be turned by swiping.
class StoryScreen : public core::Screen {
 public:
  void show(const platform::Value& initObj = {}) override;
  void hide() override;

  int currentPage() const { return _currentPage; }  // from 1
  void currentPage(int page);

 private:
  void createChildren();
  void removeChildren();
  void onResize();
  void onLocaleChange() { currentPage(_currentPage); }
  void turn(int by);
  void slide(int by);
  void slideBack();
  void onTouch(const platform::TouchEvent& event);
  static void onClose();

  ScreenAssets _assets;
  std::shared_ptr<platform::Container> _storyContainer;  // the picture, which slides
  std::shared_ptr<platform::Image> _storyImage;
  std::shared_ptr<platform::TextField> _txtStory;
  std::shared_ptr<core::Button> _nextButton, _previousButton, _closeButton;
  int _currentPage = 1, _totalPages = 0;
  double _containerPos = 0;  // where it rests
  bool _swiping = false, _moving = false;
};

}  // namespace game
