#pragma once

#include <QPushButton>

// A large button that paints its picture above its text.
class CDrawButton : public QPushButton {
    Q_OBJECT

public:
    explicit CDrawButton(QWidget* parent = nullptr);

    void SetDrawPixmap(const QPixmap& pixmap);
    void SetDrawText(const QString& text);

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    QPixmap m_pixmap;
    QString m_text;
};
