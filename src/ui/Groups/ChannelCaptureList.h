#pragma once

#include "ui/Groups/DeviceElementRow.h"

#include <QFrame>
#include <QPointer>
#include <QTimer>

#include <map>

namespace SentrelGUIToolkit {
class CPicThumb;
class CPictureGroup;
class CSnapShotDialog;
} // namespace SentrelGUIToolkit

// The devices of a model as titled groups of thumbnails, one for each channel.
class CChannelCaptureList : public QFrame {
    Q_OBJECT

public:
    explicit CChannelCaptureList(QWidget* parent = nullptr);

    void SetModel(QAbstractItemModel* model); // devices with their channels beneath
    QModelIndexList GetSelectedChannels() const;
    void ShowGroupOfIndex(const QModelIndex& deviceRow); // an invalid index shows all
    void UpdateImportButton();
    void FoldAll(bool fold);
    void MoveToNextChannel();

signals:
    void SignalPictureListImport(const QModelIndex& deviceRow);

private:
    struct Group {
        QPersistentModelIndex Device;
        QList<QPersistentModelIndex> Channels; // what the thumbnails stand for, in their order
        bool Waiting = false;
    };

    QList<SentrelGUIToolkit::CPicThumb*> GetThumbs(unsigned number) const;
    unsigned FindGroup(const QModelIndex& deviceRow) const;
    void AddGroups(int first, int last);
    void RemoveGroupsOfGoneDevices();
    void ShowPictures(unsigned number);

    void OnModelRowsChanged(const QModelIndex& deviceRow);
    void OnLoadCaptureTimerOut();
    void OnTitleBtnClicked(int button, unsigned number);
    void Refresh(unsigned number);
    void OnLabelDbClicked();

    SentrelGUIToolkit::CPictureGroup* const m_pictures;
    SentrelGUIToolkit::CSnapShotDialog* m_viewer = nullptr;
    QPointer<QAbstractItemModel> m_model;
    std::map<unsigned, Group> m_groups; // by their numbers among the pictures
    unsigned m_shownGroup;
    QTimer m_captureTimer; // runs while a picture is awaited
    int m_waitCount = 1;
};
