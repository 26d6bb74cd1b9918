#include "logical/System/KeyMapConfig.h"

#include "api/GuiThread.h"
#include "logical/System/DatabaseSession/KeyMapSession.h"
#include "platform/common/Refuse.h"

#include <numeric>

namespace sentrel {

template <class Interface>
CKeyMapConfig<Interface>::CKeyMapConfig(const std::string& table, const std::vector<int>& defaults, int fixedKeys)
    : m_table(table)
    , m_defaults(defaults)
    , m_fixedKeys(fixedKeys)
    , m_codes(defaults)
{
}

template <class Interface> bool CKeyMapConfig<Interface>::GetKeys(std::vector<int>& keys) const
{
    keys.resize(m_defaults.size());
    std::iota(keys.begin(), keys.end(), 0);
    return true;
}

template <class Interface> int CKeyMapConfig<Interface>::GetCodeOfKey(int key) const
{
    return IsKey(key) ? GetCodes()[key] : 0;
}

template <class Interface> int CKeyMapConfig<Interface>::GetKeyOfCode(int code) const
{
    const std::vector<int> codes = GetCodes();
    const auto found = std::find(codes.begin(), codes.end(), code);
    return code == 0 || found == codes.end() ? -1 : int(found - codes.begin());
}

template <class Interface> bool CKeyMapConfig<Interface>::SetKey(int key, int code)
{
    AssertGuiThread();
    if (!IsKey(key) || key < m_fixedKeys)
        return Refuse(ErrorNo::NotAllowed);
    const std::scoped_lock lock(m_mutex);
    m_codes[key] = code;
    return true;
}

template <class Interface> void CKeyMapConfig<Interface>::Load()
{
    std::vector<int> codes = m_defaults;
    KeyMapSession::Query(m_table, codes);
    SetCodes(codes);
}

template <class Interface> bool CKeyMapConfig<Interface>::Save()
{
    AssertGuiThread();
    const std::vector<int> codes = GetCodes();
    return codes == m_defaults ? KeyMapSession::Clear(m_table) : KeyMapSession::ClearAndInsert(m_table, codes);
}

template <class Interface> bool CKeyMapConfig<Interface>::RestoreDefault()
{
    AssertGuiThread();
    if (!KeyMapSession::Clear(m_table))
        return false;
    SetCodes(m_defaults);
    return true;
}

template <class Interface> std::vector<int> CKeyMapConfig<Interface>::GetCodes() const
{
    const std::scoped_lock lock(m_mutex);
    return m_codes;
}

template <class Interface> void CKeyMapConfig<Interface>::SetCodes(const std::vector<int>& codes)
{
    const std::scoped_lock lock(m_mutex);
    m_codes = codes;
}

template class CKeyMapConfig<IJoystickConfig>;
template class CKeyMapConfig<IKeyboardConfig>;

} // namespace sentrel
