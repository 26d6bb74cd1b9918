#pragma once

#include "ui/Base/BasePage.h"

#include <QFrame>

namespace Sentrel {

// A built-in page that is its own widget.
class CBaseFrame : public QFrame, public CBasePage {
    Q_OBJECT

public:
    CBaseFrame(PageIdentity identity, QWidget* parent)
        : QFrame(parent)
        , CBasePage(std::move(identity))
    {
    }

    QWidget* GetWidget() override { return this; }
};

} // namespace Sentrel
