#include "screens/games/saving.hpp"

#include "base/text.hpp"
#include "screens/global/global.hpp"
#include "screens/global/messages.hpp"
#include "store/file.hpp"
#include "store/table_file.hpp"

namespace {

// Between two spells of work, in ms, by the player's SaveSpeed.
double pauseOf(int speed) { return speed == 1 ? 20 : speed == 3 ? 2 : 10; }

class Saving : public stage::Node {
 public:
  Saving(std::filesystem::path file, std::function<void(bool)> done)
      : steps_(saveStory(*story_, std::move(file), error_, global().myMember.MemberSecretCode())),
        done_(std::move(done)) {}

  void work() {
    constexpr std::chrono::milliseconds budget(10);
    if (workFor(steps_, budget) != Steps::finished) return setLoadingText(std::string(steps_.text()));
    const stage::Ref self = shared_from_this();
    remove();
    closeLoading();
    const std::string reason = ReplaceAll(error_, savingFailed, "");  // a full disk, a folder that is not his
    alert(error_.empty() ? "存档已完成。" : "存档失败，原有存档未变。" + reason);
    done_(error_.empty());
  }

 private:
  const std::shared_ptr<StoryInfo> story_ = global().dataStoryInfo;
  std::string error_;
  Steps steps_;
  std::function<void(bool)> done_;
};

}  // namespace

void saveGame(std::filesystem::path file, std::function<void(bool)> done) {
  auto& saving = global().ctrlContainer.make<Saving>(std::move(file), std::move(done));
  global().myStage.clock.every(saving, pauseOf(global().myMember.SaveSpeed), [&saving] { saving.work(); });
  setLoadingText("正在保存...");
}
