/*
 * The base class reaches searching, deleting and opening through the private overrides; printing
 * is called from outside.
 */
#pragma once

#include "ui/FileExplorers/BaseDisplayCtrl.h"

#include <QPointer>

namespace SentrelGUIToolkit {
class CSnapShotDialog;
}

// Snapshots: they open in a viewer, and can be printed.
class CSnapShotDisplayPicture : public CBaseDisplayCtrl {
    Q_OBJECT

public:
    CSnapShotDisplayPicture(const Ui::CExplorer& form, QWidget* parent);

    void OnPrint();

private:
    std::vector<File> Find(const Query& query) const override;
    void DeleteRow(int id) override { Index().DeletePictureFile(id); }
    void Open(const File& file) override;

    // Null before the first Open() and again once the viewer is deleted.
    QPointer<SentrelGUIToolkit::CSnapShotDialog> m_snapShotDialog;
};
