#pragma once
// Sound: one music, one voice, and effects that overlap. Files are Ogg Vorbis; one that is missing plays nothing.
#include <filesystem>
#include <string>
#include <vector>

namespace stage {

class Audio {
 public:
  using File = std::filesystem::path;
  virtual ~Audio() = default;
  virtual void playMusic(const File& file) = 0;  // again and again, in place of the present one, from where it was left
  virtual void stopMusic() = 0;                  // whatever is played next begins anew
  virtual void playVoice(const File& file) = 0;  // in place of the present one
  virtual void stopVoice() = 0;
  virtual void playEffect(const File& file) = 0;
  virtual double blowOf(const File& effect) = 0;  // ms from its beginning until it strikes
};

// Only notes what would be heard, by the bare names of the files.
class SilentAudio : public Audio {
 public:
  std::string music, voice;
  std::vector<std::string> effects;
  double blow = 0;  // of every effect

  void playMusic(const File& file) override { music = file.stem().string(); }
  void stopMusic() override { music.clear(); }
  void playVoice(const File& file) override { voice = file.stem().string(); }
  void stopVoice() override { voice.clear(); }
  void playEffect(const File& file) override { effects.push_back(file.stem().string()); }
  double blowOf(const File&) override { return blow; }
};

}  // namespace stage
