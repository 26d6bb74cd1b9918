#pragma once

#include "api/Id.h"
#include "ui/FileExplorers/BaseDisplayCtrl.h"

#include <QPointer>

class CBasePlayWnd;

// Clips: each is shown by the picture beside it, and opens in the player.
class CVedioDisplay : public CBaseDisplayCtrl {
    Q_OBJECT

public:
    CVedioDisplay(const Ui::CExplorer& form, QWidget* parent);

    // False when there is no such camera.
    static bool GetCameraGroupID(sentrel::ID cameraId, sentrel::ID& groupId);

private:
    std::vector<File> Find(const Query& query) const override;
    void DeleteRow(int id) override { Index().DeleteVideoFile(id); }
    void Open(const File& file) override;
    QString GetPresentPath(const File& file) const override;
    static bool GetRow(const File& file, sentrel::VideoFileStruct& row);

    QPointer<CBasePlayWnd> m_playWnd; // a child of the main window
};
