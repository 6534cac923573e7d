#include "view/app/UpdateAppAlert.h"

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "core/managers/LangManager.h"
#include "core/utils/DisplayUtil.h"
#include "events/Openings.h"

using core::DisplayUtil;
using platform::Value;

namespace game {
namespace {

void open(const std::string& page) {
  if (!page.empty()) Context::callsMap().gotoURL(page);
}

void openStore() { open(UpdateAppAlert::storePage()); }

}  // namespace

const std::string& UpdateAppAlert::storePage() {
  std::string_view system = DisplayUtil::getPlatform();
  const char* page = system == DisplayUtil::IOS_SYSTEM       ? "APPLE_STORE_URL"
                     : system == DisplayUtil::ANDROID_SYSTEM ? "GOOGLE_STORE_URL"
                                                             : "";
  return Context::config()[page].text();
}

void UpdateAppAlert::createChildren() {
  const auto args = argsOf<UpdateApp>(initObj);
  if (args.type == "notification") {
    addNotification(args.notification);
  } else if (args.type == "forcedUpdate") {  // without a way to close the alert
    say("alert_updateApp_forced", nullptr);
    parts.button("okButton", "panels/resumeButton", {*this, [] { openStore(); }}, "button_update");
  } else {
    say("alert_updateApp_soft", nullptr);
    auto update = [this] {
      openStore();
      close();
    };
    parts.button("updateButton", "panels/resumeButton", {*this, update}, "button_update");
    parts.button("cancelButton", "panels/cancelButton", {*this, [this] { close(); }}, "button_skipUpdate");
  }
  GameAlert::createChildren();
}

void UpdateAppAlert::addNotification(const Value& notification) {
  const core::LangManager& lang = Context::langManager();
  addFrame(lang.getLang(notification["title"].text()), lang.getLang(notification["message"].text()), nullptr);
  auto read = [this, page = notification["url"].text()] {
    open(page);
    close();
  };
  parts.button("okButton", "panels/resumeButton", {*this, read}, notification["button"].text());
}

}  // namespace game
