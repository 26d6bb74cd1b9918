#pragma once

#include "platform/toolkit/PageWheel.h"

#include <QComboBox>

namespace SentrelGUIToolkit {

class CComboBox : public CPageWheel<QComboBox> {
    Q_OBJECT

public:
    explicit CComboBox(QWidget* parent = nullptr);

    // The data is found by itemData(), currentData() and findData() without a role.
    void AddItem(const QString& text, const QString& tip, const QVariant& data);
};

} // namespace SentrelGUIToolkit
