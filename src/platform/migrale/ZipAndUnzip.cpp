/*
 * Packs files into a zip archive and unpacks one into a new folder, by way of libzip. When
 * packing, AddFile() just registers the entries, and the closing call does the writing. When
 * unpacking, the names, the types, the stated sizes and the room on the disk are checked before
 * the folder is made; CExtraction then writes the entries and holds them to the stated total. A
 * failure during extraction removes the folder.
 */
#include "platform/migrale/ZipAndUnzip.h"

#include <zip.h>

#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <QStorageInfo>
#include <QStringList>

#include <sys/stat.h>

#include <cerrno>
#include <memory>
#include <tuple>

namespace Migrale {

namespace {

// 1 GiB, the limit for a single entry and for the sum of them.
constexpr zip_uint64_t LargestContent = 1 << 30;

using Archive = std::unique_ptr<zip_t, void (*)(zip_t*)>;

Archive OpenArchive(const std::string& path, int flags, const std::string& password)
{
    // With zip_discard as the deleter, each early return drops the pending changes and leaves the
    // file on the disk alone.
    Archive archive(zip_open(path.c_str(), flags, nullptr), zip_discard);
    if (archive && !password.empty())
        zip_set_default_password(archive.get(), password.c_str());
    return archive;
}

bool AddFile(zip_t* archive, const std::string& file, int level, bool encrypted)
{
    const QFileInfo info(QString::fromStdString(file));
    if (!info.isFile() || !info.isReadable())
        return false;
    zip_source_t* source = zip_source_file(archive, file.c_str(), 0, -1);
    if (!source)
        return false;
    // Once added, the source belongs to the archive; after a failure it is still ours to free. Two
    // files of the same name, such as a/x.db and b/x.db, make the second call fail, as overwriting
    // is not asked for.
    const zip_int64_t index = zip_file_add(archive, info.fileName().toUtf8().constData(), source, ZIP_FL_ENC_UTF_8);
    if (index < 0) {
        zip_source_free(source);
        return false;
    }
    const auto entry = zip_uint64_t(index);
    // Level 0 is libzip's word for the default. The null password makes it use the one set in
    // OpenArchive().
    return zip_set_file_compression(archive, entry, ZIP_CM_DEFLATE, level < 0 ? 0 : zip_uint32_t(level)) == 0
        && (!encrypted || zip_file_set_encryption(archive, entry, ZIP_EM_AES_256, nullptr) == 0);
}

bool IsPlainEntry(zip_t* archive, zip_uint64_t entry)
{
    zip_uint8_t system = 0;
    zip_uint32_t attributes = 0;
    if (zip_file_get_external_attributes(archive, entry, 0, &system, &attributes) != 0)
        return false;
    // Unix keeps the file mode in the upper 16 bits: a symbolic link with the mode 0xA1FF gives
    // 0xA000 and is refused. Type 0 means that no type is known.
    const unsigned type = system == ZIP_OPSYS_UNIX ? (attributes >> 16) & S_IFMT : 0;
    return type == 0 || type == S_IFREG || type == S_IFDIR; // a link would lead elsewhere
}

// Only a whole part ".." is refused: "a/../b" fails, "a..b" passes. An entry whose name cannot be
// read arrives as an empty string and fails as well.
bool StaysInside(const QString& name)
{
    return !name.isEmpty() && !name.startsWith(u'/') && !name.contains(u'\\') && !name.contains(u':')
        && !name.split(u'/').contains(QStringLiteral(".."));
}

// The place in the list must equal the entry's index in the archive, since CExtraction opens
// entries by it. So a bad entry ends the reading and is not skipped.
bool ReadNames(zip_t* archive, QStringList& names)
{
    const zip_int64_t count = zip_get_num_entries(archive, 0);
    for (zip_int64_t i = 0; i < count; ++i) {
        const QString name = QString::fromUtf8(zip_get_name(archive, zip_uint64_t(i), 0));
        if (!StaysInside(name) || !IsPlainEntry(archive, zip_uint64_t(i)))
            return false;
        names.append(name);
    }
    return count >= 0;
}

// An unknown or too large size gives one more than the limit, which the caller refuses. With each
// entry held to 1 GiB the sum cannot overflow.
zip_uint64_t ContentSize(zip_t* archive)
{
    zip_uint64_t size = 0;
    for (zip_int64_t i = 0; i < zip_get_num_entries(archive, 0); ++i) {
        zip_stat_t entry;
        if (zip_stat_index(archive, zip_uint64_t(i), 0, &entry) != 0 || !(entry.valid & ZIP_STAT_SIZE)
            || entry.size > LargestContent)
            return LargestContent + 1;
        size += entry.size;
    }
    return size;
}

class CExtraction {
public:
    // An archive may hold more than it says.
    CExtraction(zip_t* archive, const QDir& folder, zip_uint64_t largestSize)
        : m_archive(archive)
        , m_folder(folder)
        , m_room(largestSize)
    {
    }

    bool Run(const QStringList& names)
    {
        for (qsizetype i = 0; i < names.size(); ++i) {
            const QString path = m_folder.filePath(names[i]);
            const bool isFolder = names[i].endsWith(u'/');
            // Folders need no entries of their own: for "a/b.db" the folder "a" is made here.
            if (!m_folder.mkpath(isFolder ? path : QFileInfo(path).path()))
                return false;
            if (!isFolder && !ExtractFile(zip_uint64_t(i), path))
                return false;
        }
        return true;
    }

    bool IsDiskFull() const { return m_isDiskFull; }

private:
    bool ExtractFile(zip_uint64_t entry, const QString& path)
    {
        const std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> source(
            zip_fopen_index(m_archive, entry, 0), zip_fclose);
        QFile file(path);
        // NewOnly makes a second entry of the same name fail where it would otherwise overwrite
        // the first.
        if (!source || !file.open(QIODevice::WriteOnly | QIODevice::NewOnly))
            return false;
        QByteArray buffer(1 << 16, Qt::Uninitialized);
        zip_int64_t size = 0;
        while ((size = zip_fread(source.get(), buffer.data(), zip_uint64_t(buffer.size()))) > 0) {
            if (zip_uint64_t(size) > m_room || file.write(buffer.constData(), size) != size)
                break;
            m_room -= zip_uint64_t(size);
        }
        // The size is 0 only at the end of the data: a read error leaves it negative, and a break
        // leaves it above 0. The flush brings out a write error that would otherwise first occur
        // on closing, unnoticed.
        const bool isDone = size == 0 && file.flush();
        m_isDiskFull = file.error() == QFile::ResourceError // as Qt calls ENOSPC; it has no name for EDQUOT
            || file.errorString() == qt_error_string(EDQUOT);
        return isDone;
    }

    zip_t* const m_archive;
    const QDir m_folder;
    zip_uint64_t m_room;
    bool m_isDiskFull = false;
};

} // namespace

int CZipAndUnzip::CompressFromFilesToZip(
    const std::string& zip, const std::vector<std::string>& files, int level, const std::string& password)
{
    // An archive without entries would not be written, but taken away.
    Archive archive =
        files.empty() ? Archive(nullptr, zip_discard) : OpenArchive(zip, ZIP_CREATE | ZIP_TRUNCATE, password);
    if (!archive)
        return 0;
    for (const std::string& file : files) {
        if (!AddFile(archive.get(), file, level, !password.empty()))
            return 0;
    }
    // Writes beside the archive and renames at the end; only a good close takes the handle.
    if (zip_close(archive.get()) != 0) {
        const int reason = zip_error_code_system(zip_get_error(archive.get()));
        m_isDiskFull = reason == ENOSPC || reason == EDQUOT;
        return 0;
    }
    // The good close has freed the handle, so the deleter must not get it again.
    std::ignore = archive.release();
    return 1;
}

int CZipAndUnzip::UnCompressFromZipToFiles(
    const std::string& zip, const std::string& folder, const std::string& password)
{
    const Archive archive = OpenArchive(zip, ZIP_RDONLY, password);
    QStringList names;
    QDir target(QString::fromStdString(folder));
    if (!archive || !ReadNames(archive.get(), names))
        return 0;
    const zip_uint64_t size = ContentSize(archive.get());
    if (size > LargestContent)
        return 0;
    // Whoever unpacks databases also copies them.
    const qint64 free = QStorageInfo(QFileInfo(target.path()).path()).bytesAvailable();
    // 300 MB of content needs 600 MB free. The parent folder is asked, as the target does not
    // exist yet; a negative answer means unknown and does not stop the work.
    m_isDiskFull = free >= 0 && zip_uint64_t(free) < 2 * size;
    // mkdir() fails for a folder that exists, so the removal below can only hit what this call has
    // made.
    if (m_isDiskFull || !QDir().mkdir(target.path()))
        return 0;
    CExtraction extraction(archive.get(), target, size);
    if (extraction.Run(names))
        return 1;
    m_isDiskFull = extraction.IsDiskFull();
    target.removeRecursively();
    return 0;
}

} // namespace Migrale
