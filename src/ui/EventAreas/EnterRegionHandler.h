#pragma once

#include "ui/EventAreas/RuleHandler.h"

// The regions of intrusion. Four clicks enter the corners of one, and a fifth ends the drawing.
class CEnterRegionHandler : public CRuleHandler {
public:
    void SetRegions(const EventAreaRegions& regions);
    const EventAreaRegions& GetRegions() const { return m_regions; }

    void Draw(QPainter& painter) const override;

private:
    Points GetPoints(int index) const override;
    void SetPoints(int index, const Points& points) override;
    bool IsHit(int index, const QPoint& point) const override;
    void OnDrawMove(const PicturePointStruct& point, bool) override { m_pointer = point; }
    bool OnDrawRelease(const PicturePointStruct& point) override;

    EventAreaRegions m_regions{};
    PicturePointStruct m_pointer{}; // carries the label of a region until that has a corner
};
