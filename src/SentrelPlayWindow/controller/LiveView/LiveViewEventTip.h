#pragma once

#include <QLabel>

// Plain text across the middle of a picture's place. Without word wrap it is one line; its tip has all that doesn't
// fit.
class CLiveViewEventTip : public QLabel {
    Q_OBJECT

public:
    CLiveViewEventTip(int margin, QWidget* parent);

    void SetTipText(const QString& text); // the owner shows the label
    bool HasTip() const { return !m_text.isEmpty(); }
    void ClearTip();
    void UpdateGeometry(); // after the parent's size has changed

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    const int m_margin;
    QString m_text;
};
