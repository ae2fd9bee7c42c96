#include "stage/audio.hpp"

#include <SDL.h>
#include <SDL_mixer.h>

namespace stage {

namespace {
constexpr int voiceChannel = 0, channels = 16, forEver = -1, anyChannel = -1;
constexpr int fadeIn = 400;  // ms
}  // namespace

Mixer::Mixer() {
  constexpr int rate = 44100, stereo = 2, buffer = 1024;
  if (SDL_InitSubSystem(SDL_INIT_AUDIO)) return;
  open_ = Mix_OpenAudio(rate, MIX_DEFAULT_FORMAT, stereo, buffer) == 0;
  if (!open_) return;
  Mix_AllocateChannels(channels);
  Mix_ReserveChannels(voiceChannel + 1);
}

Mixer::~Mixer() {
  if (open_) {
    stopMusic();
    Mix_HaltChannel(anyChannel);
    for (auto& [file, sound] : chunks_) Mix_FreeChunk(sound);
    Mix_CloseAudio();
    Mix_Quit();
  }
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void Mixer::playMusic(const File& file) {
  stopMusic();
  Mix_Music* music = open_ ? Mix_LoadMUS(file.string().c_str()) : nullptr;
  if (!music) return;
  music_ = std::shared_ptr<Mix_Music>(music, Mix_FreeMusic);
  Mix_FadeInMusic(music, forEver, fadeIn);
}

void Mixer::stopMusic() {
  if (open_) Mix_HaltMusic();
  music_.reset();
}

Mix_Chunk* Mixer::chunk(const File& file) {
  if (!open_) return nullptr;
  auto [place, isNew] = chunks_.try_emplace(file);
  if (isNew) place->second = Mix_LoadWAV(file.string().c_str());
  return place->second;
}

void Mixer::playVoice(const File& file) {
  stopVoice();
  if (Mix_Chunk* sound = chunk(file)) Mix_PlayChannel(voiceChannel, sound, 0);
}

void Mixer::stopVoice() {
  if (open_) Mix_HaltChannel(voiceChannel);
}

void Mixer::playEffect(const File& file) {
  if (Mix_Chunk* sound = chunk(file)) Mix_PlayChannel(anyChannel, sound, 0);
}

}  // namespace stage
