#pragma once

#include "api/PlanTemplates.h"

#include <functional>
#include <map>

namespace sentrel {

// The schedule templates of each category. On the GUI thread alone.
class CPlanTemplateConfig {
public:
    void Load();
    void Unload();

    bool GetTemplates(std::vector<PlanTemplateStruct>& templates, int category) const;

    // Takes the edited list of GetTemplates and writes only what differs. A template whose number or days don't fit
    // ends the save; the ones before it stay saved.
    bool SetTemplates(const std::vector<PlanTemplateStruct>& templates, int category);

    // The number of the first template with these days, or -1.
    int FindTemplate(const PlanTemplateStruct& pattern, int category) const;
    // The same for a device that takes only so many periods a day. The template may have one day more, the holiday.
    int FindTemplateByPrefix(const PlanTemplateStruct& pattern, int category, unsigned maxPeriods) const;

private:
    int Find(int category, const std::function<bool(const PlanTemplateStruct&)>& matches) const;

    std::map<int, std::vector<PlanTemplateStruct>> m_templates;
};

} // namespace sentrel
