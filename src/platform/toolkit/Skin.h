#pragma once

#include <QColor>
#include <QString>

class QPushButton;

namespace SentrelGUIToolkit {

// Gives the application its style, palette and style sheet. False: there is no such skin, and the built-in one is used.
bool LoadSkin(const QString& name);

// A colour by its name in resources/skin/colours.txt, for widgets that paint: "alarm", "good", "caption" ...
QColor GetSkinColour(const QString& name);

// Fills the button with the accent: the one that a page or dialog is there for. In a form: the bool property "main".
// Its icon, when set before it is shown, turns dark for good.
void SetMainButton(QPushButton& button, bool isMain = true);

// Around the content of a dialog and its buttons. The layout of a widget with the property has it unless it sets
// another.
inline constexpr int DialogMargin = 12;
inline constexpr char DialogContentProperty[] = "dialogContent";

} // namespace SentrelGUIToolkit
