#pragma once

#include "platform/toolkit/CombinationModel.h"

// For a combo box: the entry "Clear", then the models that the caller adds.
class CCombinationModelWithClearItem : public SentrelGUIToolkit::CCombinationModel {
    Q_OBJECT

public:
    explicit CCombinationModelWithClearItem(QObject* parent = nullptr);
};
