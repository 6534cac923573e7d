#pragma once

#include "core/ui/Button.h"
#include "core/ui/Group.h"
#include "core/ui/Panel.h"

namespace core {

// The base of the message pop-ups. A subclass fills in what it wants to show and then calls the base's
// `createChildren`, which lays it out.
class Alert : public Panel {
 public:
  using Point = platform::Point;

  // A row of buttons along the support's lower edge.
  void setButtons(const std::vector<std::shared_ptr<Button>>& buttons, double gap = 0, Point offset = {},
                  Group::Layout layout = Group::HORIZONTAL_LAYOUT,
                  std::string_view align = AlignUtil::ALIGN_NONE);

 protected:
  void createChildren() override;
  virtual void alignButtons(Point offset = {});
  platform::Rect contentRect() const;  // around all but the support

  std::shared_ptr<Node> support;  // what all stands on; made from the picture when there is none
  platform::Region supportTexture;
  std::string title, message;  // each needs its style to be seen
  std::optional<TextStyle> titleStyle, messageStyle;
  platform::Region icon;
  std::optional<Point> iconPosition;    // else the support's upper left corner
  std::shared_ptr<Button> closeButton;  // in the upper right corner
  Point closeButtonOffset;
  std::vector<std::shared_ptr<Button>> buttons;
  double buttonsGap = 0;
  Point buttonsOffset;
  Group::Layout buttonsLayout = Group::HORIZONTAL_LAYOUT;
  std::string buttonsAlign{AlignUtil::ALIGN_NONE};

  std::shared_ptr<platform::TextField> txtTitle, txtBody;
  std::shared_ptr<platform::Image> iconImage;
  std::shared_ptr<Group> buttonsContainer;

 private:
  platform::Rect supportRect() const { return support ? support->boundsInParent() : platform::Rect(); }
  void addText(std::shared_ptr<platform::TextField>& field, const std::string& text,
               const std::optional<TextStyle>& style);
};

}  // namespace core
