#pragma once

#include <string>
#include <vector>

#include "core/ui/Group.h"
#include "core/ui/Panel.h"
#include "view/friends/FriendItem.h"

namespace game {

// The base of the panels in which friends are chosen: a list of them, a button that chooses all, and one that
// does what they were chosen for. When the panel closes, the daily bonus may open.
class FriendsPanel : public core::Panel {
 public:
  void close(platform::Call<> onClose = {}) override;

 protected:
  using Items = std::vector<std::shared_ptr<FriendItem>>;
  explicit FriendsPanel(const std::string& layout) : parts(*this, layout), _layout(layout) {}

  // A derived panel calls `addFrame`, adds its own parts, and calls the base's `createChildren` last.
  void addFrame(const std::string& title, const std::string& subtitle);
  void addConfirmButton(const std::string& label, const std::string& icon = {});  // keys of text and picture
  void createChildren() override;
  void onDispose() override;
  void layOut();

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
  Items _items, _shown;  // friends who aren't shown keep their choice, but don't count
  std::shared_ptr<platform::ScrollArea> _list;
  std::shared_ptr<core::Group> _grid;
  std::shared_ptr<core::Button> _selectAll, _confirmButton;
};

}  // namespace game
