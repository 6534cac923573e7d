#include "view/game/manager/EncouragingMessage.h"

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/SoundsManager.h"
#include "core/utils/DisplayUtil.h"
#include "platform/Machine.h"
#include "platform/display/Image.h"
#include "platform/time/Sequence.h"

using namespace platform;

namespace game {

void EncouragingMessage::made() {
  Container::made();
  touchable = false;
  std::shared_ptr<Node> picture;
  if (_text.empty()) {
    picture = make<Image>(Context::assetsManager().getTexture(_name));
  } else {
    auto text = core::DisplayUtil::createTextFieldFromStyle(
        core::LayoutManager::askStyle("GameScreen.txtAnnouncement"));
    text->text(_text);
    text->y = 110;  // below the praise, which may come in the same moment
    picture = text;
  }
  add(picture);
  picture->pivotX = picture->width() / 2, picture->pivotY = picture->height() / 2;
  alpha = 0;
  scaleX = scaleY = 0.05;

  SequenceOptions options{.frames = true, .done = {*this, [this] { dispose(); }}};
  auto popUp = std::make_shared<Sequence>(machine().tweens, *this, options);
  popUp->then(*this, 11, {{&alpha, 1}, {&scaleX, 1.2}, {&scaleY, 1.2}});
  popUp->then(*this, 5, {{&scaleX, 1}, {&scaleY, 1}});
  popUp->then(*this, _text.empty() ? 20 : 50, {});
  popUp->then(*this, 5, {{&alpha, 0}, {&scaleX, 0.1}, {&scaleY, 0.1}});
  popUp->play();
  if (!_name.empty()) Context::soundsManager().playSound(_name);
}

}  // namespace game
