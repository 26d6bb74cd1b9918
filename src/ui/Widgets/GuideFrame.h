#pragma once

#include <QFrame>

// Fills itself with one picture, whatever its shape.
class CGuideFrame : public QFrame {
    Q_OBJECT

public:
    using QFrame::QFrame;

    void SetPicture(const QString& path);

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    QString m_path;
};
