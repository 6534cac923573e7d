#pragma once

#include "controller/CallsMap.h"
#include "platform/extensions/SocialNetwork.h"

namespace game {

// The phone's calls: how it signs in, and the phone's own dialogs in place of the page's.
class MobileCallsMap : public CallsMap {
 public:
  using Callback = platform::Call<std::string_view>;

  inline static Value GIFT_OBJECTS = Value::map();  // the social network's object for each gift, by its name

  // The callback gets the server's reply as text.
  void initMobi(const Callback& callback, const platform::Call<>& error);
  void initMobiGuest(const Callback& callback, const platform::Call<>& error);
  void mergeGuestToFB(const std::string& guestId, const Callback& callback, const platform::Call<>& error);

  bool inviteFriends(Value friends = {}) override;
  void sendGifts(const std::string& gift, Value friends) override;
  void likeMe() override { hasLiked = true; }
  bool canRate() const override;
  void rateGame() override;

 private:
  // The social network's dialog, when the player is signed in there. Nothing follows from how it ends.
  bool ask(platform::SocialNetwork::Request request, const Value& friends);
  void onDialogEnd(const platform::Signal& signal);
};

}  // namespace game
