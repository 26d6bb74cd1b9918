#pragma once

#include <QPointer>

namespace Sentrel {

class CResourceMgr;

// The page "Device Management", taken out of its window and without its tab bar and its item for further device types.
// A still image stands in its place until it comes back as it was.
class CBorrowedPage {
public:
    CBorrowedPage();
    ~CBorrowedPage();
    Q_DISABLE_COPY_MOVE(CBorrowedPage)

    CResourceMgr* GetPage() const; // null: there is no such page

private:
    QPointer<CResourceMgr> m_page;
    int m_savedTab = -1;
};

} // namespace Sentrel
