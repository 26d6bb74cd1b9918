#pragma once

// All small widgets in one include, for forms above all.

#include "platform/toolkit/ComboBox.h"
#include "platform/toolkit/DateTimeEdit.h"
#include "platform/toolkit/Label.h"
#include "platform/toolkit/LineEdits.h"
#include "platform/toolkit/TabWidget.h"
#include "platform/toolkit/Validators.h"

#include <QCheckBox>
#include <QFrame>
#include <QListWidget>
#include <QPushButton>
#include <QRadioButton>
#include <QSpinBox>
#include <QTextEdit>

namespace SentrelGUIToolkit {

using CPushButton = QPushButton;
using CCheckBox = QCheckBox;
using CFrame = QFrame;
using CListWidget = QListWidget;
using CRadioButton = QRadioButton;
using CSpinBox = CPageWheel<QSpinBox>;
using CTextEdit = QTextEdit;
using CValidateLineEdit = CLineEdit;
using CFilterComboBox = CComboBox;

} // namespace SentrelGUIToolkit
