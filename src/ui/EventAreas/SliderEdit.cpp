/*
 * Sends a moved slider and typed text through one function, which shows the number in both and
 * then reports it. While this class writes to the slider itself, m_isShowing is set, so the
 * slider's signal is not taken for another edit.
 */
#include "ui/EventAreas/SliderEdit.h"

#include <QIntValidator>
#include <QLineEdit>
#include <QScopedValueRollback>
#include <QSlider>

CSliderEdit::CSliderEdit(QSlider* slider, QLineEdit* edit)
    : QObject(slider)
    , m_slider(slider)
    , m_edit(edit)
    , m_validator(new QIntValidator(this))
{
    edit->setValidator(m_validator);
    const auto take = [this](int value) {
        if (m_isShowing)
            return;
        Show(value);
        emit SignalEdited(value);
    };
    connect(slider, &QSlider::valueChanged, this, take);
    // While it is typed, so that no way to save misses it.
    connect(edit, &QLineEdit::textEdited, this, [this, take](const QString& text) {
        if (m_edit->hasAcceptableInput())
            take(text.toInt());
    });
}

void CSliderEdit::SetRange(int minimum, int maximum)
{
    // A new range can push the slider to another value, which would otherwise be reported as an
    // edit.
    const QScopedValueRollback showing(m_isShowing, true);
    m_slider->setRange(minimum, maximum);
    m_validator->setRange(minimum, maximum);
}

void CSliderEdit::Show(int value)
{
    const QScopedValueRollback showing(m_isShowing, true);
    m_slider->setValue(value);
    // Setting the same text again would throw the cursor to the end while the operator types.
    if (const QString text = QString::number(value); m_edit->text() != text)
        m_edit->setText(text);
}

void CSliderEdit::Clear()
{
    Show(0);
    m_edit->clear();
}
