#pragma once

#include "api/AbstractWidget.h"

#include <QCoreApplication>
#include <QStringList>
#include <QVector>

// The pages that would lose work when another user takes over. Each page is asked once, by the constructor.
class CBusyPages {
    Q_DECLARE_TR_FUNCTIONS(CBusyPages)

public:
    CBusyPages();

    bool IsEmpty() const { return m_pages.isEmpty(); }
    const QStringList& GetDescriptions() const { return m_descriptions; } // one for each page

    // Asks whether they may be stopped, and stops them on yes.
    bool AskAndStop(const QString& description, QWidget* parent) const;

private:
    QVector<sentrel::IAbstractWidget*> m_pages;
    QStringList m_descriptions;
};
