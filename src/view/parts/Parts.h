#pragma once

#include <string>
#include <string_view>

#include "core/ui/Button.h"
#include "core/ui/Group.h"
#include "core/ui/ToolTip.h"
#include "platform/display/Image.h"
#include "platform/display/ScrollArea.h"
#include "platform/display/Sliced.h"
#include "platform/display/TextField.h"

namespace game {

// Puts pictures, texts and buttons into a view. `place` is a part's name, and that of its entry in the
// layout, which tells where it stands and how it looks: "PurchasePanel.buyButton".
//   Parts parts(*this, "PurchasePanel");
//   parts.headline(*parts.frame("support", "panels/panelBack2"), lang.getLang("panel_purchase_title"));
class Parts {
 public:
  Parts(platform::Container& view, std::string layout) : _view(view), _layout(std::move(layout)) {}

  std::shared_ptr<platform::Image> picture(const std::string& place, std::string_view texture) const;
  std::shared_ptr<platform::NineSlice> frame(const std::string& place, std::string_view texture) const;
  // Loads a photo into a picture, which keeps its size.
  static void photo(const std::shared_ptr<platform::Image>& picture, const std::string& path);
  // A ribbon over the frame's upper edge. Gives the text field on it.
  std::shared_ptr<platform::TextField> headline(const platform::Node& frame, const std::string& text) const;
  std::shared_ptr<platform::TextField> text(const std::string& place, const std::string& text) const;
  // `label`: a key of the texts; empty for none.
  std::shared_ptr<core::Button> button(const std::string& place, std::string_view texture,
                                       core::Button::Call action, std::string_view label = {}) const;
  std::shared_ptr<core::Button> toggle(const std::string& place, std::string_view off, std::string_view on,
                                       core::Button::Call action, const std::string& label = {}) const;
  void label(core::Button& button, const std::string& text) const;  // in the style of its place
  // A green button with a price on it. The places "txtCost" and "costSymbol" count from the view's corner,
  // too.
  std::shared_ptr<core::Button> paidButton(const std::string& place, core::Button::Call action,
                                           std::string_view label, int cost) const;
  // A list that scrolls what is added to its `content`, with a bar along its right edge.
  std::shared_ptr<platform::ScrollArea> list(const std::string& place) const;
  // Shows the text of that key while the mouse rests on the part; only in the page.
  static void tip(platform::Node& part, std::string_view key, const core::ToolTipOptions& options = {});
  // A group that places its children in a row, a column or a grid, with the layout's gaps and columns.
  std::shared_ptr<core::Group> group(const std::string& place, core::Group::Layout layout) const;

 private:
  template <class T>
  std::shared_ptr<T> put(std::shared_ptr<T> part, const std::string& place) const;

  platform::Container& _view;
  std::string _layout;
};

}  // namespace game
