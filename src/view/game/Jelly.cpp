/*
 * Shows one cover of a slot and takes it off layer by layer. clear turns a double kind into its
 * single one, which stays, and marks other kinds as removed before they dispose themselves. A
 * single timer, _idle, starts the wobble, and the wobble sets the timer anew, until the cover is
 * removed.
 */
#include "view/game/Jelly.h"

#include "controller/Context.h"
#include "controller/SetupMap.h"
#include "core/managers/SoundsManager.h"
#include "core/utils/AlignUtil.h"
#include "core/utils/DisplayUtil.h"
#include "core/utils/MathUtil.h"
#include "model/GameModel.h"
#include "model/RigModel.h"
#include "view/game/systems/BoardUtils.h"

using namespace platform;

namespace game {
namespace {

Point middle() { return Gem::GEM_SLOT_SIZE * 0.5; }

// With the pivot in the middle, the wobble and the break clips stay centred on the slot.
void centre(Node& node) {
  core::AlignUtil::pivotCenter(node, false);
  node.x = middle().x, node.y = middle().y;
}

}  // namespace

void Jelly::made() {
  Container::made();
  x = column * Gem::GEM_SLOT_SIZE.x;
  y = row * Gem::GEM_SLOT_SIZE.y;
  _image = add(make<Image>());
  if (SetupMap::DEBUG_RIG_SYSTEM)
    _txtMatches =
        add(core::DisplayUtil::createTextField("Verdana", 18, 0xff0000, 60, 24, {}, Align::left, true));
  type(_type);
  // The first wait starts at 0 so that covers made together don't all wobble at once; later waits
  // are 14 to 24.
  waitForIdle(0, 14);
}

void Jelly::type(std::string_view value) {
  _type = value;
  _image->region(BoardUtils::instance->getCTexture("gems/" + _type), false);
  centre(*_image);
}

Point Jelly::pos() const { return toStage(middle()); }

void Jelly::clear() {
  bool isWater = _type == WATER_SPOT_TYPE, isJelly = _type == JELLY_TYPE || _type == DOUBLE_JELLY_TYPE;
  // Played before type() changes _type, so a double jelly sounds as the double kind.
  if (!isWater) Context::soundsManager().playSound(isJelly ? _type : "slimeBreak");
  if (_type == DOUBLE_JELLY_TYPE) {
    type(JELLY_TYPE);
    // The single jelly stays hidden until the break clip has ended. Slime stays visible under its
    // clip.
    _image->visible(false);
    playBreak("gems/doubleJellyBreak00", {*this, [this] { _image->visible(true); }});
    idle();
  } else if (_type == DOUBLE_SLIME_TYPE) {
    type(SLIME_TYPE);
    playBreak("gems/doubleSlimeBreak00", {});
    idle();
  } else {
    // Set before the clip plays: removed() is already true while the splash runs, and a waiting
    // timer starts no wobble.
    _removed = true;
    _image->visible(false);
    if (isJelly) return dispose();
    playBreak(isWater ? "gems/waterSplash00" : "gems/slimeBreak00", {*this, [this] { dispose(); }});
  }
}

void Jelly::playBreak(std::string_view frames, Call<> onComplete) {
  auto clip = add(make<MovieClip>(BoardUtils::instance->getCTextures(frames), 18));
  // Added again after the clip, to lie above it.
  if (_txtMatches) add(_txtMatches);
  centre(*clip);
  core::DisplayUtil::playAndDispose(*clip, onComplete);
}

// Now and then it wobbles.
void Jelly::idle() {
  auto wobble = std::make_shared<Sequence>(machine().tweens, *_image);
  for (auto [across, down] : {Point{1, 0.9}, {0.9, 1}, {1, 1}})
    wobble->then(*_image, 0.33, {{&_image->scaleX, across}, {&_image->scaleY, down}});
  wobble->play();
  waitForIdle(14, 24);
}

void Jelly::waitForIdle(double from, double to) {
  // clear calls idle while a timer may still be waiting; without the kill two chains of wobbles
  // would run side by side.
  if (_idle) _idle->kill();
  _idle = machine().tweens.after(core::MathUtil::randomNumber(from, to), {*this, [this] {
                                                                            if (!_removed) idle();
                                                                          }});
}

void Jelly::requiredMatchesAll(double value) {
  // 2.347 becomes 234 and then 2.34.
  _requiredMatchesAll = toInt32(value * 100) / 100.0;
  bool isSteered = !RigModel::isOff();
  if (_txtMatches && (isSteered || Context::gameModel().movesLeft() == 0))
    _txtMatches->text(_requiredMatchesAll > 0 ? numberToText(_requiredMatchesAll) : "");
}

}  // namespace game
