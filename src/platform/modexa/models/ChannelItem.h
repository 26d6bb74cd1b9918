#pragma once

#include <QStandardItem>

namespace sentrel {
class IAbstractChannel;
}

namespace Modexa {

class CSnapshotTaker;

// The row of a device's channel, with its latest picture under the role SnapshotPath: nothing while one is awaited,
// then its path, or an empty text when none will come. Writing an invalid value there asks for a new picture.
class CChannelItem : public QStandardItem {
public:
    CChannelItem(sentrel::IAbstractChannel& channel, CSnapshotTaker& snapshots);

    void setData(const QVariant& value, int role) override;

private:
    sentrel::IAbstractChannel& m_channel; // outlives the row
    CSnapshotTaker& m_snapshots;
};

} // namespace Modexa
