#pragma once

#include <QPersistentModelIndex>
#include <QPointer>
#include <QWidget>

class QAbstractItemView;

namespace SentrelGUIToolkit {

class CFilterLineEdit;

// A search field for the tree beneath it. Typing scrolls to the first row that holds the text and marks it; Return
// makes it the current one, and Return again goes on to the next.
class CLocationViewWidget : public QWidget {
    Q_OBJECT

public:
    explicit CLocationViewWidget(QWidget* parent = nullptr);

    void SetView(QAbstractItemView* view);

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    QModelIndexList FindRows() const;
    void OnTextChanged();
    void GoOn();
    void Show(const QModelIndex& row);

    CFilterLineEdit* m_searchEdit;
    QPointer<QAbstractItemView> m_view;
    QPersistentModelIndex m_found;
};

} // namespace SentrelGUIToolkit
