#pragma once

#include "ui/EventAreas/EventAreaController.h"

class CEventPlayWindow;
class QAbstractButton;
class QComboBox;

// Joins the video, the combo of numbers and the four tools with which the regions or lines of a camera are edited, one
// at a time.
class CRuleEditor : public QObject {
    Q_OBJECT

public:
    struct Widgets {
        CEventPlayWindow* video;
        QComboBox* ids;
        QAbstractButton *draw, *select, *deleteOne, *deleteAll;
    };

    CRuleEditor(AreaMode mode, const Widgets& widgets, QObject* parent);

    CEventAreaController& GetAreas() const;
    // Offers as many as the device has and can be drawn, and begins with the first.
    void Show(unsigned count);
    void Clear();
    int GetCurrent() const; // below EventAreaCount; 0 also when none is offered

signals:
    void SignalCurrentChanged();
    void SignalCleared();

private:
    void FollowCombo();
    void OnSelectAreaID(int index);

    CEventPlayWindow* const m_video;
    QComboBox* const m_ids;
};
