#pragma once

#include "platform/toolkit/FancyTitle.h"
#include "platform/toolkit/WidgetSizeFactory.h"

#include <QDialog>
#include <QPointer>

class QAbstractButton;
class QHBoxLayout;
class QLabel;
class QPushButton;
class QToolButton;

namespace SentrelGUIToolkit {

// The frameless dialog that all others stand on: title bar, content, and a row with confirm and cancel button.
// Sizes are those of the whole dialog, title bar included. It never grows beyond its screen: the content then
// scrolls, and title bar and buttons stay in view.
class CBaseDialog : public QDialog, public CWidgetSizeFactory {
    Q_OBJECT

public:
    // The first flag shows the button row; the others change nothing.
    CBaseDialog(QWidget* parent, bool buttons, bool = true, bool = true, bool = false, bool = true);

    // The content: forms are set up on it, pages are its children.
    QWidget* GetSetUpUiWidget();
    // This widget fills the content.
    void SetContentWnd(QWidget* content);

    void SetTitle(const QString& title);
    // Hidden until the caller shows it.
    QToolButton* GetCloseBtn();
    // To the left of the close button, in order.
    void AddTitleBtn(QAbstractButton* button);
    void SetTitleDoubleClickEnable(bool on);

    void SetConfirmBtnText(const QString& text);
    void SetConfirmBtnVisible(bool visible);
    void SetCancelBtnText(const QString& text);
    void SetCancelBtnVisible(bool visible);
    QPushButton* GetConfirmBtn();
    QPushButton* GetCancelBtn();
    // Moves a button of the form into the button row: to the left of confirm and cancel button, in order.
    void AddButton(QPushButton* button);

    // True (at first): the button ends the dialog. False: it only emits its signal.
    void SetConfirmBtnBehavior(bool closes);
    void SetCancleBtnBehavior(bool closes);

    void setVisible(bool visible) override;

signals:
    void SignalClickedOKBtn();
    void SignalClickedCancleBtn();

protected:
    bool event(QEvent* event) override;
    void paintEvent(QPaintEvent* event) override;

private:
    void BuildTitle();
    void BuildButtonRow();
    void UpdateButtonRow();
    void FocusContent();
    void AlignButtonRow();
    void MarkDefaultButton();
    void Centre();
    void KeepOnScreen();
    void LetContentScroll();
    void OnConfirm();
    void OnCancel();

    CFancyTitle* m_title;
    QLabel* m_titleText;
    QHBoxLayout* m_titleButtons;
    QToolButton* m_closeButton;
    QWidget* m_content;
    QPointer<QWidget> m_contentWnd;
    QWidget* m_buttonRow;
    QHBoxLayout* m_addedButtons;
    QPushButton* m_confirmButton;
    QPushButton* m_cancelButton;
    bool m_confirmCloses = true;
    bool m_cancelCloses = true;
    bool m_wasShown = false;
};

} // namespace SentrelGUIToolkit
