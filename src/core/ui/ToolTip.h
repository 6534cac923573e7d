#pragma once

#include <optional>

#include "core/ui/LiveText.h"
#include "core/ui/TextStyle.h"
#include "platform/display/Container.h"
#include "platform/display/Sliced.h"

namespace core {

// A picture whose middle is stretched, as it is handed around.
struct Scale9Texture {
  platform::Region region;
  platform::Rect grid;
  explicit operator bool() const { return bool(region); }
};

// How a tip looks and where it stands. What is left out takes the defaults of ToolTip.
struct ToolTipOptions {
  std::string align;  // where it lies, seen from the pointer: across and down, joined by "-"
  std::optional<platform::Point> offset;  // how far from it; has no effect on what is centred
  int fixedWidth = 0;                     // 0: one line, as wide as the text
  std::optional<TextStyle> textStyle;
  int padding = 0;
  Scale9Texture scale9Texture;
  bool followMouse = true;  // has no effect: every tip follows the pointer
  platform::Container* parent = nullptr;
  double delay = -1;  // seconds
};

// A small box with a text, as large as the text needs. Without a picture for the box it stays empty.
class ToolTip : public platform::Container {
 public:
  static constexpr double TOOLTIP_FADE_TIME = 0.2, TOOLTIP_DELAY = 0.7;  // seconds
  inline static const platform::Ease TOOLTIP_FADE_EASING = platform::ease::linear;
  inline static Scale9Texture DEFAULT_SCALE9_TEXTURE;
  static constexpr int DEFAULT_PADDING = 10;
  inline static const std::string DEFAULT_ALIGN = "alignRight-alignBottom";
  inline static platform::Container* DEFAULT_PARENT = nullptr;  // without one no tip is shown
  static constexpr platform::Point DEFAULT_OFFSET{10, 10};
  inline static TextStyle DEFAULT_STYLE{platform::Value::map({{"size", 14}})};

  explicit ToolTip(LiveText text = {}, ToolTipOptions options = {})
      : _text(std::move(text)), _options(std::move(options)) {}

  void setParameters(LiveText text, ToolTipOptions options);
  void update();  // makes a live text anew, as each showing does

 protected:
  void made() override;

 private:
  LiveText _text;
  ToolTipOptions _options;
  std::shared_ptr<platform::NineSlice> _support;
  std::shared_ptr<platform::TextField> _txtTip;
};

}  // namespace core
