#include "view/duels/TournamentInfoAlert.h"

#include "controller/Context.h"
#include "events/Openings.h"
#include "model/GameModel.h"
#include "model/TournamentSystem.h"

namespace game {
namespace {

std::string verdict() {
  return Context::tourneySystem().recordIsValid() ? "Record is VALID" : "Record is NOT VALID";
}

}  // namespace

void TournamentInfoAlert::createChildren() {
  support = parts.picture("support", "panels/alertSupport");
  _txtInfo = parts.text("txtInfo", "INFO will be here");
  auto ok = parts.button("okButton", "panels/resumeButton", {*this, [this] { close(); }});
  parts.label(*ok, "OK");
  ok->visible(false);
  _okButton = ok;
  bool isWinner = argsOf<LevelResult>(initObj).ending == GameModel::END_SUCCESS;
  Context::tourneySystem().makeDecisionAboutRecordSaving(
      isWinner, {*this, [this](std::string_view reply) { onStored(reply); }},
      {*this, [this] { onFailed(); }});
  if (Context::tourneySystem().recordIsValid())
    _txtInfo->text(verdict() + "...recording...");
  else
    tell(verdict());
  GameAlert::createChildren();
}

void TournamentInfoAlert::onStored(std::string_view reply) {
  tell(verdict() + ". Recorded. " + std::string(reply));
}

void TournamentInfoAlert::onFailed() { tell(verdict() + ". Recording FAIL"); }

void TournamentInfoAlert::tell(const std::string& text) {
  _txtInfo->text(text);
  _okButton->visible(true);
}

}  // namespace game
