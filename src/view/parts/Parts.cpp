#include "view/parts/Parts.h"

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/PopUpManager.h"
#include "core/utils/DisplayUtil.h"
#include "model/UserModel.h"

using namespace platform;
using core::LayoutManager;

namespace game {
namespace {

Region texture(std::string_view name) { return Context::assetsManager().getTexture(name); }

}  // namespace

template <class T>
std::shared_ptr<T> Parts::put(std::shared_ptr<T> part, const std::string& place) const {
  part->name = place;
  _view.add(part);
  LayoutManager::apply(*part, _layout + "." + place);
  return part;
}

std::shared_ptr<Image> Parts::picture(const std::string& place, std::string_view name) const {
  return put(make<Image>(texture(name)), place);
}

void Parts::photo(const std::shared_ptr<Image>& picture, const std::string& path) {
  double width = picture->width(), height = picture->height();
  auto onCome = [picture = picture.get(), width, height] { picture->width(width), picture->height(height); };
  Context::assetsManager().loadPhoto(path, picture, {*picture, onCome});
}

std::shared_ptr<NineSlice> Parts::frame(const std::string& place, std::string_view name) const {
  auto grid = LayoutManager::askRectangle(_layout + "." + place + ".grid");
  return put(make<NineSlice>(texture(name), grid.value_or(Rect())), place);
}

std::shared_ptr<TextField> Parts::headline(const Node& frame, const std::string& text) const {
  auto ribbon = _view.add(make<ThreeSlice>(texture("panels/ribbon"), 100, 220));
  auto by = LayoutManager::askRectangle("PanelRibbon").value_or(Rect());
  ribbon->name = "ribbon";
  ribbon->touchable = false;
  ribbon->width(frame.width() + by.width);
  ribbon->x = frame.x + by.x, ribbon->y = frame.y + by.y;
  core::TextStyle style = LayoutManager::askStyle("PanelRibbon.txtTitle");
  style.width = int(ribbon->width()) - 2 * style.x;
  auto field = _view.add(core::DisplayUtil::createTextFieldFromStyle(style));
  field->name = "txtTitle";
  field->x += ribbon->x, field->y += ribbon->y;
  field->text(text);
  return field;
}

std::shared_ptr<TextField> Parts::text(const std::string& place, const std::string& text) const {
  auto field = core::DisplayUtil::createTextFieldFromStyle(LayoutManager::askStyle(_layout + "." + place));
  field->name = place;
  field->text(text);
  return _view.add(field);
}

std::shared_ptr<core::Button> Parts::button(const std::string& place, std::string_view name,
                                            core::Button::Call action, std::string_view label) const {
  std::string text = label.empty() ? "" : Context::langManager().getLang(label);
  core::TextStyle style =
      label.empty() ? core::TextStyle() : LayoutManager::askStyle(_layout + "." + place + ".label");
  return put(core::Button::createButton(texture(name), std::move(action), text, style), place);
}

std::shared_ptr<core::Button> Parts::toggle(const std::string& place, std::string_view off,
                                            std::string_view on, core::Button::Call action,
                                            const std::string& label) const {
  core::TextStyle style =
      label.empty() ? core::TextStyle() : LayoutManager::askStyle(_layout + "." + place + ".label");
  return put(core::Button::createToggleButton(texture(off), texture(on), std::move(action), label, style),
             place);
}

void Parts::label(core::Button& button, const std::string& text) const {
  button.labelStyle(core::Button::UP_STATE, LayoutManager::askStyle(_layout + "." + button.name + ".label"));
  button.label(text);
}

std::shared_ptr<core::Group> Parts::group(const std::string& place, core::Group::Layout layout) const {
  const Value measures = LayoutManager::ask(_layout + "." + place);
  double gap = measures["gap"].number(0);
  auto group = put(make<core::Group>(layout, gap), place);
  group->horizontalGap(measures["horizontalGap"].number(gap));
  group->verticalGap(measures["verticalGap"].number(gap));
  group->requestedColumns(measures["requestedColumns"].whole(group->requestedColumns()));
  group->scaleX = measures["scaleX"].number(1);  // `put` scales only what has a size
  group->scaleY = measures["scaleY"].number(1);
  return group;
}

std::shared_ptr<core::Button> Parts::paidButton(const std::string& place, core::Button::Call action,
                                                std::string_view label, int cost) const {
  auto made = button(place, "panels/playOnButton", std::move(action), label);
  bool isCash = UserModel::LOCKS_CURRENCY == UserModel::CASH_CURRENCY;
  for (std::shared_ptr<Node> part :
       {std::shared_ptr<Node>(text("txtCost", std::to_string(cost))),
        std::shared_ptr<Node>(picture("costSymbol", isCash ? "bars/cash" : "bars/coin"))}) {
    part->x -= made->x, part->y -= made->y;
    made->container().add(part);
  }
  return made;
}

std::shared_ptr<ScrollArea> Parts::list(const std::string& place) const {
  Rect box = LayoutManager::askRectangle(_layout + "." + place).value_or(Rect());
  bool isMobile = Context::isMobile();
  auto area =
      make<ScrollArea>(box.width, box.height, isMobile ? ScrollArea::Bar::floating : ScrollArea::Bar::fixed);
  auto bar = [](double alpha) {
    auto part = make<ThreeSlice>(texture("panels/listTrack"), 10, 229, ThreeSlice::Direction::upright);
    part->alpha = alpha;
    return part;
  };
  area->bar(bar(0.4), bar(1));
  area->name = place;
  area->x = box.x, area->y = box.y;
  return _view.add(area);
}

void Parts::tip(Node& part, std::string_view key, const core::ToolTipOptions& options) {
  auto text = [key = std::string(key)] { return Context::langManager().getLang(key); };
  if (!Context::isMobile()) Context::popUpManager().assignToolTip({part, text}, part, options);
}

}  // namespace game
