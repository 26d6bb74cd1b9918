#pragma once

#include <QFrame>

class CTransparentLabel;
class QPushButton;

// A strip of pictures between two arrows that scroll it. A press frames a picture and shows the caption below it. For
// plug-ins; the client itself has no use for it.
class CPhotoBrowser : public QFrame {
    Q_OBJECT

public:
    explicit CPhotoBrowser(QWidget* parent);

    void AddPicture(const QPixmap& picture);
    void ClearPictures();
    void SetLabelText(const QString& text);

public slots:
    // By one picture at most.
    void MoveLeft();
    void MoveRight();

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;

private:
    QPushButton* AddArrow(const QString& name);
    void ScrollTo(int leftHidden);
    QRect GetView() const;
    QRect GetPictureRect(int place) const;
    void PaintBackground(QPainter& painter) const;

    QPushButton* const m_leftButton;
    QPushButton* const m_rightButton;
    CTransparentLabel* const m_label;
    QList<QPixmap> m_pictures;
    int m_leftHidden = 0; // the pixels that are scrolled out
    int m_selected = -1;
};
