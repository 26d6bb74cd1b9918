#include "logical/Local/FileNotes.h"

#include "platform/rivet/WholeFile.h"
#include "platform/toolkit/Paths.h"

#include <QFile>

#include <iomanip>
#include <sstream>

namespace sentrel {

static QString NotesPath()
{
    return SentrelGUIToolkit::GetTargetPathFile("Local.notes");
}

static void Pass(std::ostream& notes, const std::string& text)
{
    notes << std::quoted(text) << ' ';
}

static void Pass(std::ostream& notes, auto number)
{
    notes << number << ' ';
}

static void Pass(std::istream& notes, std::string& text)
{
    notes >> std::quoted(text);
}

static void Pass(std::istream& notes, auto& number)
{
    notes >> number;
}

// Writes or reads a note: one function, so that the directions can't differ.
template <class Stream> static Stream& PassNote(Stream& notes, FileLogStruct& note)
{
    const auto pass = [&notes](auto&... fields) { (Pass(notes, fields), ...); };
    VideoFileStruct& file = note.File;
    pass(note.IsClip, note.FormerPath, file.CameraID, file.FileName, file.FilePath, file.PicturePath, file.OccurTime,
        file.BeginTime, file.EndTime, file.FileSize);
    std::size_t rows = note.Rows.size();
    pass(rows);
    note.Rows.resize(std::min<std::size_t>(rows, 2));
    for (OperationLogStruct& row : note.Rows) {
        pass(row.LogType, row.OccurTime, row.DeviceName, row.DeviceCategory, row.GroupName, row.ElementName,
            row.ElementType, row.ElementID, row.UserName, row.UserID);
    }
    return notes;
}

CFileNotes::CFileNotes()
{
    std::istringstream notes(SentrelGUIToolkit::CFile::ReadAll(NotesPath()).toStdString());
    for (FileLogStruct note; PassNote(notes, note);)
        m_files.emplace(++m_last, note);
}

void CFileNotes::Save() const
{
    std::ostringstream notes;
    for (auto [number, note] : m_files)
        PassNote(notes, note) << '\n';
    const QByteArray text = QByteArray::fromStdString(notes.str());
    if (text.isEmpty())
        QFile::remove(NotesPath());
    else
        Rivet::WriteWholeFile(NotesPath(), [&text](QFileDevice& file) { return file.write(text) == text.size(); });
}

std::map<int, FileLogStruct> CFileNotes::GetAll() const
{
    const std::scoped_lock lock(m_mutex);
    return m_files;
}

int CFileNotes::Add(const FileLogStruct& file)
{
    const std::scoped_lock lock(m_mutex);
    m_files.emplace(++m_last, file);
    Save();
    return m_last;
}

void CFileNotes::Remove(int number)
{
    const std::scoped_lock lock(m_mutex);
    if (m_files.erase(number) > 0)
        Save();
}

} // namespace sentrel
