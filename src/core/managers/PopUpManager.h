#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/managers/LayersManager.h"
#include "core/ui/HoverTip.h"
#include "core/ui/Panel.h"
#include "platform/display/Box.h"

namespace core {

class SoundsManager;

// Opens and closes the panels, dims what lies below them, and shows tool tips.
//   popUps.createPanel<CoinPanel>({.transition = {PopUpManager::PANEL_FADE}, .initObj = "coins"});
class PopUpManager : public platform::Owner {
 public:
  using Node = platform::Node;
  using Container = platform::Container;

  static constexpr double TRANSITION_DURATION = 0.3;  // seconds
  static constexpr uint32_t BACKGROUND_SCREEN_COLOR = 0;
  static constexpr double BACKGROUND_SCREEN_ALPHA = 0.7;
  inline static std::string PANEL_OPEN_SOUND = "openPanel", PANEL_CLOSE_SOUND = "closePanel";
  static constexpr double SOUND_VOLUME = 0;  // 0: each sound's own
  inline static SoundsManager* SOUNDS_MANAGER = nullptr;
  static constexpr bool TOOLTIPS_FOR_MOBILE = false;  // touching shows them, too
  inline static std::vector<PanelClass> ONLY_PANELS;  // of each of these at most one is open

  // Ways to come and go. The slides are made for the stage that the first manager finds.
  inline static Pose PANEL_SLIDE_TOP, PANEL_SLIDE_BOTTOM, PANEL_SLIDE_LEFT, PANEL_SLIDE_RIGHT;
  inline static const Pose PANEL_FADE{{{"alpha", 0}}};

  explicit PopUpManager(LayersRoot root, int layerNo = LayersManager::PANELS_LAYER, bool resizeSupport = true)
      : _root(root), _layer(layerNo), _resizeSupport(resizeSupport) {}

  // Makes a panel and lets it build itself; with `autoOpen` it opens as soon as its content is ready. Null
  // when there is no such class, or when only one may be open.
  std::shared_ptr<Panel> createPanel(PanelClass type, PanelOptions options = {}, Container* parent = nullptr,
                                     bool autoOpen = true);
  template <class T>
  std::shared_ptr<T> createPanel(PanelOptions options = {}, Container* parent = nullptr,
                                 bool autoOpen = true) {
    return std::static_pointer_cast<T>(
        createPanel(PanelClass::of<T>(), std::move(options), parent, autoOpen));
  }
  void openPanel(Panel& panel);
  void closePanel(Panel& panel, bool remove = true);  // else it is only hidden
  void closeAllPanels();
  void closeScreensPanels();                     // those on the panels' layer: panels above it stay
  void removePanel(Panel& panel);                // at once, without its transition
  void removeAllPanelsByClass(PanelClass type);  // at once; derived classes, too

  // The oldest one of this class, or of a class derived from it, that isn't closing; null when there is none.
  Panel* getPanel(PanelClass type) const;
  template <class T>
  T* getPanel() const {
    return static_cast<T*>(getPanel(PanelClass::of<T>()));
  }
  int panelsNo() const { return int(_panels.size()); }
  int lockingPanelsNo() const { return _dimming.locks + _dimmingT.locks; }

  // Dims what lies below the panels, until `removeBackgroundScreen` has been called as often as this. The
  // second kind leaves a strip free at the left and at the top.
  void addBackgroundScreen() { dim(_dimming, {}); }
  void removeBackgroundScreen() { undim(_dimming); }
  void addBackgroundScreenT(int offsetX = 0, int offsetY = 0) {
    dim(_dimmingT, {double(offsetX), double(offsetY)});
  }
  void removeBackgroundScreenT() { undim(_dimmingT); }

  void addImage(std::shared_ptr<Node> image);  // above everything
  void removeImage(Node& image);

  // A target has one tool tip; a new one replaces it. It goes with its target.
  void assignToolTip(LiveText text, Node& target, ToolTipOptions options = {});
  void assignCutomToolTip(std::shared_ptr<Node> tooltip, Node& target, const ToolTipOptions& options = {});
  std::shared_ptr<Node> getToolTip(const Node& target) const;
  void clearToolTip(const Node& target);

 protected:
  void made() override;

 private:
  struct Dimming {
    std::shared_ptr<platform::Box> screen;  // null until it is needed
    int locks = 0;
  };
  void onContentReady(const PanelEvent& event, const platform::Signal& signal);
  void onClose(const PanelEvent& event, const platform::Signal& signal);
  void onResize();
  void placePanel(Panel& panel);
  void finishClosing(Panel& panel);
  void unlock(Panel& panel);
  void play(const std::string& sound) const;
  void dim(Dimming& dimming, platform::Point offset);
  void undim(Dimming& dimming);
  static void fade(platform::Box& screen, double alpha);
  void placeUnderNewest(platform::Box& screen);
  Container* layer() const { return _root.layer(_layer); }
  Container* topLayer() const { return _root.layer(LayersManager::TOP_LAYER); }

  LayersRoot _root;
  int _layer;
  bool _resizeSupport;
  std::vector<std::shared_ptr<Panel>> _panels;  // the oldest first, without those that are closing
  Dimming _dimming, _dimmingT;
  std::vector<std::shared_ptr<HoverTip>> _toolTips;
};

}  // namespace core
