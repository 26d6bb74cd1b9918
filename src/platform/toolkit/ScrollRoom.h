#pragma once

#include <QScrollArea>

namespace SentrelGUIToolkit {

// Gives its widget all its room and stays unseen, until the widget needs more than there is: then it scrolls.
class CScrollRoom : public QScrollArea {
    Q_OBJECT

public:
    // Takes the widget over.
    CScrollRoom(QWidget* content, QWidget* parent);
};

} // namespace SentrelGUIToolkit
