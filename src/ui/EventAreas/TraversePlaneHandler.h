#pragma once

#include "ui/EventAreas/RuleHandler.h"

// The lines whose crossing is an event. One drag draws a line in place of the current one; a click changes nothing.
class CTraversePlaneHandler : public CRuleHandler {
public:
    void SetLines(const EventAreaLines& lines);
    const EventAreaLines& GetLines() const { return m_lines; }
    void SetLineDirection(int direction); // of the current one

    QList<int> Select(const QPoint& point) override; // the current one, also when none was hit
    void Draw(QPainter& painter) const override;

private:
    Points GetPoints(int index) const override;
    void SetPoints(int index, const Points& points) override;
    bool IsHit(int index, const QPoint& point) const override;
    void OnDrawPress(const PicturePointStruct& point) override;
    void OnDrawMove(const PicturePointStruct& point, bool isPressed) override;
    bool OnDrawRelease(const PicturePointStruct& point) override;
    bool IsDrawnTo(const PicturePointStruct& point) const;

    EventAreaLines m_lines{};
    PicturePointStruct m_drawStart{};
    EventAreaLine m_replaced{}; // by the line that is being drawn
};
