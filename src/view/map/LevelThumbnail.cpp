#include "view/map/LevelThumbnail.h"

#include <algorithm>

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "core/managers/LayoutManager.h"
#include "core/utils/AlignUtil.h"
#include "core/utils/ArrayUtil.h"
#include "core/utils/MathUtil.h"
#include "model/LevelsModel.h"
#include "model/Serializer.h"
#include "platform/Machine.h"
#include "platform/display/Canvas.h"
#include "view/game/elements/Gem.h"

using namespace platform;
using core::MathUtil;

namespace game {
namespace {

using S = Serializer;

constexpr double GAP = 5;
constexpr double LARGE = 2.1;  // slots: the side of a piece that covers two

// Of several codes in a slot, the first one here is shown.
constexpr std::pair<S::Code, const char*> PICTURES[] = {{S::WATER_BUCKET, "waterBucket"},
                                                        {S::TOADSTOOL, "toadstool"},
                                                        {S::BLOCKER, "blocker"},
                                                        {S::STONE, "stone1"},
                                                        {S::MUSHROOM, "mushroom3"},
                                                        {S::BLUEBERRY, "blueberry"},
                                                        {S::TORTOISE, "tortoise2"},
                                                        {S::TORTOISE_NEST, "tortoisenest"},
                                                        {S::BULL, "bull"},
                                                        {S::SPITTER, "spitter1"},
                                                        {S::SILVER_COIN, "silverc"},
                                                        {S::GOLDEN_COIN, "goldc"},
                                                        {S::CAGE, "cage3"},
                                                        {S::CAGE_D, "caged3"},
                                                        {S::PIG, "pig"},
                                                        {S::MOLE, "mole"},
                                                        {S::DOUBLE_STONE, "stone2"},
                                                        {S::TRIPLE_STONE, "stone3"},
                                                        {S::QUAD_STONE, "stone4"},
                                                        {S::QUINT_STONE, "stone5"},
                                                        {S::VIRUS_GENERATOR, "virusGenerator"},
                                                        {S::VIRUS, "virus"},
                                                        {S::VDOLL, "vodoo"},
                                                        {S::MINION, "minion"},
                                                        {S::MINION_GENERATOR, "minionGenerator"},
                                                        {S::MOVES_BOMB, "movesBomb"},  // with a colour
                                                        {S::MAGIC_BALL, "magicBall"},  // with a colour
                                                        {S::BOSS, "boss"},
                                                        {S::COLOR_BASKET, "cbasket"},
                                                        {S::WBUCKET, "wbucket"},
                                                        {S::COLOR_BASKET_SMALL, "cbasketsmall"}};
constexpr std::pair<S::Code, const char*> COVERS[] = {
    {S::LOCKED, "locked"}, {S::DOUBLE_LOCKED, "doubleLocked"}, {S::ICED, "iced"}};

struct Piece {
  std::string picture;  // empty: none
  double across = 1, down = 1, coverDown = 1;
};

// A piece of several slots is drawn by its upper left one.
Piece pieceAt(const Grid<SlotVO>& layout, Slot at, int color) {
  const SlotVO& slot = layout.get(at.row, at.column);
  for (auto [code, picture] : PICTURES) {
    if (!slot.has(code)) continue;
    bool isRight = layout.get(at.row, at.column + 1).has(code),
         isBelow = layout.get(at.row + 1, at.column).has(code);
    if (code == S::MOVES_BOMB || code == S::MAGIC_BALL) return {picture + std::to_string(color)};
    if (code == S::BOSS || code == S::COLOR_BASKET)
      return isRight && isBelow ? Piece{picture, LARGE, LARGE, LARGE} : Piece();
    if (code == S::WBUCKET) return isBelow ? Piece{picture, 1, LARGE} : Piece();
    return {picture};
  }
  return {slot.isGem() ? "gem" + std::to_string(color) : ""};
}

}  // namespace

void LevelThumbnail::update(int levelNo) {
  if (std::exchange(_restored, machine().renderer->restored) != _restored) _cache.clear();
  auto level = Context::levelsModel().getLevel(levelNo);
  if (!level) return;
  if (!_cache.contains(levelNo)) {
    _cache[levelNo] = generateThumbnail(*level);
    if (_cache.size() > MAX_CACHE_SIZE) freeCache(levelNo);
  }
  if (!_image) _image = add(make<Image>());
  _image->region(_cache[levelNo], false);
}

Region LevelThumbnail::generateThumbnail(const LevelVO& level) {
  Point size = Gem::GEM_SLOT_SIZE;
  auto drawing = make<Container>();
  for (Slot at : slotsOf(level.layout)) {
    const SlotVO& slot = level.layout.get(at.row, at.column);
    if (!slot.exists()) continue;
    auto draw = [&](const std::string& name, double across, double down) {
      auto image = drawing->add(make<Image>(Context::assetsManager().getTexture("thumbnail/mini" + name)));
      image->x = at.column * (size.x + GAP), image->y = at.row * (size.y + GAP);
      image->width(across * size.x), image->height(down * size.y);
    };
    Piece piece = pieceAt(level.layout, at, core::ArrayUtil::getRandomElement(level.colors));
    if (!piece.picture.empty()) draw(piece.picture, piece.across, piece.down);
    auto cover = std::ranges::find_if(COVERS, [&](auto& cover) { return slot.has(cover.first); });
    if (cover != std::end(COVERS)) draw(cover->second, piece.across, piece.coverDown);
  }
  Rect box = core::LayoutManager::askRectangle("LevelToolTip.levelThumbnail").value_or(Rect());
  core::AlignUtil::fit(Rect{0, 0, box.width, box.height}, *drawing);
  Canvas canvas(box.width, box.height);
  canvas.draw(*drawing, drawing->matrix());
  return canvas.region();
}

void LevelThumbnail::freeCache(int except) {
  auto gone = std::next(_cache.begin(), MathUtil::randomInt(0, int(_cache.size()) - 2));
  if (gone->first == except) gone = std::prev(_cache.end());
  _cache.erase(gone);
}

}  // namespace game
