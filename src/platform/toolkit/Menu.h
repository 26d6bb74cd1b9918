#pragma once

#include <QHash>
#include <QMenu>
#include <QPixmap>

namespace SentrelGUIToolkit {

class CMenu : public QMenu {
    Q_OBJECT

public:
    explicit CMenu(QWidget* parent = nullptr);
    CMenu(const QString& title, QWidget* parent);
};

// Entries are pictures: the name of each language in its own writing.
class CLanguageMenu : public CMenu {
    Q_OBJECT

public:
    CLanguageMenu(const QString& title, QWidget* parent);

    QAction* AddLanguageAction(const QPixmap& picture);

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    QHash<QAction*, QPixmap> m_pictures;
};

} // namespace SentrelGUIToolkit
