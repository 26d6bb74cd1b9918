#pragma once

#include "CapabilitySet/PTZAbility.h"

#include <QWidget>

class CPTZCommandHelper;
class QDialog;

// What the three tabs of a PTZ panel have in common.
class CPTZTab : public QWidget {
    Q_OBJECT

protected:
    CPTZTab(CPTZCommandHelper& commands, QWidget& panel);

    // To the right of the panel, or to its left when the screen ends there.
    void MoveBesidePanel(QDialog& dialog) const;
    // From its minimum to its maximum, as far as a list can offer them.
    static QList<int> NumbersOf(const CapabilitySet::MinMaxElement& range);

    CPTZCommandHelper& m_commands;
    QWidget& m_panel; // the parent of all dialogs: it closes them when its camera goes
};
