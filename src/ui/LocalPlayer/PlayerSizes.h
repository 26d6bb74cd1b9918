#pragma once

#include <QObject>
#include <QPoint>

class QToolButton;

namespace SentrelGUIToolkit {
class CBaseDialog;
}

// The size and place of the player's window, and the four buttons of its title bar that choose them.
class CPlayerSizes : public QObject {
    Q_OBJECT

public:
    enum SizeMode { Cif, FourCif };

    // Begins at CIF in the middle of the screen.
    explicit CPlayerSizes(SentrelGUIToolkit::CBaseDialog& window);

    void ResizeForMode(SizeMode mode);

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    QToolButton* AddButton(const char* name, const QSize& size, const QString& tip);
    void OnShowMax();
    void OnShowNormal();
    void SetMaximizedLook(bool maximized);
    void KeepPlace();

    SentrelGUIToolkit::CBaseDialog& m_window;
    QToolButton* const m_cifButton;
    QToolButton* const m_fourCifButton;
    QToolButton* const m_maxButton;
    QToolButton* const m_normalButton;
    SizeMode m_sizeMode = Cif;
    QPoint m_normalPos;
};
