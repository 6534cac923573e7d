#pragma once

#include "core/events/ScreenEvent.h"
#include "core/ui/Panel.h"
#include "events/OpenAlertEvent.h"
#include "events/OpenPanelEvent.h"

namespace game {

// The one place where requests become actions: other screens, alerts and panels. A view that wants one sends
// its event on the root dispatcher.
class EventsMap : public platform::Owner {
 public:
  explicit EventsMap(platform::Dispatcher& dispatcher) : _dispatcher(dispatcher) {}

  void setupListeners(bool add = true);
  bool panelIsComing() const { return _levelEnd && _levelEnd->active(); }  // it was asked for, and opens soon

 protected:
  void made() override;

 private:
  using Signal = platform::Signal;
  template <auto Handler>
  void listen(const auto& type, bool add);
  void onChangeScreen(const core::ScreenEvent& event);
  void onPopScreen(const core::ScreenEvent& event);
  void onServiceRetryError();
  void onOpenAlert(const OpenAlertEvent& event, const Signal& signal);
  void onOpenPanel(const OpenPanelEvent& event, const Signal& signal);
  static void open(std::string_view type, core::PanelClass panel, core::PanelOptions options,
                   platform::Container* parent = nullptr);

  platform::Dispatcher& _dispatcher;
  std::shared_ptr<platform::Tween> _levelEnd;  // until that panel opens
};

}  // namespace game
