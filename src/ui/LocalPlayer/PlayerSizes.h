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
    QToolButton* const m_pBtnCIF;
    QToolButton* const m_pBtn4CIF;
    QToolButton* const m_pMaxBtn;
    QToolButton* const m_pNormalBtn;
    SizeMode m_nSizeMode = Cif;
    QPoint m_ptNormalPos;
};
