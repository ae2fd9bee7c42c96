#pragma once
#include "store/records.hpp"

// What it lacks for the state examinations: the rank, a hall, three whole regions. "" when it has all.
std::string whyNoExaminations(Influence faction);

// The faction opens them, if it still lacks nothing.
struct ExaminationPlan {
  Id influence;
  static void fields(Fields& f);
};
void refreshInfluenceExamination(Action action);
