#pragma once

#include "modexa/Client.h"

#include "fixtures/TestMain.h"
#include "platform/modexa/ClientConfigManager.h"
#include "platform/toolkit/BaseDialog.h"
#include "platform/toolkit/Paths.h"
#include "ui/MainWindow/ViewStoregeManager.h"
#include "ui/Shell.h"

#include <QLineEdit>
#include <QPushButton>
#include <QTimer>
#include <QToolTip>

// The client with the accounts "root" (super user), "Anna" and "Arne" (administrators), "Otto" and "Olga" (operators).
// All have the password "secret".
class Accounts : public Client {
public:
    Accounts()
    {
        for (const char* name : {"Anna", "Arne"})
            Users().AddUser(name, "secret", sentrel::UserRole::Administrator);
        for (const char* name : {"Otto", "Olga"})
            Users().AddUser(name, "secret", sentrel::UserRole::Operator);
        Settle();
    }

    static sentrel::CUserConfig& Users() { return *The<sentrel::CSystemManager>().GetUserConfig(); }
    static sentrel::CUser& User(const std::string& name) { return *Users().GetUserByName(name); }

    static QString SignedIn()
    {
        const sentrel::CUser* user = Users().GetCurrentUser();
        return user ? QString::fromStdString(user->GetName()) : QString();
    }
};

// Presses a button of the next question and keeps its words.
class Answer {
public:
    explicit Answer(bool yes)
    {
        QObject::connect(&m_timer, &QTimer::timeout, [this, yes] {
            auto* dialog = qobject_cast<SentrelGUIToolkit::CBaseDialog*>(QApplication::activeModalWidget());
            if (!dialog)
                return;
            m_timer.stop();
            for (const QLabel* label : dialog->findChildren<QLabel*>())
                m_text += label->text();
            (yes ? dialog->GetConfirmBtn() : dialog->GetCancelBtn())->click();
        });
        m_timer.start(1);
    }

    QString Text() const { return m_text; } // empty: nothing was asked

private:
    QTimer m_timer;
    QString m_text;
};

// The text of the notice that shows now, which then goes.
inline QString TakeNotice()
{
    QString text;
    for (QWidget* widget : QApplication::allWidgets()) {
        if (widget->objectName() != "InformationNotice" || !widget->isVisible())
            continue;
        text += static_cast<QLabel*>(widget)->text();
        widget->window()->hide();
    }
    return text;
}

inline void Type(const QWidget& form, const char* field, const QString& text)
{
    auto* edit = form.findChild<QLineEdit*>(field);
    edit->clear();
    QTest::keyClicks(edit, text);
}
