#pragma once

#include "platform/toolkit/TreeView.h"

namespace SentrelGUIToolkit {

// A tree view that looks like a table: no branches, whole rows, alternating backgrounds.
class CTableView : public CTreeView {
    Q_OBJECT

public:
    explicit CTableView(QWidget* parent = nullptr);
};

} // namespace SentrelGUIToolkit
