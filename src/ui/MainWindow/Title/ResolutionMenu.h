#pragma once

#include "platform/toolkit/Menu.h"

class QActionGroup;

namespace Sentrel {

// The sizes that a window can take. Its data: QSize, (-1, -1) for full screen.
class CResolutionMenu : public SentrelGUIToolkit::CMenu {
    Q_OBJECT

public:
    explicit CResolutionMenu(QWidget* parent);

public slots:
    // Marks the window's present size.
    void OnUpdateResolution();
    // Sizes that the menu does not offer change nothing.
    void OnShowResolution(int width, int height);

private:
    QAction* FindAction(const QSize& size) const;
    void Apply(const QSize& size);

    QActionGroup* m_sizes;
};

} // namespace Sentrel
