#pragma once

#include <string>
#include <vector>

#include "events/IBoosterEvent.h"
#include "view/game/systems/BoardSystem.h"

namespace game {

class AimGem;

// Brings every piece onto the board that doesn't fall from another slot: the first ones by the level's codes,
// the later ones from above. Their colours come from a bag, whose shares the difficulty steering changes
// (RefillSystemRates.cpp). It also lands what the animals throw.
class RefillSystem : public BoardSystem {
 public:
  explicit RefillSystem(Board& board) : BoardSystem(board) {}

  void instantFill();
  void applyLayout();
  bool refillEntryPoints();  // true when a new piece came
  bool hasGemsInMotion() const { return _refillingGems > 0; }
  void resetEntryPointsDisplacements();
  void resetLastMoveGems();

  void changeColorDropRate();
  void resetColorDropRates();
  bool isRateChangedForColor(int color) const;
  int getColorRate(int color) const;  // percent
  int currentRigLevel = 0;            // 0 to 6: how far the player is behind
  std::string currentRigPercent = "0";

 protected:
  void made() override;

 private:
  // The uppermost slot of a column: new pieces come into the board here.
  struct EntryPoint {
    int row, column;
    int displacement = 0;  // how many came since the board was stable, as far as it matters
  };
  // A colour that the steering makes rare.
  struct ChangedRate {
    int color = 0;  // 0 = none
    int rigLevel = 0;
  };

  bool takesNewGem(const EntryPoint& entry) const;
  GemPtr generateGem();
  int randomColor() const;
  void put(const GemPtr& gem, int row, int column);
  GemPtr createElement(const SlotVO& slot, int row, int column, int color);
  GemPtr createObstacle(const SlotVO& slot, int row, int column);  // null: the slot names none
  GemPtr createLarge(const SlotVO& slot, int row, int column);
  GemPtr createGem(const SlotVO& slot, int row, int column, int color);
  GemPtr spread(GemPtr gem, std::initializer_list<Slot> offsets);

  // The finale runs: all five colours come, and nothing is steered.
  bool ending() const;
  int takeNextColor();
  void generateColorsByRate();
  void createEvenRates();
  void onRigModeChanged();
  double rigThreshold(int rigLevel) const;
  bool easyThreeColors() const;
  int steeredRate(int rigLevel) const;
  int& rateOf(int color) { return _colorRates[size_t(color - 1)]; }
  bool releaseNeededColors(std::vector<int>& candidates);
  void steerColors(int rigLevel, std::vector<int>& candidates);
  void steer(ChangedRate& rate, int rigLevel, std::vector<int>& candidates);
  void release(ChangedRate& rate);
  void rebalanceRates();
  bool switchEasyColor(std::vector<int>& candidates);
  void placeRandomBooster(const IBoosterEvent& event);
  void placeBooster(AimGem& aim, std::string_view type);

  std::vector<EntryPoint> _entryPoints;
  int _refillingGems = 0;
  platform::Call<const GemPtr&> _entered;
  int _lastMoveGemsColor = 0, _lastMoveGemsCnt = 0;

  std::vector<int> _colorRates;    // percent, by colour - 1
  int _normalRate = 0;             // of colours that aren't steered
  std::vector<int> _colorsByRate;  // the bag
  ChangedRate _changedRate1, _changedRate2;
  bool _easyModeColorSwitched = false;
};

}  // namespace game
