#pragma once

#include "platform/toolkit/Menu.h"

namespace Sentrel {

// Opens saved pictures, clips and logs.
class CFileMenu : public SentrelGUIToolkit::CMenu {
    Q_OBJECT

public:
    explicit CFileMenu(QWidget* parent);
};

} // namespace Sentrel
