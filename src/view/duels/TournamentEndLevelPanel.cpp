#include "view/duels/TournamentEndLevelPanel.h"

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/SetupMap.h"
#include "core/managers/AnimationsManager.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LangManager.h"
#include "core/managers/LayoutManager.h"
#include "events/Openings.h"
#include "events/TutorialEvent.h"
#include "model/GameModel.h"
#include "model/UserModel.h"
#include "platform/Machine.h"
#include "platform/animation/MovieClip.h"
#include "util/ReadableName.h"
#include "util/Spin.h"
#include "view/duels/Fireworks.h"
#include "view/parts/Parts.h"

using namespace platform;
using core::LayoutManager;

namespace game {
namespace {

constexpr double raysTurn = 20, glarePause = 2, glareRate = 18;

}  // namespace

void TournamentEndLevelPanel::createChildren() {
  core::LangManager& lang = Context::langManager();
  const UserModel& user = Context::userModel();
  std::string ending = argsOf<LevelResult>(initObj).ending;
  _isWon = ending == GameModel::END_SUCCESS;
  Parts parts(*this, "TournamentLevelEndPanel");
  parts.headline(*parts.frame("support", "panels/panelBack2"), lang.getLang("panel_tournamentHeader"));
  if (_isWon) spin(*parts.picture("rays", "tourney/rays"), raysTurn);
  parts.picture("cup", _isWon ? "tourney/goldCup" : "tourney/silverCup");
  if (_isWon) addGlare();
  parts.picture("avatarFrame", "panels/photoFrame");
  Context::assetsManager().loadPhoto(user.photoPath(), parts.picture("picture", "anonymous"));
  parts.text("txtName", readableName(user.username()));
  parts.text("txtTitle", lang.getLang(_isWon ? "you_win" : "you_lost"));
  parts.picture("puff1", "panels/passedFriendPuff1");
  parts.picture("puff2", "panels/passedFriendPuff2");
  parts.button("closeButton", "panels/closeButton", {*this, [this] { close(); }});
  auto onOk = [this] {
    Context::dispatcher()->send(TutorialEvent::CLOSE_TUTORIAL);
    close();
  };
  parts.button("okButton", "panels/okButton", {*this, onOk}, "button_ok");
  if (_isWon)
    on<&TournamentEndLevelPanel::loadFireworks>(core::PanelEvent::ON_OPEN_TRANSITION_COMPLETE, *this);
  Panel::createChildren();
  Context::callsMap().prepareToSendTournamentStat(ending);
}

void TournamentEndLevelPanel::addGlare() {
  auto glare = add(make<MovieClip>(Context::assetsManager().getTextures("tourney/glare"), glareRate));
  LayoutManager::apply(*glare, "TournamentLevelEndPanel.glare");
  glare->touchable = glare->loop = false;
  glare->play();
  machine().clock.every(glarePause, {*glare, [glare = glare.get()] {
                                       glare->stop();
                                       glare->play();
                                     }});
}

// A phone's map goes without the board's animations.
void TournamentEndLevelPanel::loadFireworks() {
  auto atlases = SetupMap::gameAnimAtlases();
  if (Context::assetsManager().hasAtlases(atlases)) return launchFireworks();
  Context::assetsManager().enqueueAtlases(atlases);
  Context::assetsManager().loadQueue({*this, [this](double ratio) {
                                        if (ratio == 1) launchFireworks();
                                      }});
}

void TournamentEndLevelPanel::launchFireworks() {
  Context::animationsManager().addTextureAtlases(SetupMap::gameAnimAtlases());
  Rect area = LayoutManager::askRectangle("TournamentLevelEndPanel.glare").value_or(Rect());
  auto fireworks = add(make<Fireworks>(200, 200));
  fireworks->x = area.x, fireworks->y = area.y;
}

void TournamentEndLevelPanel::close(Call<> onClose) {
  if (std::exchange(_isClosing, true)) return;
  if (argsOf<LevelResult>(initObj).showLatestTTutor)
    Context::dispatcher()->send(
        TutorialEvent::TRIGGER_TUTORIAL,
        {.trigger = TutorialEvent::TUTORIAL_TRIGGER_SHOW_MAP, .triggerValue = _isWon ? "t3" : "t4"});
  Panel::close(std::move(onClose));
}

}  // namespace game
