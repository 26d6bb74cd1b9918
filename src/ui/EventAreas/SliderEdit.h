#pragma once

#include <QObject>

class QIntValidator;
class QLineEdit;
class QSlider;

// Keeps a slider and the field with its number in step.
class CSliderEdit : public QObject {
    Q_OBJECT

public:
    CSliderEdit(QSlider* slider, QLineEdit* edit); // the slider is the parent

    void SetRange(int minimum, int maximum);
    void Show(int value); // the field has it also when it lies outside the range
    void Clear();

signals:
    void SignalEdited(int value); // not by the three calls above

private:
    QSlider* const m_slider;
    QLineEdit* const m_edit;
    QIntValidator* const m_validator;
    bool m_isShowing = false;
};
