#include "realm/throne/decrees/decree.hpp"

#include "base/lists.hpp"
#include "realm/throne/decrees/catalogue.hpp"
#include "realm/world/common/reports.hpp"
#include "store/story.hpp"

namespace {

// In the order of DecreeKind; the edicts have a table of their own.
constexpr Decree (*decrees[])() = {rewardDecree,       demotionDecree,  ennoblementDecree, talentSearchDecree,
                                   militaryPostDecree, prisonerDecree,  fusionDecree,      vassalDecree,
                                   annexationDecree,   expeditionDecree};
static_assert(std::size(decrees) == static_cast<std::size_t>(DecreeKind::edict));

void dropFollowers(Motion& motion, const Decree& decree, int changed) {
  for (int choice = 0; choice < std::ssize(decree.choices); ++choice) {
    if (decree.choices[choice].follows != changed) continue;
    motion.chosen[choice].clear();
    dropFollowers(motion, decree, choice);
  }
}

std::string firstMissing(const Motion& motion, const Decree& decree, int count) {
  for (int index = 0; index < count; ++index) {
    const DecreeChoice& choice = decree.choices[index];
    if (!motion.has(index) && !choice.missing.empty() && (!choice.applies || choice.applies(motion)))
      return choice.missing;
  }
  return "";
}

}  // namespace

Influence Motion::lord(int choice) const { return story().influences[pick(choice).id]; }
City Motion::city(int choice) const { return story().cities[pick(choice).id]; }
Hero Motion::hero(int choice) const { return story().heroes[pick(choice).id]; }

Decree describeDecree(const Motion& motion) {
  return motion.kind == DecreeKind::edict ? describeEdict(motion) : decrees[static_cast<std::size_t>(motion.kind)]();
}

std::vector<Hero> getFreeProposers(const DecreeSitting& sitting) {
  return filtered(sitting.proposers, [](Hero hero) { return hero && !hero->isAction; });
}

void chooseProposer(Motion& motion, Hero proposer) {
  motion.proposer = proposer;
  dropFollowers(motion, describeDecree(motion), DecreeChoice::proposer);
}

void chooseForDecree(Motion& motion, int choice, DecreeOffers picks) {
  dropFollowers(motion, describeDecree(motion), choice);
  std::erase_if(picks, [](const DecreeOffer& pick) { return !pick.unfit.empty(); });
  motion.chosen[choice] = std::move(picks);
}

std::string whyNotMoved(const Motion& motion) {
  const Decree decree = describeDecree(motion);
  if (std::string missing = firstMissing(motion, decree, decree.askedBeforeProposer); !missing.empty()) return missing;
  if (!motion.proposer || motion.proposer->isAction) return "请选择提案人。";
  if (std::string missing = firstMissing(motion, decree, static_cast<int>(decree.choices.size())); !missing.empty())
    return missing;
  return decree.why ? decree.why(motion) : "";
}

Enactment issueDecree(const Motion& motion) {
  if (std::string refusal = whyNotMoved(motion); !refusal.empty()) return {.notice = refusal};
  motion.proposer.edit().isAction = 1;
  Enactment enactment = describeDecree(motion).apply(motion);
  enactment.done = true;
  if (motion.kind != DecreeKind::edict && !enactment.notice.empty())
    addMutingInfo(motion.story(), {enactment.notice, noteTopic::throne});
  return enactment;
}
