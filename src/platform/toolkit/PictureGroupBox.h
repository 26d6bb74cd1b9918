#pragma once

#include "platform/toolkit/PictureGroup.h"

class QLabel;
class QToolButton;

namespace SentrelGUIToolkit {

// One group of a CPictureGroup: a title bar with buttons, and the pictures beneath it.
class CPictureGroupBox : public QWidget {
    Q_OBJECT

public:
    CPictureGroupBox(int titleHeight, const QSize& pictureSize, const QList<tagTitleBtnInfo>& buttons, QWidget* parent);

    void PutInTabOrderBehind(QWidget* before);
    void SetTitle(const QString& title);
    void SetFolded(bool folded);
    void SetButtonEnabled(int id, bool enabled);
    CPicLabelList* GetPicList() const { return m_list; }

signals:
    void SignalButtonClicked(int id);

private:
    QToolButton* m_foldButton;
    QLabel* m_title;
    QMap<int, QToolButton*> m_buttons;
    CPicLabelList* m_list;
};

} // namespace SentrelGUIToolkit
