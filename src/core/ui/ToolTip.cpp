#include "core/ui/ToolTip.h"

using namespace platform;

namespace core {

void ToolTip::made() {
  Container::made();
  touchable = false;
  on<&ToolTip::update>(ADDED_TO_STAGE, *this);
}

void ToolTip::setParameters(LiveText text, ToolTipOptions options) {
  _text = std::move(text);
  _options = std::move(options);
  if (stage()) update();
}

void ToolTip::update() {
  const Scale9Texture& texture = _options.scale9Texture ? _options.scale9Texture : DEFAULT_SCALE9_TEXTURE;
  std::string text = _text.now();
  if (!texture || text.empty()) return;
  if (!_support) {
    _support = add(make<NineSlice>(texture.region, texture.grid));
    _txtTip = add(make<TextField>(0, 0));
  }
  TextStyle::applyStyle(*_txtTip, _options.textStyle.value_or(DEFAULT_STYLE));
  _txtTip->fit(_options.fixedWidth ? TextField::Fit::down : TextField::Fit::both);
  if (_options.fixedWidth) _txtTip->width(_options.fixedWidth);
  _txtTip->text(std::move(text));

  double padding = _options.padding ? _options.padding : DEFAULT_PADDING;
  _txtTip->x = _txtTip->y = padding;
  _support->width(_txtTip->width() + 2 * padding);
  _support->height(_txtTip->height() + 2 * padding);
}

}  // namespace core
