#pragma once

#include "ui/MainWindow/Title/SystemLoad.h"

#include <QElapsedTimer>
#include <QWidget>

#include <array>

class QLabel;

// Network, processor and memory load in the title bar.
class CSystemStatusWidget : public QWidget {
    Q_OBJECT

public:
    // pictures: small gauges in place of texts.
    CSystemStatusWidget(QWidget* parent, bool pictures);

private:
    void Update();
    void Show(QLabel& label, const QString& name, int percent);
    QPixmap PaintGauge(int percent) const;

    bool m_pictures;
    CSystemLoad m_load;
    QElapsedTimer m_sinceUpdate;
    std::array<QLabel*, 3> m_labels;
};
