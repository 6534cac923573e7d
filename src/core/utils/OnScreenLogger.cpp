#include "core/utils/OnScreenLogger.h"

#include "core/utils/ObjectUtil.h"
#include "platform/Machine.h"
#include "platform/display/Stage.h"

using namespace platform;

namespace core {
namespace {

constexpr size_t mostLines = 50;

}  // namespace

void OnScreenLogger::createDebugWindow(Stage& stage, double fontSize) {
  TextFormat format{.size = fontSize, .hAlign = Align::left, .vAlign = VAlign::bottom};
  format.effects = {{.colour = 0xffffff, .alpha = 1, .blur = 2, .strength = 10}};
  auto window = make<TextField>(stage.stageWidth - 20, stage.stageHeight * 2 / 3, "", format);
  window->shrink(false);
  window->touchable = false;
  window->x = 10;
  stage.add(window);
  _window = window;
  _lines.clear();
}

void OnScreenLogger::addLine(const std::vector<Value>& arguments) {
  auto window = _window.lock();
  if (!window) return;
  std::string line = std::to_string(machine().clock.milliseconds()) + ": ";
  for (const Value& argument : arguments) line += ObjectUtil::toString(argument) + " ";
  _lines.push_back(std::move(line));
  if (_lines.size() > mostLines) _lines.erase(_lines.begin());
  std::string all;
  for (const std::string& held : _lines) all += held + "\n";
  window->text(all);
}

}  // namespace core
