#include "view/duels/TournamentTestBox.h"

#include "controller/Context.h"
#include "core/managers/LayoutManager.h"
#include "core/utils/DisplayUtil.h"
#include "core/utils/ObjectUtil.h"
#include "model/LevelsModel.h"
#include "model/TournamentSystem.h"
#include "view/parts/Parts.h"

using namespace platform;
using core::LayoutManager;

namespace game {

void TournamentTestBox::made() {
  Container::made();
  _btnNew = Parts(*this, "TournamentStartPanel")
                .toggle("btnNewTLevel", "panels/smallGreyButton", "panels/smallGreenButton", {}, "New");
  const TournamentSystem& tourney = Context::tourneySystem();
  int level = tourney.forcedLevel > TLEVELS_BEGIN ? tourney.forcedLevel : 0;
  _txtLevel = addInput("txtTLevel", "# Level", level);
  _txtRecord = addInput("txtTRecord", "# Record", tourney.forcedRecord);
}

std::shared_ptr<TextInput> TournamentTestBox::addInput(const std::string& place, const char* prompt,
                                                       int number) {
  core::TextStyle style = LayoutManager::askStyle("TournamentStartPanel." + place);
  auto format = core::DisplayUtil::createTextFieldFromStyle(style)->format();
  auto input = add(make<TextInput>(style.width, style.height, format, prompt));
  input->x = style.x, input->y = style.y;
  input->digitsOnly = true;
  if (number > 0) input->text(std::to_string(number));
  return input;
}

int TournamentTestBox::level() const { return core::ObjectUtil::toInt(_txtLevel->text()); }
int TournamentTestBox::record() const { return core::ObjectUtil::toInt(_txtRecord->text()); }

}  // namespace game
