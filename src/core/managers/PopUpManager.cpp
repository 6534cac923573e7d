#include "core/managers/PopUpManager.h"

#include <algorithm>
#include <ranges>

#include "core/events/ScreenEvent.h"
#include "core/managers/SoundsManager.h"
#include "core/utils/AlignUtil.h"
#include "platform/Machine.h"
#include "platform/display/Stage.h"

using namespace platform;

namespace core {
namespace {

constexpr double FADE_TIME = 0.2;

}  // namespace

void PopUpManager::made() {
  Owner::made();
  if (PANEL_SLIDE_TOP.properties.empty()) {
    double width = AlignUtil::STAGE_WIDTH, height = AlignUtil::STAGE_HEIGHT;
    PANEL_SLIDE_TOP = {{{"y", -height}, {"alpha", 0}}};
    PANEL_SLIDE_BOTTOM = {{{"y", height + 100}, {"alpha", 0}}};
    PANEL_SLIDE_LEFT = {{{"x", -width}, {"alpha", 0}}};
    PANEL_SLIDE_RIGHT = {{{"x", width + 100}, {"alpha", 0}}};
  }
  if (_resizeSupport) {
    Container* root = &_root.container();  // the game's own, below the stage
    while (root->parent() && root->parent() != root->stage()) root = root->parent();
    root->on<&PopUpManager::onResize>(ScreenEvent::RESIZE, *this);
  }
  machine().tweens.each({*this, [this] {
                           for (auto& tip : _toolTips) tip->check();
                           std::erase_if(_toolTips, [](auto& tip) { return tip->disposed(); });
                         }});
}

std::shared_ptr<Panel> PopUpManager::createPanel(PanelClass type, PanelOptions options, Container* parent,
                                                 bool autoOpen) {
  if (std::ranges::find(ONLY_PANELS, type) != ONLY_PANELS.end() && getPanel(type)) return nullptr;
  auto panel = type.create();
  if (!panel) return nullptr;
  static_cast<PanelOptions&>(*panel) = std::move(options);
  if (panel->transitionDuration <= 0) panel->transitionDuration = TRANSITION_DURATION;
  panel->visible(false);
  if (!parent) parent = layer();
  if (parent) parent->add(panel);
  if (autoOpen) panel->on<&PopUpManager::onContentReady>(PanelEvent::ON_CONTENT_READY, *this);
  panel->on<&PopUpManager::onClose>(PanelEvent::ON_CLOSE, *this);
  panel->init();
  if (!panel->disposed() && panel->_leaving != Panel::Leaving::forGood) _panels.push_back(panel);
  return panel;
}

// Both events bubble: those of a panel inside this one don't count.
void PopUpManager::onContentReady(const PanelEvent& event, const Signal& signal) {
  if (signal.target == signal.currentTarget) openPanel(*event.panel);
}
void PopUpManager::onClose(const PanelEvent& event, const Signal& signal) {
  if (signal.target == signal.currentTarget) closePanel(*event.panel);
}

void PopUpManager::openPanel(Panel& panel) {
  if (panel.lockBackground && !std::exchange(panel._locking, true)) addBackgroundScreen();
  if (panel.lockBackground && panel.parent()) panel.parent()->indexOf(panel, panel.parent()->count() - 1);
  if (panel._tween) panel._tween->kill();
  panel._leaving = Panel::Leaving::no;
  panel.scaleX = panel.scaleY = panel.alpha = 1;
  panel.visible(true);
  placePanel(panel);

  const Pose& from = panel.transition.open;
  if (from.properties.empty()) return;
  Call<> opened{panel, [&panel] { panel.send(PanelEvent::ON_OPEN_TRANSITION_COMPLETE); }};
  panel._tween = machine().tweens.from(panel, panel.transitionDuration, goals(panel, from.properties),
                                       {.delay = from.delay, .ease = from.ease, .done = opened});
  if (!panel.sounds && !PANEL_OPEN_SOUND.empty() && !PANEL_CLOSE_SOUND.empty())
    panel.sounds = {PANEL_OPEN_SOUND, PANEL_CLOSE_SOUND};
  if (panel.sounds) play(panel.sounds->open);
}

void PopUpManager::placePanel(Panel& panel) {
  if (!panel.centerOnScreen) {
    if (panel.offsets) panel.x = panel.offsets->x, panel.y = panel.offsets->y;
    return;
  }
  Rect box = AlignUtil::stageRect();
  if (panel.fitToScreen) {
    Point margins = panel.fitMargins.value_or(Point{10, 10});
    box = {margins.x, margins.y, box.width - 2 * margins.x, box.height - 2 * margins.y};
  }
  AlignUtil::fit(box, panel, !panel.fitToScreen);
  if (panel.offsets) panel.x += panel.offsets->x, panel.y += panel.offsets->y;
}

void PopUpManager::closePanel(Panel& panel, bool remove) {
  using Leaving = Panel::Leaving;
  auto held = std::static_pointer_cast<Panel>(panel.shared_from_this());
  if (remove) std::erase(_panels, held);
  unlock(panel);
  Leaving before =
      std::exchange(panel._leaving, remove ? Leaving::forGood : std::max(panel._leaving, Leaving::toHide));
  if (before != Leaving::no || panel.disposed()) return;  // it is closing already

  if (panel._tween) panel._tween->kill();
  Pose out = panel.transition.close;
  bool asItCame = out.properties.empty();
  if (asItCame) out = {panel.transition.open.properties, 0, ease::quadIn};
  if (!panel.visible() || out.properties.empty()) return finishClosing(panel);
  panel._tween = machine().tweens.to(
      panel, panel.transitionDuration, goals(panel, out.properties),
      {.delay = out.delay, .ease = out.ease, .done = {*this, [this, &panel] { finishClosing(panel); }}});
  panel.send(PanelEvent::ON_CLOSE_TRANSITION_START);
  if (!asItCame)
    play(PANEL_CLOSE_SOUND);
  else if (panel.sounds)
    play(panel.sounds->close);
}

void PopUpManager::finishClosing(Panel& panel) {
  if (panel._leaving == Panel::Leaving::forGood) return removePanel(panel);
  panel.visible(false);
  panel._leaving = Panel::Leaving::no;
}

void PopUpManager::closeAllPanels() {
  for (auto& panel : std::vector(_panels)) closePanel(*panel);
}

void PopUpManager::closeScreensPanels() {
  for (auto& panel : std::vector(_panels))
    if (panel->parent() == layer()) closePanel(*panel);
}

void PopUpManager::removePanel(Panel& panel) {
  std::erase_if(_panels, [&](auto& listed) { return listed.get() == &panel; });
  unlock(panel);
  panel.dispose();
}

void PopUpManager::removeAllPanelsByClass(PanelClass type) {
  auto panels = _panels;
  for (auto& panel : panels | std::views::reverse)
    if (type.includes(*panel)) removePanel(*panel);
}

Panel* PopUpManager::getPanel(PanelClass type) const {
  auto found = std::ranges::find_if(_panels, [&](auto& panel) { return type.includes(*panel); });
  return found == _panels.end() ? nullptr : found->get();
}

void PopUpManager::onResize() {
  for (auto& panel : std::vector(_panels)) {
    if (panel->_tween && panel->_leaving == Panel::Leaving::no)
      panel->_tween->finish();  // it was moving to its old place
    panel->onResize();          // it may have another size now
    placePanel(*panel);
  }
  for (Box* screen : {_dimming.screen.get(), _dimmingT.screen.get()})
    if (screen) {
      screen->width(AlignUtil::STAGE_WIDTH - screen->x);
      screen->height(AlignUtil::STAGE_HEIGHT - screen->y);
    }
}

void PopUpManager::unlock(Panel& panel) {
  if (std::exchange(panel._locking, false)) removeBackgroundScreen();
}

void PopUpManager::play(const std::string& sound) const {
  if (SOUNDS_MANAGER && !sound.empty()) SOUNDS_MANAGER->playSound(sound, SOUND_VOLUME);
}

void PopUpManager::dim(Dimming& dimming, Point offset) {
  auto& [screen, locks] = dimming;
  ++locks;
  if (!screen) {
    screen = make<Box>(1, 1, BACKGROUND_SCREEN_COLOR);
    screen->alpha = 0;
  }
  fade(*screen, BACKGROUND_SCREEN_ALPHA);
  screen->x = offset.x, screen->y = offset.y;
  screen->scaleX = AlignUtil::STAGE_WIDTH - offset.x;
  screen->scaleY = AlignUtil::STAGE_HEIGHT - offset.y;
  if (Container* parent = layer()) parent->add(screen);
}

void PopUpManager::undim(Dimming& dimming) {
  auto& [screen, locks] = dimming;
  if (locks > 0) --locks;
  if (locks == 0) {
    if (screen) fade(*screen, 0);
  } else if (screen && screen->parent()) {
    placeUnderNewest(*screen);
  }
}

// The dark fades, so that it is still there when one panel closes and the next one opens right after it.
void PopUpManager::fade(Box& screen, double alpha) {
  machine().tweens.killAll(screen);
  screen.touchable = alpha > 0;
  auto gone = [&screen, alpha] {
    if (alpha == 0) screen.removeFromParent();
  };
  machine().tweens.to(screen, FADE_TIME, {{&screen.alpha, alpha}}, {.done = {screen, gone}});
}

// Right under the newest panel that locks the background.
void PopUpManager::placeUnderNewest(Box& screen) {
  Container& parent = *screen.parent();
  parent.indexOf(screen, parent.count() - 1);
  for (int i = parent.count(); i-- > 0;) {
    auto panel = dynamic_cast<Panel*>(parent.child(i).get());
    if (panel && panel->_locking) return parent.indexOf(screen, i);
  }
  parent.indexOf(screen, 0);  // the lock is the game's own: under all panels
}

void PopUpManager::addImage(std::shared_ptr<Node> image) {
  if (Container* parent = topLayer()) parent->add(std::move(image));
}

void PopUpManager::removeImage(Node& image) {
  if (Container* parent = topLayer()) parent->remove(image);
}

void PopUpManager::assignToolTip(LiveText text, Node& target, ToolTipOptions options) {
  auto tip = std::dynamic_pointer_cast<ToolTip>(getToolTip(target));
  if (tip)
    tip->setParameters(std::move(text), options);
  else
    tip = make<ToolTip>(std::move(text), options);
  assignCutomToolTip(tip, target, options);
}

void PopUpManager::assignCutomToolTip(std::shared_ptr<Node> tooltip, Node& target,
                                      const ToolTipOptions& options) {
  for (auto& old : _toolTips)
    if (old->isOn(target) && old->tip() == tooltip) old->release();
  clearToolTip(target);
  _toolTips.push_back(make<HoverTip>(target, std::move(tooltip), layer(), options));
}

std::shared_ptr<Node> PopUpManager::getToolTip(const Node& target) const {
  auto found = std::ranges::find_if(_toolTips, [&](auto& tip) { return tip->isOn(target); });
  return found == _toolTips.end() ? nullptr : (*found)->tip();
}

void PopUpManager::clearToolTip(const Node& target) {
  std::erase_if(_toolTips, [&](auto& tip) { return tip->isOn(target) && (tip->dispose(), true); });
}

}  // namespace core
