#include "pack/tool/sound/Sounds.h"

#include <cstdlib>
#include <sstream>

#include "pack/tool/Parallel.h"
#include "pack/tool/art/Pictures.h"
#include "pack/tool/sound/Ogg.h"
#include "pack/tool/sound/Recipes.h"
#include "platform/base/Zip.h"

namespace game {
namespace {

struct Listed {
  std::string name;
  bool music, loop;
  double seconds;
};

// Columns: id, kind, seconds, looped, and more that others read.
std::vector<Listed> readTable(const std::string& text) {
  std::vector<Listed> out;
  std::istringstream lines(text);
  std::string line, names, kind, seconds, looped;
  std::getline(lines, line);
  while (std::getline(lines, line)) {
    std::istringstream cells(line);
    cells >> names >> kind >> seconds >> looped;
    for (const std::string& name : writtenOut(names))
      out.push_back({name, kind == "music", looped == "yes", std::strtod(seconds.c_str(), nullptr)});
  }
  return out;
}

Recipes allRecipes() {
  Recipes all = music();
  for (Recipes part : {screenSounds(), boardSounds(), obstacleSounds(), creatureSounds()}) all.merge(part);
  return all;
}

platform::Bytes make(const Listed& sound, const Recipes& recipes) {
  Mix mix(sound.seconds, sound.loop);
  recipes.at(sound.name)(mix);
  mix.finish(sound.music ? musicLoudness : effectLoudness);
  return writeOgg(mix);
}

}  // namespace

void bakeSounds(const Path& pack, Baked& baked, Report& report) {
  Path table = pack / "sounds.tsv";
  std::vector<Path> sources = filesBelow(pack / "tool/sound");
  sources.push_back(table);
  std::string key = Key().addFiles(sources).text();
  if (baked.current("sounds", key)) return;

  auto text = readFile(table);
  if (!text) return report.fault(text.error());
  std::vector<Listed> sounds = readTable(*text);
  Recipes recipes = allRecipes();
  std::erase_if(sounds, [&](const Listed& sound) {
    if (!recipes.contains(sound.name)) report.fault("sounds.tsv: nothing makes the sound " + sound.name);
    return !recipes.contains(sound.name);
  });

  std::vector<platform::Bytes> made(sounds.size());
  parallel(sounds.size(), [&](size_t i) { made[i] = make(sounds[i], recipes); });

  std::vector<std::pair<std::string, platform::Bytes>> effects;
  auto write = [&](const std::string& name, const platform::Bytes& bytes) {
    std::string_view text = platform::asText(bytes);
    auto done = baked.write("sounds", Path("sounds") / name, text);
    if (!done) report.fault(done.error());
  };
  for (size_t i = 0; i < sounds.size(); ++i) {
    if (sounds[i].music)
      write("music/" + sounds[i].name + ".ogg", made[i]);
    else
      effects.emplace_back(sounds[i].name + ".ogg", std::move(made[i]));
  }
  write("Sounds.zip", platform::writeZip(effects));
  baked.done("sounds", key);
}

}  // namespace game
