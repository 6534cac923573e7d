#pragma once

#include <string>
#include <string_view>

#include "platform/display/Container.h"
#include "platform/display/Image.h"
#include "platform/display/TextField.h"

namespace game {

// What lies on a slot's tile, under its piece, in one or two layers.
class Jelly : public platform::Container {
 public:
  static constexpr std::string_view JELLY_TYPE = "jelly", DOUBLE_JELLY_TYPE = "doubleJelly",
                                    SLIME_TYPE = "slime", DOUBLE_SLIME_TYPE = "doubleSlime",
                                    WATER_SPOT_TYPE = "waterSpot";
  Jelly(int row, int column, std::string_view type) : row(row), column(column), _type(type) {}

  const int row, column;
  const std::string& type() const { return _type; }
  void clear();  // one layer
  bool removed() const { return _removed; }
  platform::Point pos() const;  // its middle, on the stage
  int layers() const { return _type == DOUBLE_JELLY_TYPE || _type == DOUBLE_SLIME_TYPE ? 2 : 1; }
  double matchesLeft() const { return layers(); }

  // Of the difficulty steering.
  double requiredMatchesNo = 0;
  double requiredMatchesAll() const { return _requiredMatchesAll; }
  void requiredMatchesAll(double value);  // cut to hundredths

 protected:
  void made() override;

 private:
  void type(std::string_view value);
  void idle();
  void waitForIdle(double from, double to);
  void playBreak(std::string_view frames, platform::Call<> onComplete);

  std::string _type;
  bool _removed = false;
  double _requiredMatchesAll = 0;
  std::shared_ptr<platform::Image> _image;
  std::shared_ptr<platform::Tween> _idle;
  std::shared_ptr<platform::TextField> _txtMatches;  // for quality assurance
};

}  // namespace game
