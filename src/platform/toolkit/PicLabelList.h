#pragma once

#include "platform/toolkit/PicDataModel.h"
#include "platform/toolkit/PicThumb.h"

#include <QWidget>

#include <memory>
#include <vector>

namespace SentrelGUIToolkit {

// A grid of pictures in pages. Each picture has a number that is never used twice in a list.
// The arrow keys select, with Ctrl they only move on; Space is a click, Return a double click.
// Only pictures of the page that is shown are selected.
class CPicLabelList : public QWidget {
    Q_OBJECT

public:
    static constexpr unsigned int NoPicture = 0xFFFFFFFF;

    CPicLabelList(const QSize& labelSize, QWidget* parent);
    ~CPicLabelList() override;

    // The values of the pictures; not owned.
    void SetModel(CPicDataModel* model);

    // Shows page 1. The answer holds the numbers in order.
    QList<unsigned int> AddPics(const QStringList& paths);
    // For the pictures of the last AddPics, in order.
    void SetLabelTips(const QStringList& tips);
    void DelPics(const QList<unsigned int>& numbers);
    // Puts these pictures in place of the present ones; the selection keeps its places.
    void ReplacePics(const QStringList& paths);

    // From 1.
    void ShowPage(int page);

    // The selected pictures as they stand; the model is refilled with their values.
    QList<unsigned int> GetSelectedPics(CPicDataModel* items);
    void SetNoSelectedPic();
    // Also shows the page of the picture.
    void SetPicSelected(unsigned int number);
    unsigned int GetFirstPicLsh() const;
    unsigned int GetNextPicLsh(unsigned int number) const;

    // All pictures in order. They stay until they are deleted.
    bool GetPicLabels(QList<CPicThumb*>& labels) const;
    QRect GetPicRect(unsigned int number) const;

    // The height that shows all pictures on one page.
    int heightForWidth(int width) const override;

public slots:
    void OnShowPage(unsigned int page);

signals:
    void SignalSetPageInfo(unsigned int pages, unsigned int current);
    // A picture was clicked and will be selected: the receiver clears the selection unless it shall grow.
    void SignalLabelClicked();
    void SignalLabelDbClicked(unsigned int number);

protected:
    bool event(QEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;

private:
    void Click(int place, Qt::KeyboardModifiers modifiers);
    void MoveTo(int place);
    int CurrentPlace() const;
    int PlaceAfterKey(int key) const;
    void TurnTo(int page);
    void UnselectOtherPages();
    int ColumnsFor(int width) const;
    int PageSize() const;
    int PageCount() const;
    QRect RectOf(int place) const;
    int PlaceAt(const QPoint& point) const;
    int PlaceOf(unsigned int number) const;

    QSize m_labelSize;
    CPicDataModel* m_model = nullptr;
    std::vector<std::unique_ptr<CPicThumb>> m_thumbs;
    size_t m_lastAdded = 0;
    unsigned int m_nextNumber = 1;
    unsigned int m_current = NoPicture; // where the keys go on from
    int m_page = 0;
    int m_firstShown = 0; // the first picture of the page that was asked for
};

} // namespace SentrelGUIToolkit
