#pragma once

#include "core/ui/Screen.h"
#include "core/utils/ActionsQueue.h"
#include "events/GameEvent.h"
#include "platform/display/Image.h"
#include "platform/display/TextField.h"
#include "util/ScreenAssets.h"

namespace game {

class Background;
class Game;
class Gem;
class HelperHint;
class IBoostersBar;
class RigReadouts;
class SettingsPanel2;
class TournamentLevel;
struct TutorialEvent;

// Where a level is played. `initObj` names it as `level`, and the chosen `boosters`; with
// `activateTournament` it is a duel, whose level is still to be found.
class GameScreen : public core::Screen {
 public:
  // Which bars of the player stand beside a level.
  inline static bool ENABLE_COINS = false, ENABLE_AVATAR = false, ENABLE_CASH = false, ENABLE_LIVES = false,
                     ENABLE_EXPERIENCE = false, ENABLE_TOTAL_SCORE = false, ENABLE_CURRENT_LEVEL = false;

  void show(const platform::Value& initObj = {}) override;
  void hide() override;
  const std::shared_ptr<Game>& game() const { return _game; }  // null before its first level

 protected:
  void made() override;

 private:
  using Boosters = std::vector<std::string>;
  bool loadAssets(int level);
  void createChildren();
  void addBar(const std::shared_ptr<platform::Node>& bar, const char* place);
  void removeChildren();
  void onLocaleChange();
  void goBack();  // when there is no level to play

  // The bars of one level.
  void onStartGame(const GameEvent& event);
  void showLevelEnd(const GameEvent& event);  // its clip (GameScreenEnd.cpp)
  void keepPicture();
  void onEndGame();
  void addLevelText(int level);
  void onResize();

  // Games against a recorded player (GameScreenDuel.cpp).
  bool settleDuel();
  void onDuelLevel(int level);
  void beginDuel();
  void onLessonOver(const TutorialEvent& event);
  void addWinButton();
  void addRecordText();

  // How a level starts, step by step (GameScreenStart.cpp).
  void startLevel(int level, const Boosters& boosters);
  void showGoals(int level);
  void showIBoosters();
  void distributeBoosters(const Boosters& boosters);
  void flyToMovesBar(const std::string& booster, double delay);
  void flyToGem(const std::string& booster, const std::shared_ptr<Gem>& gem, std::string_view type,
                double delay, bool usesBooster);
  std::shared_ptr<platform::Image> fly(const std::string& booster, platform::Point to, double scale,
                                       double delay, platform::Call<> onLanded);
  void onBoosterLanded();
  void startBoard();

  ScreenAssets _assets{5};
  std::shared_ptr<Background> _background;
  std::shared_ptr<Game> _game;
  std::vector<std::shared_ptr<platform::Node>> _playerBars;  // coins and the like, by their places
  std::shared_ptr<SettingsPanel2> _settingsPanel;

  std::shared_ptr<TournamentLevel> _duelLevel;          // while a duel's level is looked for
  std::vector<std::shared_ptr<platform::Owner>> _bars;  // of the level, or of both sides of a duel
  std::shared_ptr<IBoostersBar> _iboostersBar;
  std::shared_ptr<HelperHint> _helperHint;  // on phones
  std::shared_ptr<platform::Tween> _iboostersRise;
  std::shared_ptr<platform::TextField> _txtLevel;
  std::shared_ptr<RigReadouts> _readouts;
  std::shared_ptr<platform::Image> _lastPicture;  // after the level, until the screen has changed

  std::shared_ptr<core::ActionsQueue> _levelStartQueue;  // its steps end with it
  int _queuedBoosters = 0;                               // that still fly
};

}  // namespace game
