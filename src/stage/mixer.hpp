#pragma once
#include <map>
#include <memory>

#include "stage/audio.hpp"

struct Mix_Chunk;

namespace stage {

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
  double blowOf(const File& effect) override;

  // With every frame: begins the next music when the last has faded out, and lets it rest while nobody sees the game.
  void follow(bool isSeen);

 private:
  struct Effect {
    Mix_Chunk* sound = nullptr;
    double blow = 0;
  };
  const Effect& effect(const File& file);
  void fadeOut();

  bool open_ = false;
  std::shared_ptr<void> music_;     // streamed from its file while it plays
  File wanted_, playing_;           // the latter is empty from the moment that it fades out
  std::map<File, double> places_;   // s, where each music was left
  std::map<File, Effect> effects_;  // decoded once
};

}  // namespace stage
