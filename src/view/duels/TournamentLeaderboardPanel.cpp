#include "view/duels/TournamentLeaderboardPanel.h"

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/GameApp.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "core/managers/PopUpManager.h"
#include "core/service/ScriptCaller.h"
#include "core/ui/Group.h"
#include "core/utils/StringUtil.h"
#include "events/UserEvent.h"
#include "model/UserModel.h"
#include "platform/base/Json.h"
#include "util/Spin.h"
#include "view/duels/TournamentRankItem.h"
#include "view/parts/Parts.h"

using namespace platform;
using core::Button;
using core::LayoutManager;

namespace game {

void TournamentLeaderboardPanel::createChildren() {
  core::LangManager& lang = Context::langManager();
  Parts parts(*this, "TournamentLeaderboardPanel");
  parts.headline(*parts.frame("support", "panels/panelBack2"), lang.getLang("panel_tleaderboard_title"));
  _periods = addTabs("tabDaily", lang.getLang("tl_daily"), "tabAllTime", lang.getLang("tl_alltime"));
  _views = addTabs("tabBest", lang.getLang("panel_tleaderboard_best", TournamentRanks::BEST_AMOUNT),
                   "tabYour", lang.getLang("panel_tleaderboard_yourrank"));
  addScopeToggle();
  _txtRefresh = parts.text("txtRefresh", "");
  _list = parts.list("list");
  _notRankedPicture = parts.picture("notRankedPicture", "tourney/notRanked");
  _txtNotRanked = parts.text("txtNotRanked", lang.getLang("panel_tleaderboard_younotranked"));
  _indicator = parts.picture("indicator", "panels/indicator");
  spin(*_indicator, 1);
  for (Node* hidden :
       std::initializer_list<Node*>{_notRankedPicture.get(), _txtNotRanked.get(), _indicator.get()})
    hidden->visible(false);
  parts.button("closeButton", "panels/closeButton", {*this, [this] { close(); }});
  Context::dispatcher()->on<&TournamentLeaderboardPanel::onTick>(UserEvent::TDAILY_TIME_TICK, *this);
  on<&TournamentLeaderboardPanel::refresh>(core::PanelEvent::ON_OPEN_TRANSITION_COMPLETE, *this);
  Panel::createChildren();
}

std::shared_ptr<core::RadioGroup> TournamentLeaderboardPanel::addTabs(const char* first,
                                                                      const std::string& firstLabel,
                                                                      const char* second,
                                                                      const std::string& secondLabel) {
  Parts parts(*this, "TournamentLeaderboardPanel");
  auto tab = [&](const char* place, const std::string& label) {
    return parts.toggle(place, "panels/tabOff", "panels/tabOn", {}, label);
  };
  return make<core::RadioGroup>(std::vector{tab(first, firstLabel), tab(second, secondLabel)},
                                Call<>{*this, [this] { refresh(); }}, 0);
}

// The world, or the player's country, when it is known: under its flag, or a small world where we have none.
void TournamentLeaderboardPanel::addScopeToggle() {
  core::AssetsManager& assets = Context::assetsManager();
  const auto& user = Context::userModel().user();
  if (!user || user->country.empty()) return;
  std::string flag = "countries/" + user->country;
  auto toggle = Parts(*this, "TournamentLeaderboardPanel")
                    .toggle("scopeToggle", "tourney/worldIcon", "panels/itemCircle", {});
  auto tell = [toggle = toggle.get()](const char* text) {
    Context::popUpManager().assignToolTip(Context::langManager().getLang(text), *toggle);
  };
  tell("panel_tleaderboard_indaworld");
  auto icon =
      Button::addIcon(*toggle, assets.getTexture(assets.hasTexture(flag) ? flag : "tourney/worldIcon"),
                      "alignCenter-alignMiddle", {}, 0.6);
  icon->visible(false);
  toggle->action = {
      *this, [this, tell, icon, toggle = toggle.get()] {
        _question.isOfCountry = toggle->isSelected();
        icon->visible(_question.isOfCountry);
        tell(_question.isOfCountry ? "panel_tleaderboard_indacountry" : "panel_tleaderboard_indaworld");
        refresh();
      }};
}

void TournamentLeaderboardPanel::onTick(const UserEvent& event) {
  _txtRefresh->text(Context::langManager().getLang("panel_tleaderboard_refresh",
                                                   core::StringUtil::mmssFormatTime(int(event.time))));
}

void TournamentLeaderboardPanel::refresh() {
  _question.isDaily = _periods->selectedIndex() == 0;
  bool isNew = _ranks.try_emplace(_question).second;
  _indicator->visible(!_ranks[_question]);
  showRanks();
  if (!isNew) return;
  Question question = _question;
  core::ScriptCaller::call(CallsMap::TL_ENDPOINT,
                           {*this, [this, question](std::string_view reply) { onReply(question, reply); }},
                           {*this, [this, question] { onReply(question, ""); }},
                           Value::map({{"data", writeJson(question.toObject())}}));
}

void TournamentLeaderboardPanel::onReply(const Question& question, std::string_view text) {
  auto reply = parseJson(text);
  _ranks[question] = TournamentRanks::read(question, reply ? *reply : Value());
  if (!_ranks[question]) _ranks.erase(question);  // the next look asks again
  if (question != _question) return;
  _indicator->visible(false);
  showRanks();
}

void TournamentLeaderboardPanel::showRanks() {
  _list->content().removeAll(true);
  const auto found = _ranks.find(_question);
  const TournamentRanks* ranks = found != _ranks.end() && found->second ? &*found->second : nullptr;
  bool isBest = _views->selectedIndex() == 0;
  std::vector<TournamentRanks::Row> rows;
  if (ranks) rows = isBest ? ranks->best() : ranks->beside();
  bool isUnranked = ranks && !isBest && rows.empty();
  _notRankedPicture->visible(isUnranked);
  _txtNotRanked->visible(isUnranked);
  double y = 0, gap = LayoutManager::ask("TournamentLeaderboardPanel.list.gap").number(0);
  for (auto& row : rows) {
    auto item =
        _list->content().add(make<TournamentRankItem>(std::move(row), isBest && _question == Question{}));
    item->y = y;
    y += item->height() + gap;
  }
}

}  // namespace game
