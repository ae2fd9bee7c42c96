#pragma once
// Sound: one music, one voice, and effects that overlap. Files are Ogg Vorbis; one that is missing plays nothing.
#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <vector>

struct Mix_Chunk;

namespace stage {

class Audio {
 public:
  using File = std::filesystem::path;
  virtual ~Audio() = default;
  virtual void playMusic(const File& file) = 0;  // from its beginning, again and again, in place of the present one
  virtual void stopMusic() = 0;
  virtual void playVoice(const File& file) = 0;  // in place of the present one
  virtual void stopVoice() = 0;
  virtual void playEffect(const File& file) = 0;
};

// Only notes what would be heard, by the bare names of the files.
class SilentAudio : public Audio {
 public:
  std::string music, voice;
  std::vector<std::string> effects;

  void playMusic(const File& file) override { music = file.stem().string(); }
  void stopMusic() override { music.clear(); }
  void playVoice(const File& file) override { voice = file.stem().string(); }
  void stopVoice() override { voice.clear(); }
  void playEffect(const File& file) override { effects.push_back(file.stem().string()); }
};

// The loudspeaker. On a machine without one it stays silent.
class Mixer : public Audio {
 public:
  Mixer();
  ~Mixer() override;
  Mixer(const Mixer&) = delete;

  void playMusic(const File& file) override;
  void stopMusic() override;
  void playVoice(const File& file) override;
  void stopVoice() override;
  void playEffect(const File& file) override;

 private:
  Mix_Chunk* chunk(const File& file);
  bool open_ = false;
  std::shared_ptr<void> music_;        // streamed from its file while it plays
  std::map<File, Mix_Chunk*> chunks_;  // short sounds, decoded once
};

}  // namespace stage
