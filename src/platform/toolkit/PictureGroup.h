#pragma once

#include "platform/toolkit/PicLabelList.h"

#include <QFrame>
#include <QIcon>
#include <QMap>

class QScrollArea;
class QVBoxLayout;

namespace SentrelGUIToolkit {

class CPictureGroupBox;

// A button in the title bar of every group.
struct tagTitleBtnInfo {
    int id = 0;
    QString text;
    QIcon icon;
    bool enabled = true;
};

// Lists of pictures in titled groups that can be folded. Groups have numbers from 1. What is folded or not shown is not
// selected.
class CPictureGroup : public QFrame {
    Q_OBJECT

public:
    static constexpr unsigned int NoGroup = 0xFFFFFFFF;

    explicit CPictureGroup(QWidget* parent);

    // The height of the title bars and the size of the pictures, in pixels.
    void Init(int titleHeight, int width, int height, int);
    // Before there are groups.
    void AddButtoninTitle(const tagTitleBtnInfo& button);
    void UpdateTitleBtn(int id, bool enabled, int);

    // Paths may be empty.
    unsigned int AddPicGroup(const QString& title, const QStringList& paths);
    // The selection keeps its places.
    void ModifyPicGroup(unsigned int group, const QString& title, const QStringList& paths);
    void DelPicGroup(unsigned int group);

    // 0 shows all.
    bool ShowCurGroup(unsigned int group);
    void FoldAllPicList();
    void ExpandAllPicList();

    CPicLabelList* GetPicListbyLsh(unsigned int group) const;
    // The places, from 1, of the selected pictures in each group that has some.
    bool GetSelectedPics(QMap<unsigned int, QList<int>>& positions) const;
    bool GetSelectedPics(QList<CPicThumb*>& labels) const;

public slots:
    // Selects the picture behind the selected one.
    void OnMoveToNext();

signals:
    void SignalTitleBtnClicked(int button, unsigned int group);
    void SignalPicDbClicked(unsigned int number);

private:
    void ClearSelection();

    int m_titleHeight = 28;
    QSize m_pictureSize{95, 75};
    QList<tagTitleBtnInfo> m_buttons;
    QMap<unsigned int, CPictureGroupBox*> m_groups; // in the order of their numbers, as they are shown
    unsigned int m_lastGroup = 0;
    QScrollArea* m_area;
    QVBoxLayout* m_layout;
};

} // namespace SentrelGUIToolkit
