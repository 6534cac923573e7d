#include "main/Widgets.h"

#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/SetupMap.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/PopUpManager.h"
#include "core/ui/Alert.h"
#include "core/ui/CircularProgress.h"
#include "core/ui/Group.h"
#include "core/ui/LinearProgress.h"
#include "core/ui/TouchSheet.h"
#include "core/utils/DisplayUtil.h"

using namespace core;
using namespace platform;

namespace game {
namespace {

constexpr Rect smallButtonGrid{30, 20, 80, 12};

Region texture(std::string_view name) { return Context::assetsManager().getTexture(name); }

TextStyle style(double size, uint32_t color, int width = 0, int height = 0) {
  TextStyle style = LayoutManager::askStyle("ExitGameAlert.okButton.label");
  style.size = size, style.color = color;
  style.x = style.y = 0, style.width = width, style.height = height;
  return style;
}

struct ExampleAlert : Alert {
  struct Parts : Object {
    Region support, icon, ok, cancel;
    Call<> onMore;
  };
  void createChildren() override {
    auto parts = initObj.object<Parts>();
    supportTexture = parts->support;
    icon = parts->icon;
    iconPosition = LayoutManager::askPoint("ExitGameAlert.icon");
    title = "Leave the forest?", titleStyle = LayoutManager::askStyle("PanelRibbon.txtTitle");
    message = "The beaver has just put the kettle on, and the squirrels would miss you.";
    messageStyle = LayoutManager::askStyle("ExitGameAlert.txtBody");
    TextStyle label = LayoutManager::askStyle("ExitGameAlert.okButton.label");
    buttons = {Button::createButton(parts->cancel, {*this, [this] { close(); }}, "Stay", label),
               Button::createButton(parts->ok, parts->onMore, "One more", label)};
    buttons[0]->name = "stayButton", buttons[1]->name = "moreButton";
    buttonsGap = 30, buttonsOffset = {0, 20};
    Alert::createChildren();
  }
};

}  // namespace

void Widgets::show(const Value& initObj) {
  Screen::show(initObj);
  Context::assetsManager().loadAssets({SetupMap::getGameBackground(1)}, {*this, [this] { build(); }});
}

void Widgets::build() {
  _background = add(make<Image>(texture("back1")));
  _page = add(make<Group>(Group::VERTICAL_LAYOUT, 40));
  auto column = make<Group>(Group::VERTICAL_LAYOUT, 30, AlignUtil::ALIGN_CENTER);
  for (auto& row : {addButtons(), addStates(), addChoices(), addMeters()}) column->add(row);
  _page->add(column);
  _page->add(addSheet());
  Context::root().on<&Widgets::place>(ScreenEvent::RESIZE, *this);
  place();
}

void Widgets::place() {
  Rect stage = AlignUtil::stageRect();
  AlignUtil::fit(stage, *_background, false, 1, true);
  bool wide = stage.width > 1.3 * stage.height;
  _page->layout(wide ? Group::HORIZONTAL_LAYOUT : Group::VERTICAL_LAYOUT);
  AlignUtil::multiAlign(_page->children(), wide ? AlignUtil::ALIGN_MIDDLE : AlignUtil::ALIGN_CENTER);
  AlignUtil::fit(stage, *_page, true, 0.94);
}

Widgets::Row Widgets::addButtons() {
  auto row = make<Group>(Group::HORIZONTAL_LAYOUT, 20, AlignUtil::ALIGN_MIDDLE);
  TextStyle label = LayoutManager::askStyle("ExitGameAlert.okButton.label");
  auto alert = row->add(
      Button::createButton(texture("panels/okButton"), {*this, [this] { openAlert(); }}, "Alert", label));
  alert->name = "alertButton";
  auto more = [this] { _coins->text(_coins->text() + 250); };
  label.x += 20;
  auto coins = row->add(Button::createButton(texture("panels/cancelButton"), {*this, more}, "Coins", label));
  Button::addIcon(*coins, texture("bars/coin"), "alignLeft-alignMiddle", {14, -2});
  row->add(Button::createButton(texture("panels/closeButton"),
                                {*this, [coins = coins.get()] { coins->highlight(); }}));
  Context::popUpManager().assignToolTip("Opens an alert; from there, another one.", *alert);
  Context::popUpManager().assignToolTip(
      {*this, [this] { return "You have " + std::to_string(_coins->text()); }}, *coins);
  return row;
}

Widgets::Row Widgets::addStates() {
  auto row = make<Group>(Group::HORIZONTAL_LAYOUT, 14, AlignUtil::ALIGN_MIDDLE);
  for (const char* colour : {"Green", "Brown", "Blue"}) {
    auto button = row->add(Button::createButton(texture(std::string("panels/small") + colour + "Button"), {},
                                                colour, style(22, 0xffffff)));
    button->name = colour;
    button->resize(150, 56, smallButtonGrid);
  }
  row->add(Button::createButton(texture("panels/smallGreenButton"), {}, "Disabled", style(22, 0xffffff)))
      ->isEnabled(false);
  return row;
}

Widgets::Row Widgets::addChoices() {
  auto row = make<Group>(Group::HORIZONTAL_LAYOUT, 6, AlignUtil::ALIGN_MIDDLE);
  std::vector<std::shared_ptr<Button>> tabs;
  TextStyle chosen = style(24, 0x40200a);
  chosen.glowStrength = 0;
  for (const char* name : {"Friends", "Gifts", "Scores"})
    tabs.push_back(row->add(Button::createToggleButton(texture("panels/tabOff"), texture("panels/tabOn"), {},
                                                       name, style(24, 0xffffff), "", chosen)));
  _tabs = make<RadioGroup>(tabs, Call<>(), 0);
  row->add(Button::createToggleButton(texture("panels/uncheckedBoxBlank"), texture("panels/checkedBox")));
  return row;
}

Widgets::Row Widgets::addMeters() {
  auto row = make<Group>(Group::HORIZONTAL_LAYOUT, 30, AlignUtil::ALIGN_MIDDLE);
  _meters = {row->add(make<LinearProgress>(texture("bars/experienceProgress"),
                                           texture("bars/experienceMeter"), Point{5, 5}, true)),
             row->add(make<CircularProgress>(texture("bars/coinbig"), false, true)),
             row->add(make<CircularProgress>(texture("bars/coinbig"), true, true))};
  for (auto& meter : _meters) meter->value(0.7);
  auto counter = make<Container>();
  counter->add(make<Image>(texture("bars/coinsBar3")));
  auto field = counter->add(DisplayUtil::createTextFieldFromStyle(style(26, 0xffffff, 110, 50)));
  field->x = 50;
  row->add(counter);
  _coins = make<TweenedTextField>(field);
  _coins->text(1250);
  return row;
}

std::shared_ptr<Node> Widgets::addSheet() {
  auto content = make<Container>();
  auto ground = content->add(make<Box>(684, 984));  // takes the fingers between the buttons
  ground->alpha = 0.4;
  auto grid = content->add(make<Group>(Group::TILE_LAYOUT, 16));
  grid->requestedColumns(7);
  for (int i = 0; i < 70; ++i)
    grid->add(Button::createButton(texture("gems/gem" + std::to_string(i * 5 % 6 + 1)), {},
                                   std::to_string(i + 1), style(26, 0xffffff)));
  auto sheet = make<TouchSheet>(content, Rect{0, 0, 684, 480}, 0, 0.0, true, false);
  sheet->lockZoom(true);
  sheet->name = "list";
  return sheet;
}

void Widgets::openAlert() {
  auto parts = std::make_shared<ExampleAlert::Parts>();
  parts->support = texture("panels/alertSupport"), parts->icon = texture("bars/coinbig");
  parts->ok = texture("panels/okButton"), parts->cancel = texture("panels/cancelButton");
  parts->onMore = {*this, [this] { openAlert(); }};
  double shift = 36.0 * Context::popUpManager().panelsNo();
  Context::popUpManager().createPanel<ExampleAlert>(
      {.transition = {PopUpManager::PANEL_SLIDE_BOTTOM}, .initObj = parts, .offsets = Point{shift, shift}});
}

}  // namespace game
