#pragma once

#include "platform/toolkit/Menu.h"

class QActionGroup;

namespace Sentrel {

// Guide, about box and the language of the next start.
class CHelpMenu : public SentrelGUIToolkit::CMenu {
    Q_OBJECT

public:
    explicit CHelpMenu(QWidget* parent);

private:
    void AddLanguages();
    void CheckCurrentLanguage();
    void OnOpenGuide();
    void OnAbout();
    void OnLanguageTriggered(const QAction* action);

    QActionGroup* m_languages;
};

} // namespace Sentrel
