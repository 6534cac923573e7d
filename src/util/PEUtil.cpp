#include "util/PEUtil.h"

#include <map>

#include "controller/Context.h"
#include "core/managers/AssetsManager.h"
#include "platform/Machine.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"

using namespace platform;

namespace game {
namespace {

ParticleDefinition read(const std::string& pex) {
  core::AssetsManager& assets = Context::assetsManager();
  auto loaded = assets.loadNow("." + pex);
  const FileBytes* bytes = loaded ? assets.getByteArray(AssetStore::nameOf(pex)) : nullptr;
  auto description = bytes ? parseJson(bytes->text()) : Result<Value>(Error{loaded.error()});
  if (description) return ParticleDefinition::read(*description);
  log(Level::error, "particles", pex + ": " + description.error());
  return {.max = 0};
}

const ParticleDefinition& definition(const std::string& pex) {
  static std::map<std::string, ParticleDefinition> known;
  auto found = known.find(pex);
  return found != known.end() ? found->second : known.emplace(pex, read(pex)).first->second;
}

}  // namespace

std::shared_ptr<Particles> PEUtil::show(Container& parent, const std::string& pex, Region texture,
                                        double duration, Point at, bool faded, double delay) {
  auto ps = parent.add(make<Particles>(definition(pex), std::move(texture)));
  ps->x = at.x, ps->y = at.y;
  std::erase_if(_pss, [](const auto& old) { return old.expired(); });
  _pss.push_back(ps);

  Tweens& tweens = machine().tweens;
  tweens.after(delay, {*ps, [&ps = *ps, duration] { ps.start(duration); }});
  double end = delay + duration;
  if (faded) {
    ps->alpha = 0;
    tweens.to(*ps, FADE_IN_TIME, {{&ps->alpha, 1}}, {.delay = delay});
    end += FADE_IN_TIME;
  }
  if (duration >= 0) tweens.after(end, {*ps, [&ps = *ps, faded] { cleanPS(&ps, faded); }});
  return ps;
}

void PEUtil::cleanPS(Particles* ps, bool faded) {
  if (!ps || ps->disposed()) return;
  machine().tweens.killAll(*ps);
  if (!faded) return ps->dispose();
  machine().tweens.to(*ps, FADE_OUT_TIME, {{&ps->alpha, 0}}, {.done = {*ps, [ps] { ps->dispose(); }}});
}

void PEUtil::cleanAllCurrent(bool faded) {
  for (const auto& ps : std::exchange(_pss, {})) cleanPS(ps.lock().get(), faded);
}

}  // namespace game
