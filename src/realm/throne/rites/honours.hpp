#pragma once
// New year's gifts for governors and commanders: ten of a good that the man likes, and merit by his record.
#include "realm/throne/council/meeting.hpp"
#include "realm/throne/rites/service_records.hpp"

struct Honour {
  struct Share {
    Hero hero;
    double merit;
  };
  Hero receiver;
  Army army;  // none: he is a governor
  std::vector<Share> shares;
};
Honour getHonour(const GovernorRecord& record);
Honour getHonour(Army army);
// In the month of honours, once a meeting.
bool isHonourDue(const Meeting& meeting, const Honour& honour);

struct NewYearGift {
  Honour honour;
  Id good;  // none: nothing can be given
};
// Draws the good.
NewYearGift chooseGift(const Meeting& meeting, const Honour& honour);
// Whether to give it; without a good, why that cannot be.
std::string getGiftQuestion(const NewYearGift& gift);
// Gives the receiver's thanks.
std::string giveGift(Meeting& meeting, const NewYearGift& gift);

struct GiftRound {
  std::vector<NewYearGift> gifts;
  std::string remark;  // on those who go without; "" when nobody does
};
// For all who are due, in their order, as far as the goods go.
GiftRound planGifts(const Meeting& meeting, const std::vector<Honour>& honours);
// Gives the account of it, a line for each.
std::string giveGifts(Meeting& meeting, const GiftRound& round);
