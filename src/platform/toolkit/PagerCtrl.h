#pragma once

#include <QFrame>

class QLabel;
class QSpinBox;
class QToolButton;

namespace SentrelGUIToolkit {

// Turns the pages of a list, which count from 1. Without pages it is blank.
class CPagerCtrl : public QFrame {
    Q_OBJECT

public:
    explicit CPagerCtrl(QWidget* parent = nullptr);

    // These tell what the list shows, and send no signal.
    void SetPageCount(int pages);
    void ShowSelectedPage(int page);
    void HideAllPage() { SetPageCount(0); }

signals:
    void SignalShowPage(unsigned int page); // the operator has chosen it

protected:
    void keyPressEvent(QKeyEvent* event) override;

private:
    QToolButton* AddButton(const QString& name, const QString& tip, const std::function<int()>& target);
    void UpdateButtons();

    QWidget* const m_controls;
    QSpinBox* const m_page;
    QLabel* const m_count;
    QList<QToolButton*> m_backward;
    QList<QToolButton*> m_forward;
};

using CPageInfo = CPagerCtrl;

} // namespace SentrelGUIToolkit
