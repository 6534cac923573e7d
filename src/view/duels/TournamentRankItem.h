#pragma once

#include "model/TournamentRanks.h"
#include "platform/display/Container.h"

namespace game {

// A row of the leaderboard.
class TournamentRankItem : public platform::Container {
 public:
  TournamentRankItem(TournamentRanks::Row row, bool showsCoins)
      : _row(std::move(row)), _showsCoins(showsCoins) {}

 protected:
  void made() override;

 private:
  TournamentRanks::Row _row;
  bool _showsCoins;
};

}  // namespace game
