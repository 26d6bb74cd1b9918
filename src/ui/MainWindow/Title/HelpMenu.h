#pragma once

#include "platform/toolkit/Menu.h"

class QActionGroup;

namespace Sentrel {

// Guide, about box and the language of the next start.
class CHelpMenu : public SentrelGUIToolkit::CMenu {
    Q_OBJECT

public:
    explicit CHelpMenu(QWidget* parent);

public slots:
    // These two have no entry in the menu.
    void OnOpenUserManual();
    void OnSkinTriggered(const QAction* action); // its data names the skin of the next start

private:
    void AddLanguages();
    void CheckCurrentLanguage();
    void OnOpenGuide();
    void OnAbout();
    void OnLanguageTriggered(const QAction* action);

    QActionGroup* m_languages;
};

} // namespace Sentrel
