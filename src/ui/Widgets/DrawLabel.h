#pragma once

#include "platform/toolkit/Label.h"

#include <QColor>

// A title with a description beneath it. Both break between words.
class CDrawLabel : public SentrelGUIToolkit::CLabel {
    Q_OBJECT
    Q_PROPERTY(QColor m_qColor MEMBER m_titleColor) // of the title

public:
    explicit CDrawLabel(QWidget* parent = nullptr);

    void SetTitle(const QString& title);
    void SetDescription(const QString& description);

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    QString m_title;
    QString m_description;
    QColor m_titleColor;
};
