#pragma once

class QWidget;

namespace sentrel {
class CUser;
}

// The setting that signs the last user in at the next start, without a password.
namespace AutoLogin {

bool IsOn();
bool MaySet(const sentrel::CUser& user);
void Set(bool isOn, QWidget* parent); // tells when it could not be stored

} // namespace AutoLogin
