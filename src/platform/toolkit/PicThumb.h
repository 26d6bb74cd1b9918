#pragma once

#include <QDateTime>
#include <QPixmap>
#include <QString>

#include <memory>

class QPainter;
class QWidget;

namespace SentrelGUIToolkit {

// One picture of a CPicLabelList. Its file is read on a worker when it is drawn for the first time.
class CPicThumb {
public:
    CPicThumb(QWidget* list, const QString& path, unsigned int number);

    QString GetPicPath() const { return m_path; }
    unsigned int GetPicLsh() const { return m_number; }
    void SetPic(const QString& path, unsigned int number);

    // 0: not waiting. Any other count draws the next phase of the waiting look.
    void SetWaitCount(int count);

    QString GetTip() const { return m_tip; }
    void SetTip(const QString& tip) { m_tip = tip; }
    bool IsSelected() const { return m_selected; }
    void SetSelected(bool selected);

    void Paint(QPainter& painter, const QRect& rect);
    // Forgets the picture, not its file.
    void Unload();

private:
    void Load(const QSize& size, qreal ratio);
    void PaintWaiting(QPainter& painter, const QRect& rect) const;

    QWidget* m_list;
    QString m_path;
    unsigned int m_number;
    QString m_tip;
    int m_waitCount = 0;
    bool m_selected = false;
    bool m_isUnreadable = false; // then its name stands in for it
    QDateTime m_fileTime;
    std::shared_ptr<QPixmap> m_picture; // null: not asked for; empty until the worker has read it
};

} // namespace SentrelGUIToolkit
