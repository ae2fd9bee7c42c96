#include "stage/mixer.hpp"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <cstdlib>
#include <span>

namespace stage {

namespace {

constexpr int rate = 44100, stereo = 2;
constexpr int voiceChannel = 0, channels = 16, forEver = -1, anyChannel = -1;
constexpr int fade = 300;  // ms

// Files are as loud as each can be on its own. These leave room for a siege: music 6 dB lower, all else 3.
constexpr int musicVolume = MIX_MAX_VOLUME / 2, effectVolume = MIX_MAX_VOLUME * 71 / 100;

// ms until its loudest moment.
double peakOf(const Mix_Chunk& sound) {
  const std::span samples(reinterpret_cast<const Sint16*>(sound.abuf), sound.alen / sizeof(Sint16));
  const auto highest = std::ranges::max_element(samples, {}, [](Sint16 sample) { return std::abs(int(sample)); });
  return double(highest - samples.begin()) / stereo / rate * 1000;
}

}  // namespace

Mixer::Mixer() {
  constexpr int buffer = 1024, asAsked = 0;
  if (SDL_InitSubSystem(SDL_INIT_AUDIO)) return;
  open_ = Mix_OpenAudioDevice(rate, AUDIO_S16SYS, stereo, buffer, nullptr, asAsked) == 0;
  if (!open_) return;
  Mix_AllocateChannels(channels);
  Mix_ReserveChannels(voiceChannel + 1);
  Mix_Volume(anyChannel, effectVolume);
  Mix_VolumeMusic(musicVolume);
}

Mixer::~Mixer() {
  if (open_) {
    Mix_HaltMusic();
    music_.reset();
    Mix_HaltChannel(anyChannel);
    for (auto& [file, effect] : effects_) Mix_FreeChunk(effect.sound);
    Mix_CloseAudio();
    Mix_Quit();
  }
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

// ---- music

void Mixer::playMusic(const File& file) {
  wanted_ = file;
  if (playing_ != wanted_) fadeOut();
}

void Mixer::stopMusic() {
  wanted_.clear();
  fadeOut();
  places_.clear();
}

void Mixer::fadeOut() {
  if (playing_.empty()) return;
  places_[playing_] = std::max(0., Mix_GetMusicPosition(static_cast<Mix_Music*>(music_.get())));
  playing_.clear();
  Mix_FadeOutMusic(fade);
}

void Mixer::follow(bool isSeen) {
  if (!open_) return;
  isSeen ? Mix_ResumeMusic() : Mix_PauseMusic();
  if (!isSeen || playing_ == wanted_ || Mix_PlayingMusic()) return;
  Mix_Music* music = Mix_LoadMUS(wanted_.string().c_str());
  music_ = std::shared_ptr<Mix_Music>(music, Mix_FreeMusic);
  playing_ = wanted_;
  if (music) Mix_FadeInMusicPos(music, forEver, fade, places_[playing_]);
}

// ---- effects and voices

const Mixer::Effect& Mixer::effect(const File& file) {
  const auto [place, isNew] = effects_.try_emplace(file);
  Effect& effect = place->second;
  if (isNew && open_) effect.sound = Mix_LoadWAV(file.string().c_str());
  if (isNew && effect.sound) effect.blow = peakOf(*effect.sound);
  return effect;
}

void Mixer::playVoice(const File& file) {
  stopVoice();
  if (Mix_Chunk* sound = effect(file).sound) Mix_PlayChannel(voiceChannel, sound, 0);
}

void Mixer::stopVoice() {
  if (open_) Mix_HaltChannel(voiceChannel);
}

void Mixer::playEffect(const File& file) {
  if (Mix_Chunk* sound = effect(file).sound) Mix_PlayChannel(anyChannel, sound, 0);
}

double Mixer::blowOf(const File& file) { return effect(file).blow; }

}  // namespace stage
