#pragma once

#include "platform/toolkit/PageWheel.h"

#include <QSpinBox>

namespace SentrelGUIToolkit {

// A minute of the day as "hh:mm". Unlike a time edit it knows 24:00.
class CMinuteSpinBox : public CPageWheel<QSpinBox> {
    Q_OBJECT

public:
    explicit CMinuteSpinBox(QWidget* parent = nullptr);

    static QString ToText(int minute);

protected:
    QString textFromValue(int minute) const override;
    int valueFromText(const QString& text) const override;
    QValidator::State validate(QString& text, int& position) const override;
    void fixup(QString& text) const override;
    void stepBy(int steps) override;
};

} // namespace SentrelGUIToolkit
