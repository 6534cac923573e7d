#pragma once

#include <string>
#include <vector>

#include "core/ui/Group.h"
#include "core/ui/Panel.h"
#include "view/friends/FriendItem.h"

namespace game {

// The base of the panels in which friends are chosen: a list of them, a button for all at once, and one that
// does what they were chosen for. When it closes, the daily bonus has its chance.
class FriendsPanel : public core::Panel {
 public:
  void close(platform::Call<> onClose = {}) override;

 protected:
  using Items = std::vector<std::shared_ptr<FriendItem>>;
  explicit FriendsPanel(const std::string& layout) : parts(*this, layout), _layout(layout) {}

  // First the frame, then what a panel has of its own, then the base's `createChildren`.
  void addFrame(const std::string& title, const std::string& subtitle);
  void addConfirmButton(const std::string& label, const std::string& icon = {});  // keys of text and picture
  void createChildren() override;
  void onDispose() override;
  void layOut();
  bool isClosing() const { return !_closeButton->isEnabled(); }

  virtual Items makeItems() const = 0;
  virtual Items choose(Items shuffled) const = 0;  // whom to show, in which order
  virtual void onConfirm(const std::vector<std::string>& friendIds) = 0;

  const Parts parts;

 private:
  void rebuild();
  void selectAll();
  void showSelection();
  void confirm();

  std::string _layout;
  Items _items, _shown;  // those who aren't shown stay as they are, but count for nothing
  std::shared_ptr<platform::ScrollArea> _list;
  std::shared_ptr<core::Group> _grid;
  std::shared_ptr<core::Button> _closeButton, _selectAll, _confirmButton;
};

}  // namespace game
