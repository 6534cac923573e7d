#include "model/TournamentSessionRecorder.h"

#include "controller/CallsMap.h"
#include "controller/Context.h"
#include "controller/GameApp.h"
#include "controller/SetupMap.h"
#include "core/managers/StorageManager.h"
#include "core/service/ScriptCaller.h"
#include "events/GameEvent.h"
#include "events/UserEvent.h"
#include "model/GameModel.h"
#include "model/LevelsModel.h"
#include "model/UserModel.h"
#include "model/vos/PlayerActionVO.h"
#include "platform/Machine.h"
#include "platform/base/Json.h"

using namespace platform;

namespace game {

void TournamentSessionRecorder::made() {
  Owner::made();
  Dispatcher& root = *Context::dispatcher();
  root.on<&TournamentSessionRecorder::onAction>(GameEvent::RECORD_PLAYER_ACTION, *this);
  root.on(GameEvent::PLAYER_USED_BOOSTER, {*this, [this] { _boosterUsed = true; }});
  // The finale plays by itself.
  root.on(GameEvent::FINAL_EXPLOSTION_BEGIN, {*this, [this] { _isRecording = false; }});
  root.on<&TournamentSessionRecorder::onAppReactivation>(UserEvent::APP_REACTIVATE_TIME, *this);
}

int64_t TournamentSessionRecorder::now() const { return machine().clock.milliseconds() - _away; }

void TournamentSessionRecorder::beginRecording() {
  if (!SetupMap::RECORDING_GAME) return;
  _isRecording = true;
  _boosterUsed = false;
  _away = 0;
  _start = _latest = now();
  _actions = Value::list();
}

void TournamentSessionRecorder::onAction(const GameEvent& event) {
  if (!_isRecording) return;
  const GameModel& model = Context::gameModel();
  PlayerActionVO& action = *event.action;
  action.moves = model.movesLeft();
  action.scores = model.score();
  action.time = int(now() - _latest);
  _latest = now();
  _actions.push(action.toObject());
}

void TournamentSessionRecorder::onAppReactivation(const UserEvent& event) { _away += event.time; }

void TournamentSessionRecorder::endRecordingAndSave(int opponentsRecord, bool valid, bool isWinner,
                                                    Call<std::string_view> onStored, Call<> onFailed) const {
  int number = Context::userModel().currentLevel;
  auto level = Context::levelsModel().getLevel(number);
  Value record = Value::map({{"minThreshold", level ? level->minThreshold : 0},
                             {"levelId", number},
                             {"boosterUse", int(_boosterUsed)},
                             {"isComplete", int(Context::gameModel().isWon())},
                             {"gameTime", totalGameTime()},
                             {"data", valid && SetupMap::SEND_T_GAMEPLAY ? _actions : Value::map()}});
  Value variables = Value::map({{"data", writeJson(record)},
                                {"record_id", opponentsRecord},
                                {"is_valid", int(valid)},
                                {"is_winner", int(isWinner)},
                                {"userId", Context::userModel().userId()},
                                {"token", Context::userModel().token()},
                                {"hash", CallsMap::signUser()}});
  core::ScriptCaller::call(CallsMap::TGAME_ACTION_ENDPOINT + "/storeGame", std::move(onStored),
                           std::move(onFailed), variables);
}

}  // namespace game
