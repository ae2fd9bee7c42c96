#pragma once
// The ruler sits in judgement on one of his own officers.
#include <span>

#include "store/records.hpp"

// Its own officers in its own prisons.
std::vector<Hero> getDefendants(Influence faction);
double getMonthsInPrison(Hero prisoner);

// What he says for himself, by his quality and by what is known against him; "" for one without a quality.
std::string getPlea(Hero prisoner);
// The nine offices whose holders are heard, and the lines of which such a holder says one.
std::span<const Id> getJudicialOffices();
std::span<const char* const> getOpinions(Hero prisoner, Hero adviser);

enum class Sentence { execution, exile, reinstatement };
// Reinstating jails the accuser, who must be at hand for that. "": it can be passed.
std::string whyNotSentence(Hero prisoner, Sentence sentence);
// Carries it out and tells of it. The faction's officers take it to heart, each after his kind.
std::string passSentence(Hero prisoner, Sentence sentence);
