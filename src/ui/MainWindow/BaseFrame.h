#pragma once

#include "api/AbstractWidget.h"

#include <QFrame>

namespace Sentrel {

// Base of the built-in pages that are widgets themselves.
class CBaseFrame : public QFrame, public sentrel::IAbstractWidget {
    Q_OBJECT

public:
    explicit CBaseFrame(QWidget* parent)
        : QFrame(parent)
    {
    }
};

} // namespace Sentrel
