/*
 * Keeps numbered notes about files in memory and writes all of them to one text file after each
 * change. Reading and writing run through the same PassNote, whose Pass overloads pick the
 * direction by the type of stream. The constructor reads the notes back and then takes over those
 * in the former format.
 */
#include "logical/Local/FileNotes.h"

#include "platform/rivet/WholeFile.h"
#include "platform/toolkit/Paths.h"

#include <QFileInfo>

#include <iomanip>
#include <sstream>

namespace sentrel {

static QString NotesPath()
{
    return SentrelGUIToolkit::GetTargetPathFile("Local.notes");
}

// Quoting keeps spaces, quotes and empty texts readable as one field.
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

// Writes or reads a note. Both use the same list of fields, so they can't differ.
template <class Stream> static Stream& PassNote(Stream& notes, FileLogStruct& note)
{
    // The fields pass from left to right, so the lists below are the file format: a field added or
    // moved makes existing notes read wrongly.
    const auto pass = [&notes](auto&... fields) { (Pass(notes, fields), ...); };
    VideoFileStruct& file = note.File;
    pass(note.IsClip, note.FormerPath, file.CameraID, file.FileName, file.FilePath, file.PicturePath, file.OccurTime,
        file.BeginTime, file.EndTime, file.FileSize);
    std::size_t rows = note.Rows.size();
    pass(rows);
    // Caps what a damaged count could allocate. A count of 5 still passes just two rows, both
    // ways.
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
    // Stops at the first note that can't be read whole. Numbers aren't in the file, so they are
    // given anew at each start.
    for (FileLogStruct note; PassNote(notes, note);)
        m_files.emplace(++m_last, note);
    TakeFormerNotes();
}

// The release before kept its notes in two files. Each line has whether it is a clip, its camera, time and path.
void CFileNotes::TakeFormerNotes()
{
    for (const char* name : {"Local.files.last", "Local.files"}) {
        const QString path = SentrelGUIToolkit::GetTargetPathFile(name);
        if (!QFile::exists(path))
            continue;
        std::istringstream lines(SentrelGUIToolkit::CFile::ReadAll(path).toStdString());
        VideoFileStruct file;
        // The path comes last and runs to the end of the line, so it may hold spaces: "1 7 1000
        // D:/rec/cam 7.mp4" is a clip of camera 7 with the picture D:/rec/cam 7.jpg.
        for (bool isClip = false;
            lines >> isClip >> file.CameraID >> file.OccurTime && std::getline(lines >> std::ws, file.FilePath);) {
            const QFileInfo info(QString::fromStdString(file.FilePath));
            file.FileName = info.fileName().toStdString();
            file.PicturePath = (info.path() + '/' + info.completeBaseName() + ".jpg").toStdString();
            file.BeginTime = file.OccurTime;
            m_files.emplace(++m_last, FileLogStruct{.IsClip = isClip, .File = file});
        }
        // The former file goes only once its notes are saved; after a failed save it is read again
        // at the next start.
        if (Save())
            QFile::remove(path);
    }
}

// Takes no lock: Add, Remove and Change call it with m_mutex held.
bool CFileNotes::Save() const
{
    std::ostringstream notes;
    // A copy of each note, because PassNote needs one it may change.
    for (auto [number, note] : m_files)
        PassNote(notes, note) << '\n';
    const QByteArray text = QByteArray::fromStdString(notes.str());
    // With no notes left there is no file either, and a file already missing counts as success.
    if (text.isEmpty())
        return !QFile::exists(NotesPath()) || QFile::remove(NotesPath());
    return Rivet::WriteWholeFile(NotesPath(), [&text](QFileDevice& file) { return file.write(text) == text.size(); });
}

std::map<int, FileLogStruct> CFileNotes::GetAll() const
{
    const std::scoped_lock lock(m_mutex);
    return m_files;
}

// The number stays valid until the program ends and isn't given again after Remove.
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

// The callback runs with m_mutex held, so it must not call back into this object. The notes are
// saved even if it changed nothing.
void CFileNotes::Change(const std::function<void(FileLogStruct& note)>& change)
{
    const std::scoped_lock lock(m_mutex);
    for (auto& [number, note] : m_files)
        change(note);
    if (!m_files.empty())
        Save();
}

} // namespace sentrel
