#pragma once

#include "api/Device.h"

#include <QString>

class QWidget;

// Logs the device in behind the wait dialog unless it is logged in. A failure is shown under the headline.
bool EnsureLoggedIn(const sentrel::IAbstractDevice& device, const QString& headline, QWidget* parent);
