#pragma once

#include <QLabel>

// A window of which only an icon and its text can be seen.
class CTransparentLabel : public QLabel {
    Q_OBJECT

public:
    explicit CTransparentLabel(QWidget* parent);

    void SetCaption(const QString& caption);

protected:
    void paintEvent(QPaintEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;

private:
    void Draw(QPaintDevice& device, const QColor& colour) const;
    void UpdateMask();
};
