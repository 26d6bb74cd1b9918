/*
 * Edit fields whose signals carry the text, so receivers need not ask the field for it.
 */
#pragma once

#include <QLineEdit>

namespace SentrelGUIToolkit {

class CLineEdit : public QLineEdit {
    Q_OBJECT

public:
    explicit CLineEdit(QWidget* parent = nullptr);

signals:
    void SignalEditingFinished(const QString& text);
};

// Shows dots; its text cannot be copied.
class CPasswordLineEdit : public CLineEdit {
    Q_OBJECT

public:
    explicit CPasswordLineEdit(QWidget* parent = nullptr);
};

class CFilterLineEdit : public CLineEdit {
    Q_OBJECT

public:
    explicit CFilterLineEdit(QWidget* parent = nullptr);

signals:
    // Also comes when code sets a different text or the clear button empties the field.
    void SignalFilterChanged(const QString& text);
};

} // namespace SentrelGUIToolkit
