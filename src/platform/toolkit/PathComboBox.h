#pragma once

#include "platform/toolkit/ComboBox.h"

#include <QFileDialog>

namespace SentrelGUIToolkit {

// A path that is typed, chosen again from the list, or browsed for with the button in the field.
class CPathComboBox : public CComboBox {
    Q_OBJECT

public:
    explicit CPathComboBox(QWidget* parent = nullptr);

    // Of the dialog that browses. The mode is Directory, ExistingFile or AnyFile.
    void SetFileMode(QFileDialog::FileMode mode) { m_mode = mode; }
    void SetTitle(const QString& title) { m_title = title; }
    void SetFilter(const QString& filter) { m_filter = filter; }

    // As if it had been browsed for.
    void ChoosePath(const QString& path);

public slots:
    void Browse();

signals:
    // A path was chosen, typed and confirmed, or added to the emptied box; an empty one on clear(). Not while typing.
    void SignalPathChanged(const QString& path);

protected:
    void keyPressEvent(QKeyEvent* event) override;

private:
    QFileDialog::FileMode m_mode = QFileDialog::Directory;
    QString m_title;
    QString m_filter;
};

} // namespace SentrelGUIToolkit
