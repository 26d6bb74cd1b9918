#pragma once

#include "api/PlanTemplates.h"

#include <map>

// The tables PlanTemplate, TemplateDay and TemplatePeriod.
namespace sentrel::PlanTemplateSession {

std::map<int, std::vector<PlanTemplateStruct>> Query(); // by category

// Several changes that are written together or not at all.
void BeginTransaction();
bool Commit();

void UpdateName(const std::string& name, int id);
void ReplacePeriods(const std::vector<TemplatePeriodStruct>& periods, int dayID);

} // namespace sentrel::PlanTemplateSession
