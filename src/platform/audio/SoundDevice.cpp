#include "platform/audio/SoundDevice.h"

#include <SDL.h>
#ifndef __EMSCRIPTEN__
#include <dlfcn.h>
#endif

#include "platform/base/Log.h"

namespace platform {
namespace {

// A page mixes between its frames, so it needs more in hand.
#ifdef __EMSCRIPTEN__
constexpr int buffered = 2048;
void quietDriver() {}
#else
constexpr int buffered = 1024;

void ignore(const char*, int, const char*, int, const char*, ...) {}

// ALSA complains at length on the error stream; one line of ours says it all.
void quietDriver() {
  void* alsa = dlopen("libasound.so.2", RTLD_NOW | RTLD_NOLOAD);
  if (!alsa) return;
  auto set = reinterpret_cast<int (*)(decltype(&ignore))>(dlsym(alsa, "snd_lib_error_set_handler"));
  if (set) set(&ignore);
  dlclose(alsa);
}
#endif

void fill(void* mixer, Uint8* bytes, int size) {
  static_cast<Mixer*>(mixer)->mix({reinterpret_cast<float*>(bytes), size_t(size) / sizeof(float)});
}

}  // namespace

std::unique_ptr<SoundDevice> SoundDevice::open(Mixer& mixer) {
  SDL_AudioSpec spec{};
  spec.freq = OggStream::rate;
  spec.format = AUDIO_F32SYS;
  spec.channels = 2;
  spec.samples = buffered;
  spec.callback = &fill;
  spec.userdata = &mixer;
  bool ready = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0;
  quietDriver();
  SDL_AudioDeviceID device = ready ? SDL_OpenAudioDevice(nullptr, 0, &spec, nullptr, 0) : 0;
  if (!device) {
    log(Level::info, "sound", std::string("no sound device, so the game is silent: ") + SDL_GetError());
    return nullptr;
  }
  SDL_PauseAudioDevice(device, 0);
  return std::unique_ptr<SoundDevice>(new SoundDevice(device));
}

SoundDevice::~SoundDevice() {
  SDL_CloseAudioDevice(_device);
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

}  // namespace platform
