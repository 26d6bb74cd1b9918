#pragma once

#include <QTabBar>
#include <QTabWidget>

namespace SentrelGUIToolkit {

// Classes of their own because style sheets name them.
class CTabBar : public QTabBar {
    Q_OBJECT

public:
    explicit CTabBar(QWidget* parent = nullptr);
};

class CTabWidget : public QTabWidget {
    Q_OBJECT

public:
    explicit CTabWidget(QWidget* parent = nullptr);
};

} // namespace SentrelGUIToolkit
