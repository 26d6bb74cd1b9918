#pragma once

#include "api/LocalData.h"
#include "api/Permission.h"

#include <QFrame>
#include <QHash>

class QLabel;

namespace SentrelGUIToolkit {
class CPicLabelList;
}

namespace Ui {
class CExplorer;
}

// The thumbnails of an explorer, and all that is done alike with snapshots and clips. It takes the tree, the times and
// the pager from the explorer's form. It never deletes a file.
class CBaseDisplayCtrl : public QFrame {
    Q_OBJECT

public:
    void SearchPicture();
    // These work on the selection.
    void SavePicture();
    void RemovePicture(); // from the index
    void SendEmail(); // the caller has checked the right

protected:
    // In what snapshots and clips differ.
    struct Kind {
        bool IsPicture;
        sentrel::Permission::Type BackupRight;
        int BackupLog;
        QString Title;
        QString NoSource;
        QString NoSelection;
        QString NoBackupRight;
        QString TooLarge;
        QString MailSubject;
        QString MailBody;
    };
    struct Query {
        bool IsGroup;
        int ID; // of the group or the camera
        std::int64_t Begin;
        std::int64_t End;
    };
    // A row of the index.
    struct File {
        File() = default;
        template <class Row>
        explicit File(const Row& row)
            : ID(row.ID)
            , CameraID(row.CameraID)
            , Name(QString::fromStdString(row.FileName))
            , Path(QString::fromStdString(row.FilePath))
            , OccurTime(row.OccurTime)
        {
        }

        int ID = -1;
        int CameraID = -1;
        QString Name;
        QString Path;
        std::int64_t OccurTime = -1;
        QString Thumbnail;
        QString Size; // with its caption
    };

    CBaseDisplayCtrl(const Ui::CExplorer& form, Kind kind, QWidget* parent);

    virtual std::vector<File> Find(const Query& query) const = 0;
    virtual void DeleteRow(int id) = 0;
    virtual void Open(const File& file) = 0; // at a double click
    // Where the file is by now: a clip gets its last name when its recording ends.
    virtual QString GetPresentPath(const File& file) const { return file.Path; }

    // To be read, in the order of the grid. When there is none, or a folder doesn't answer, the operator has been told.
    std::vector<File> GetSelection();
    // Whether the operator may have copies of them. A refusal has been told.
    bool MayBackUp(const std::vector<File>& files);
    void Refuse(const QString& text);
    static sentrel::ILocalFile& Index();
    static QString TimeText(std::int64_t time);

private:
    bool DoFoldersAnswer(const std::vector<File>& files); // a refusal has been told
    std::vector<File> FindUnder(const QModelIndex& source, const QDateTime& start, const QDateTime& stop) const;
    void FillPictureList(const std::vector<File>& files);
    QStringList PathsOf(const std::vector<File>& files) const;
    void OnSetPageInfo(unsigned int pages, unsigned int current);
    void OnLabelClicked();

    const Ui::CExplorer& m_form;
    const Kind m_kind;
    SentrelGUIToolkit::CPicLabelList* const m_picList;
    QLabel* const m_emptyText;
    QHash<unsigned int, File> m_files; // by the numbers of the grid
};
