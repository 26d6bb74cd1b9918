#pragma once

#include <QObject>

class QTextEdit;

namespace SentrelGUIToolkit {

class CPrintManager : public QObject {
    Q_OBJECT

public:
    using QObject::QObject;

    // Shows the pages with a choice of printers. Where there is no printer, it asks for a PDF file to write.
    void Print(QTextEdit* text);

private:
    static void PrintToFile(QTextEdit* text);
};

} // namespace SentrelGUIToolkit
