#pragma once

#include <QPointer>
#include <QString>

class QWidget;

namespace Sentrel {

class CBaseDragFrame;

// A built-in page taken out of its window. A still image stands in its place until it comes back.
class CBorrowedPage {
public:
    explicit CBorrowedPage(const QString& frameId);
    ~CBorrowedPage();
    Q_DISABLE_COPY_MOVE(CBorrowedPage)

    QWidget* GetWidget() const { return m_widget; } // null: there is no such page

private:
    CBaseDragFrame* FindWindow() const;

    QString m_frameId;
    QPointer<QWidget> m_widget;
};

} // namespace Sentrel
