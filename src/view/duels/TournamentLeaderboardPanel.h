#pragma once

#include <map>

#include "core/ui/Button.h"
#include "core/ui/Panel.h"
#include "core/ui/RadioGroup.h"
#include "model/TournamentRanks.h"
#include "platform/display/ScrollArea.h"

namespace game {

struct UserEvent;

// Who has won the most tournaments: today or ever, in the world or the player's country. Each list is asked
// for once while the panel is open.
class TournamentLeaderboardPanel : public core::Panel {
 protected:
  void createChildren() override;

 private:
  using Question = TournamentRanks::Question;
  std::shared_ptr<core::RadioGroup> addTabs(const char* first, const std::string& firstLabel,
                                            const char* second, const std::string& secondLabel);
  void addScopeToggle();
  void onTick(const UserEvent& event);
  void refresh();
  void onReply(const Question& question, std::string_view text);
  void showRanks();

  Question _question;
  std::map<Question, std::optional<TournamentRanks>> _ranks;  // none: the server is asked
  std::shared_ptr<core::RadioGroup> _periods, _views;
  std::shared_ptr<platform::ScrollArea> _list;
  std::shared_ptr<platform::TextField> _txtRefresh, _txtNotRanked;
  std::shared_ptr<platform::Image> _indicator, _notRankedPicture;
};

}  // namespace game
