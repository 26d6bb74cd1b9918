#pragma once

#include <QColor>
#include <QString>

class QPushButton;

namespace SentrelGUIToolkit {

// Gives the application its style, palette and style sheet. A skin is "plugins/skins/<name>.qss" beside the program,
// and
// "<name>.txt" with its colours, in the form and with the names of resources/skin/colours.txt; palette, pictures and
// painted parts follow them. What it lacks is taken from the built-in skin. False: there is no such skin.
bool LoadSkin(const QString& name);

// A colour of the skin by its name, for widgets that paint: "alarm", "good", "caption" ...
QColor GetSkinColour(const QString& name);

// With the colours that a sheet or drawing names as "@alarm", "@good" ...
QString InSkinColours(QString text);

// Fills the button with the accent: the one that a page or dialog is there for. In a form: the bool property "main".
// Its icon, when set before it is shown, turns dark for good.
void SetMainButton(QPushButton& button, bool isMain = true);

// Around the content of a dialog and its buttons. The layout of a widget with the property has it unless it sets
// another.
inline constexpr int DialogMargin = 12;
inline constexpr char DialogContentProperty[] = "dialogContent";

} // namespace SentrelGUIToolkit
