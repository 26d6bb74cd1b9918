#pragma once

#include <QObject>

#include <functional>

class QTextEdit;

namespace SentrelGUIToolkit {

class CPrintManager : public QObject {
    Q_OBJECT

public:
    using QObject::QObject;

    // Whether the operator may have the pages as a file, which anybody can copy. It tells him the refusal.
    using MayWriteFile = std::function<bool()>;

    // Shows the pages with a choice of printers. Where there is no printer, it asks for a PDF file to write.
    void Print(QTextEdit* text, const MayWriteFile& mayWriteFile);

private:
    static bool CompleteName(QString& path, QWidget* parent); // false when an older file is to stay
    static void PrintToFile(QTextEdit* text);
};

} // namespace SentrelGUIToolkit
