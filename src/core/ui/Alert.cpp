#include "core/ui/Alert.h"

#include "core/utils/DisplayUtil.h"

using namespace platform;

namespace core {

void Alert::createChildren() {
  if (!support && supportTexture) support = add(make<Image>(supportTexture));
  if (icon && !iconImage) {
    iconImage = add(make<Image>(icon));
    if (iconPosition)
      iconImage->x = iconPosition->x, iconImage->y = iconPosition->y;
    else
      AlignUtil::leftTop(supportRect(), *iconImage);
  }
  addText(txtTitle, title, titleStyle);
  addText(txtBody, message, messageStyle);
  if (closeButton) {
    AlignUtil::rightTop(supportRect(), *closeButton, closeButtonOffset);
    add(closeButton);
  }
  setButtons(buttons, buttonsGap, buttonsOffset, buttonsLayout, buttonsAlign);
  Panel::createChildren();
}

void Alert::addText(std::shared_ptr<TextField>& field, const std::string& text,
                    const std::optional<TextStyle>& style) {
  if (field || text.empty() || !style) return;
  field = add(DisplayUtil::createTextFieldFromStyle(*style));
  field->text(text);
}

void Alert::setButtons(const std::vector<std::shared_ptr<Button>>& buttons, double gap, Point offset,
                       Group::Layout layout, std::string_view align) {
  if (buttons.empty()) return;
  buttonsContainer = add(make<Group>(layout, gap, align));
  for (auto& button : buttons) buttonsContainer->add(button);
  alignButtons(offset);
}

void Alert::alignButtons(Point offset) {
  if (buttonsContainer) AlignUtil::centerBottom(supportRect(), *buttonsContainer, offset);
}

Rect Alert::contentRect() const {
  Hull hull;
  for (auto& child : children()) {
    if (child == support) continue;
    Rect r = child->boundsInParent();
    hull.add({r.x, r.y});
    hull.add({r.right(), r.bottom()});
  }
  return hull.rect();
}

}  // namespace core
