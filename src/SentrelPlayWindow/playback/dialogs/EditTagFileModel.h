#pragma once

#include "SentrelPlayWindow/playback/dialogs/BaseTagFileModel.h"
#include "SentrelPlayWindow/playback/search/SearchPlaybackLabelFileController.h"

namespace SentrelPlayWindow {

// The table of the tag editor. A row changes only when the search has made the change.
class CEditTagFileModel : public CBaseTagFileModel {
    Q_OBJECT

public:
    CEditTagFileModel(CBaseSearchFileController* fileSource, QObject* parent)
        : CBaseTagFileModel({Index, TagName, Time, Edit, Delete, Locating}, fileSource, nullptr, parent)
    {
    }

    void DeleteTag(int row)
    {
        if (auto* labels = qobject_cast<CSearchPlaybackLabelFileController*>(m_fileSource))
            labels->DeleteLabelFile(uint(row));
    }

    void ModifyTagName(int row, const std::string& name)
    {
        if (auto* labels = qobject_cast<CSearchPlaybackLabelFileController*>(m_fileSource))
            labels->ModifyLabelFile(uint(row), name);
    }
};

} // namespace SentrelPlayWindow
