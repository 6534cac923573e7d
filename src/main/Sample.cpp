#include "main/Sample.h"

#include <numbers>

#include "core/managers/LayoutManager.h"
#include "platform/Machine.h"
#include "platform/assets/Atlas.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/display/Sliced.h"

using namespace platform;

namespace game {
namespace {

constexpr uint32_t brown = 0x5d2c08;
constexpr double panelWidth = 560, panelHeight = 460;

TextFormat letters(double size, uint32_t colour, std::vector<TextEffect> effects = {}) {
  return {.font = "Merge Pro Bold", .size = size, .colour = colour, .effects = std::move(effects)};
}

std::shared_ptr<Image> centred(Region region) {
  auto image = make<Image>(std::move(region));
  image->pivotX = image->width() / 2;
  image->pivotY = image->height() / 2;
  return image;
}

}  // namespace

void Sample::made() {
  Container::made();
  _assets = make<AssetStore>();
  loadFont();
  std::string graphics = "./assets/graphics/mobile/";
  for (const char* file :
       {"backgrounds/back1.jpg", "common0.tex", "common0.xml", "firstGame.tex", "firstGame.xml"})
    _assets->enqueue(graphics + file);
  _window.on<&Sample::place>(WindowEvent::RESIZE, *this);
  _window.on<&Sample::restore>(WindowEvent::CONTEXT_RESTORED, *this);
  _assets->on<&Sample::onRestored>(AssetStore::TEXTURES_RESTORED, *this);
  _window.on<&Sample::onFrame>(FrameEvent::FRAME, *this);
  on<&Sample::place>(ADDED_TO_STAGE, *this);
  _assets->loadQueue({*this, [this](double ratio) {
                        if (ratio == 1) build();
                      }});
}

void Sample::onDispose() {
  _assets->dispose();
  Container::onDispose();
}

void Sample::loadFont() {
  for (const char* file : {"font.tex", "font.fnt"})
    if (auto loaded = _assets->loadNow(std::string("./assets/embed/") + file); !loaded)
      return log(Level::error, "sample", loaded.error());
  auto font = readFont(_assets->getByteArray("font")->text(), _assets->getTexture("font"), "font.fnt");
  if (!font) return log(Level::error, "sample", font.error());
  machine().fonts.add(std::make_shared<Font>(std::move(*font)));
}

void Sample::build() {
  if (_window.launchParameters()["screen"].text() == "widgets") return showWidgets();
  _background = add(centred(_assets->getTexture("back1")));
  for (int i = 0; i < 12; ++i)
    _pieces.push_back(add(centred(_assets->getTexture("gems/gem" + std::to_string(i % 6 + 1)))));
  buildPanel();
  add(_panel);
  place();
  log(Level::info, "sample", "ready");
  double goal = _panel->y;
  _panel->y = -panelHeight;
  machine().tweens.to(*_panel, 0.8, {{&_panel->y, goal}}, {.delay = 0.2, .ease = ease::backOut});
}

void Sample::showWidgets() {
  auto read = _assets->loadNow("./assets/mobileData.json");
  auto data = read ? parseJson(_assets->getByteArray("mobileData")->text()) : Error{read.error()};
  if (!data) return log(Level::error, "sample", data.error());
  core::LayoutManager::LAYOUT_DATA = (*data)["LAYOUT"];
  _widgets = add(make<Widgets>(*_assets));
  double alerts = leadingNumber(_window.launchParameters()["alerts"].text()).value_or(0);
  for (int i = 0; i < alerts; ++i) _widgets->openAlert();
}

void Sample::buildPanel() {
  _panel = make<Container>();
  _panel->pivotX = panelWidth / 2;
  _panel->pivotY = panelHeight / 2;
  auto back = _panel->add(make<NineSlice>(_assets->getTexture("panels/panelBack2"), Rect{44, 44, 32, 32}));
  back->width(panelWidth);
  back->height(panelHeight);

  std::vector<TextEffect> rim{{.colour = brown, .blur = 4, .strength = 8},
                              {.colour = 0, .alpha = 0.4, .blur = 4, .distance = 5, .angle = 90}};
  auto title = _panel->add(make<TextField>(panelWidth, 90, "Well done!", letters(58, 0xffffff, rim)));
  title->y = 34;
  for (int i = 0; i < 3; ++i) {
    auto star = _stars.emplace_back(_panel->add(centred(_assets->getTexture("fullStar"))));
    star->x = panelWidth / 2 + (i - 1) * 110;
    star->y = i == 1 ? 170 : 185;
  }
  _counter = _panel->add(
      make<TextField>(panelWidth - 100, 70, "Áéñ ğış Ελλάδα: press the button", letters(26, brown)));
  _counter->name = "counter";
  _counter->x = 50;
  _counter->y = 240;

  _button = _panel->add(make<Container>());
  _button->name = "playButton";
  auto face =
      _button->add(make<NineSlice>(_assets->getTexture("panels/smallGreenButton"), Rect{30, 20, 80, 12}));
  face->width(260);
  face->height(80);
  _button->add(make<TextField>(260, 74, "Play",
                               letters(40, 0xffffff, {{.colour = 0x0c5a14, .blur = 3, .strength = 8}})));
  _button->pivotX = 130;
  _button->pivotY = 40;
  _button->x = panelWidth / 2;
  _button->y = 370;
  _button->handCursor = true;
  _button->on<&Sample::onButton>(TouchEvent::TOUCH, *this);
}

// The stage is 768 wide or high, whichever is shorter, and fills the window.
void Sample::place() {
  Point window = machine().window->size();
  double unit = std::min(window.x, window.y) / 768;
  Stage& stage = *this->stage();
  stage.stageWidth = window.x / unit;
  stage.stageHeight = window.y / unit;
  stage.viewport = {0, 0, int(window.x), int(window.y)};
  core::AlignUtil::STAGE_WIDTH = int(std::ceil(stage.stageWidth));  // no gap at the edge
  core::AlignUtil::STAGE_HEIGHT = int(std::ceil(stage.stageHeight));
  if (_widgets) _widgets->place();
  if (!_panel) return;
  _panel->x = _background->x = stage.stageWidth / 2;
  _panel->y = _background->y = stage.stageHeight / 2;
  _background->scaleX = _background->scaleY =
      std::max(stage.stageWidth, stage.stageHeight) / _background->region().height;
}

void Sample::onButton(const TouchEvent& event) {
  const Touch* touch = event.on(*_button);
  bool down = touch && (touch->phase == Phase::began || touch->phase == Phase::moved);
  _button->scaleX = _button->scaleY = down ? 0.94 : 1;
  bool inside = touch && _button->bounds(nullptr).contains(touch->in(*_button));
  if (!inside || touch->phase != Phase::ended) return;
  _counter->text("Pressed: " + std::to_string(++_presses));
  log(Level::info, "sample", _counter->text());
  for (size_t i = 0; i < _stars.size(); ++i) {
    Image& star = *_stars[i];
    machine().tweens.killAll(star);
    star.scaleX = star.scaleY = 1;
    machine().tweens.to(star, 0.35, {{&star.scaleX, 1.35}, {&star.scaleY, 1.35}},
                        {.delay = 0.08 * double(i), .repeat = 1, .yoyo = true});
  }
}

// The pieces go round the panel.
void Sample::onFrame(const FrameEvent& event) {
  _time += event.seconds;
  const Stage& stage = *this->stage();
  for (size_t i = 0; i < _pieces.size(); ++i) {
    double angle = _time * 0.3 + double(i) * 2 * std::numbers::pi / double(_pieces.size());
    _pieces[i]->x = stage.stageWidth / 2 + std::cos(angle) * (stage.stageWidth / 2 - 60);
    _pieces[i]->y = stage.stageHeight / 2 + std::sin(angle) * (stage.stageHeight / 2 - 60);
    _pieces[i]->rotation = std::sin(_time * 2 + double(i)) * 0.3;
  }
}

void Sample::restore() { _assets->restoreTextures(); }

void Sample::onRestored() { log(Level::info, "sample", "restored"); }

}  // namespace game
