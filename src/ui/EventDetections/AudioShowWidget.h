#pragma once

#include <QWidget>

// The latest samples of a volume as bars, the oldest at the right, and a line at the threshold.
class CAudioShowWidget : public QWidget {
    Q_OBJECT

public:
    explicit CAudioShowWidget(QWidget* parent = nullptr);

    void SetValue(int percent); // one outside 0 to 100 is dropped
    void AppendValue(float fraction);
    void ClearValues();
    void SetThreshold(float fraction); // one outside 0 to 1 is dropped
    void SetThresholdVisible(bool isVisible);
    void SetChartSize(int width, int height);

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    QList<float> m_values;
    float m_threshold = 0.5F;
    bool m_showsThreshold = true;
};
