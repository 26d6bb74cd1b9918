/*
 * Keeps the texts in one file below the target path: Add reads it back, appends and writes it
 * whole, Get reads it, and Forget deletes it.
 */
#include "platform/modexa/UnreadWarnings.h"

#include "platform/rivet/Log.h"
#include "platform/rivet/WholeFile.h"
#include "platform/toolkit/Paths.h"

namespace Modexa::UnreadWarnings {

static QString Path()
{
    return SentrelGUIToolkit::GetTargetPathFile("maintain/warnings.txt");
}

bool Add(const QString& text)
{
    RIVET_LOG(Error, "[Database]", "%s", qUtf8Printable(text));
    const QString before = Get();
    // A text already inside the file is not repeated; a new "B" after "A" is stored as "A", a
    // blank line, "B".
    if (before.contains(text)) // of a start that was cut short
        return true;
    const QByteArray all = (before.isEmpty() ? text : before + "\n\n" + text).toUtf8();
    return Rivet::WriteWholeFile(Path(), [&](QIODevice& file) { return file.write(all) == all.size(); });
}

QString Get()
{
    return SentrelGUIToolkit::CFile::ReadAll(Path());
}

void Forget()
{
    QFile::remove(Path());
}

} // namespace Modexa::UnreadWarnings
