#pragma once

#include "api/SystemConfig.h"

#include <mutex>

namespace sentrel {

// The function code of each key of one control. SetKey changes the memory only, on the GUI thread.
template <class Interface> class CKeyMapConfig : public Interface {
public:
    bool GetKeys(std::vector<int>& keys) const override;
    int GetCodeOfKey(int key) const override; // 0 for a key that doesn't exist
    int GetKeyOfCode(int code) const override; // the first one

    bool SetKey(int key, int code); // refused for the first keys, whose functions are fixed

    void Load();
    bool Save(); // false when the database refused it
    bool RestoreDefault(); // when the database refuses it, nothing has changed

protected:
    CKeyMapConfig(const std::string& table, const std::vector<int>& defaults, int fixedKeys);

private:
    bool IsKey(int key) const { return key >= 0 && key < int(m_defaults.size()); }
    std::vector<int> GetCodes() const;
    void SetCodes(const std::vector<int>& codes);

    const std::string m_table;
    const std::vector<int> m_defaults;
    const int m_fixedKeys;

    mutable std::mutex m_mutex;
    std::vector<int> m_codes;
};

extern template class CKeyMapConfig<IJoystickConfig>;
extern template class CKeyMapConfig<IKeyboardConfig>;

} // namespace sentrel
