#pragma once

#include <memory>

#include "core/ui/Button.h"
#include "platform/display/TextInput.h"

namespace game {

// Lets testers choose the level of a tournament's round, and the recorded game to play against.
class TournamentTestBox : public platform::Container {
 public:
  bool isNew() const { return _btnNew->isSelected(); }  // a level without a recorded game
  int level() const;                                    // 0: any
  int record() const;

 protected:
  void made() override;

 private:
  std::shared_ptr<platform::TextInput> addInput(const std::string& place, const char* prompt, int number);

  std::shared_ptr<core::Button> _btnNew;
  std::shared_ptr<platform::TextInput> _txtLevel, _txtRecord;
};

}  // namespace game
