#pragma once

#include <QWidget>

namespace SentrelGUIToolkit {

// One to three stars, set with a click or the arrow keys.
class CRankButton : public QWidget {
    Q_OBJECT

public:
    static constexpr int MaxRank = 3;

    explicit CRankButton(QWidget* parent = nullptr);

    void SetRank(int rank);
    int GetRank() const { return m_rank; }

    QSize sizeHint() const override;

protected:
    void paintEvent(QPaintEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;

private:
    int m_rank = MaxRank;
};

} // namespace SentrelGUIToolkit
