#pragma once

#include "SentrelPlayWindow/ptz/PatrolRoute.h"
#include "SentrelPlayWindow/ptz/PTZTab.h"

#include <functional>

class CPTZPresetTab;
class QComboBox;

namespace SentrelGUIToolkit {
class CTableWidget;
}

// The patrol routes of a panel's camera. The table shows what the camera holds, and a last row that adds a point.
class CPTZPatrolTab : public CPTZTab {
    Q_OBJECT

public:
    CPTZPatrolTab(CPTZCommandHelper& commands, QWidget& panel, const CPTZPresetTab& presets, bool fishEye);

    // After a change of the camera; empties the table and reads nothing.
    void FillPatrolRoutes(const CapabilitySet::Patrol& ability);
    // The table is empty until the camera has answered; then that row is the current one.
    void RefreshPatrolTable(int currentRow = 0);
    bool RunRoute(int route);

private:
    void OfferRoutes(const CapabilitySet::MinMaxElement& routes);
    void ShowRoute();
    void OnClickBtnPatrolStop();
    void OnPatrolTableClicked(const QModelIndex& index);
    void AddPatrolPoint();
    void ModifyPatrolPoint(int row);
    void DeletePatrolPoint(int row);
    std::optional<PatrolPoint> EditPatrolPoint(const QString& title, const std::optional<PatrolPoint>& point);
    void ChangeRoute(std::function<bool(CPTZErrand&)> change, int row);
    bool IsPointRow(int row) const;
    int GetRoute() const;

    const CPTZPresetTab& m_presets;
    const bool m_isFishEye;
    QComboBox* m_patrolBox;
    SentrelGUIToolkit::CTableWidget* m_patrolTable;
    CapabilitySet::Patrol m_ability;
    std::optional<CPatrolRoute> m_route; // nothing while it is not known what the camera holds
    unsigned m_reading = 0; // the number of the last one; only its answer counts
};
