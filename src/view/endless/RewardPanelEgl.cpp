#include "view/endless/RewardPanelEgl.h"

#include "controller/Context.h"
#include "core/managers/LangManager.h"
#include "core/managers/SoundsManager.h"
#include "core/utils/AlignUtil.h"
#include "events/GameEvent.h"
#include "events/Openings.h"
#include "model/EndGameLoopModel.h"
#include "platform/Machine.h"
#include "view/endless/LoopParts.h"
#include "view/endless/PanelShade.h"
#include "view/endless/RewardHolder.h"
#include "view/parts/Parts.h"

using namespace platform;
using core::AlignUtil;

namespace game {
namespace {

constexpr double STEP = 0.5;  // seconds of each movement

}  // namespace

void RewardPanelEgl::createChildren() {
  LoopParts::load({*this, [this] { build(); }});
}

void RewardPanelEgl::build() {
  Parts parts(*this, "RewardPanelEGL");
  auto support = parts.frame("support", "panels/panelBack2");  // only gives the panel its size
  support->alpha = 0;
  support->touchable = false;
  Panel::createChildren();
  add(make<PanelShade>(0.8));
  Rect box = support->boundsInParent();
  Point middle{box.x + box.width / 2, box.y + box.height / 2};
  addLight(middle, box.y);
  flyGift(middle);
  _claimButton =
      parts.button("claimButton", "panels/okButton", {*this, [this] { onClaim(); }}, "button_claim");
  AlignUtil::center(box, *_claimButton);
  _claimButton->visible(false);
  machine().tweens.after(2.5, {*this, [this] { showClaimButton(); }});
}

// Rays behind the gift, and the headline with the rewards below it.
void RewardPanelEgl::addLight(Point middle, double top) {
  Tweens& tweens = machine().tweens;
  if (auto rays = LoopParts::clip("rays")) {
    add(rays);
    AlignUtil::scale(*rays, 2);
    rays->x = middle.x, rays->y = middle.y;
    tweens.from(*rays, STEP, {{&rays->alpha, 0}});
  }
  double under = top;
  if (auto ribbon = LoopParts::clip("title_reward")) {
    auto title = add(make<Container>());
    title->add(ribbon);
    Parts(*title, "RewardPanelEGL").text("txtTitle", Context::langManager().getLang("button_gifts"));
    AlignUtil::scale(*title, 0.8);
    title->x = middle.x, title->y = top;
    under += title->height();
    tweens.from(*title, STEP, {{&title->alpha, 0}, {&title->y, -200}});
  }
  showRewards(under + 50, middle);
}

void RewardPanelEgl::flyGift(Point middle) {
  auto reward = argsOf<LoopReward>(initObj);
  auto gift = LoopParts::clip("Gift" + std::to_string(reward.giftBoxNo));
  if (!gift) return;
  add(gift);
  gift->playOnce({}, false);
  gift->x = middle.x, gift->y = middle.y;
  Point from = fromStage(reward.gp);
  machine().tweens.from(*gift, STEP,
                        {{&gift->x, from.x}, {&gift->y, from.y}, {&gift->scaleX, 0.1}, {&gift->scaleY, 0.1}});
  Context::soundsManager().playSound("eglReachBox");
  machine().tweens.after(0.7, {*this, [] { Context::soundsManager().playSound("eglOpenBox"); }});
}

void RewardPanelEgl::showRewards(double y, Point from) {
  constexpr double spacing = 100;
  auto row = add(RewardHolder::createRewards(Context::endGameLoopModel().levelRewards(), spacing));
  row->x = from.x, row->y = y;
  machine().tweens.from(*row, STEP, {{&row->y, from.y}, {&row->scaleX, 0}, {&row->scaleY, 0}},
                        {.delay = 1.5});
}

void RewardPanelEgl::showClaimButton() {
  _claimButton->visible(true);
  machine().tweens.from(*_claimButton, STEP, {{&_claimButton->alpha, 0}});
  machine().clock.after(Context::endGameLoopModel().autoCloseTime, {*this, [this] { onClaim(); }});
}

// By a press or by the timer, whichever comes first.
void RewardPanelEgl::onClaim() {
  if (!_claimButton->isEnabled()) return;
  _claimButton->isEnabled(false);
  Context::dispatcher()->send(GameEvent::END_GAME_LOOP);
  close();
}

}  // namespace game
