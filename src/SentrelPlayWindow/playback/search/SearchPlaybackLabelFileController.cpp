#include "SentrelPlayWindow/playback/search/SearchPlaybackLabelFileController.h"

#include "platform/modexa/Client.h"

namespace SentrelPlayWindow {

using Searcher = Replora::CSearchLabelFile;

CSearchPlaybackLabelFileController::CSearchPlaybackLabelFileController(QObject* parent)
    : CBaseSearchPlaybackFileController(std::make_unique<Searcher>(), parent)
{
}

void CSearchPlaybackLabelFileController::BeginSearchOf(const sentrel::ICamera& camera)
{
    BeginSearch();
    m_camera = &camera;
    emit SignalSearchNameChanged(QString::fromStdString(camera.GetName()));
}

bool CSearchPlaybackLabelFileController::SearchLabelFiles(
    const sentrel::ICamera* camera, std::int64_t begin, std::int64_t end, const std::string& text)
{
    if (!camera)
        return false;
    BeginSearchOf(*camera);
    return Requested(GetSearcher<Searcher>().SearchLabelFiles(camera, begin, end, text), camera);
}

bool CSearchPlaybackLabelFileController::SearchLabelFiles(
    const sentrel::ICamera* camera, const PlaybackFiles& files, const std::string& text)
{
    if (!camera || files.empty())
        return false;
    BeginSearchOf(*camera);
    return Requested(GetSearcher<Searcher>().SearchLabelFiles(camera, files, text), camera);
}

void CSearchPlaybackLabelFileController::Clear()
{
    m_camera = nullptr;
    CBaseSearchPlaybackFileController::Clear();
}

bool CSearchPlaybackLabelFileController::Tell(bool success, const QString& done, const QString& failed) const
{
    const QString camera = QString::fromStdString(m_camera->GetName());
    if (success)
        Modexa::Notices().ShowSuccess(camera + ' ' + done, Window());
    else
        Modexa::ShowLastFailure(camera, failed, Window());
    return success;
}

uint CSearchPlaybackLabelFileController::InsertLabelFile(std::int64_t time, int streamHandle, const std::string& name)
{
    if (!m_camera)
        return NoLabel;
    const uint id = GetSearcher<Searcher>().InsertLabelFile(time, streamHandle, name);
    if (Tell(id != NoLabel, tr("insert label successful."), tr("insert label failed!")))
        emit SignalInsertLabelFile(id);
    return id;
}

bool CSearchPlaybackLabelFileController::ModifyLabelFile(uint id, const std::string& name)
{
    if (!m_camera)
        return false;
    const bool success = GetSearcher<Searcher>().ModifyLabelFile(id, name);
    if (Tell(success, tr("modify label successful."), tr("modify label failed!")))
        emit SignalModifyLabelName(id, name);
    return success;
}

bool CSearchPlaybackLabelFileController::DeleteLabelFile(uint id)
{
    if (!m_camera)
        return false;
    const bool success = GetSearcher<Searcher>().DeleteLabelFiles(id);
    if (Tell(success, tr("delete label successful."), tr("delete label failed!")))
        emit SignalDeleteLabelFile(id);
    return success;
}

} // namespace SentrelPlayWindow
