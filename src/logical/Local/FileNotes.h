#pragma once

#include "api/FileLog.h"

#include <map>
#include <mutex>

namespace sentrel {

// The file "Local.notes": clips and snapshots that are being made, or whose rows still wait for the database. What a
// kill or a held database leaves there is for the next start. Any thread.
class CFileNotes {
public:
    CFileNotes(); // reads the notes of earlier runs

    std::map<int, FileLogStruct> GetAll() const;
    int Add(const FileLogStruct& file); // the note is on the disk when this returns
    void Remove(int number);
    void Change(const std::function<void(FileLogStruct& note)>& change); // each one

private:
    void TakeFormerNotes();
    bool Save() const;

    mutable std::mutex m_mutex;
    std::map<int, FileLogStruct> m_files; // by the number of the note, the oldest first
    int m_last = 0;
};

} // namespace sentrel
