#pragma once

#include "api/Id.h"
#include "ui/EventAreas/EventAreaController.h"

#include <QFrame>
#include <QTimer>

#include <functional>
#include <memory>
#include <optional>

class CLiveViewController;
class CLiveViewControllerPlugin;
class CLiveViewEventTip;
class QAbstractButton;
class QLabel;

namespace sentrel {
class CCamera;
}
namespace SentrelPlayWindow {
class CLiveViewEvent;
}

// The live video of the camera whose event is being set, with the areas over it. It is as large as the video. The
// areas stay in their controller when the video stops; the mouse changes them only while they show.
class CEventPlayWindow : public QFrame {
    Q_OBJECT

public:
    static constexpr int GridColumns = 22;
    static constexpr QSize GetVideoSize(bool isPal) { return {352, isPal ? 288 : 240}; }
    static constexpr int CountGridRows(bool isPal) { return GetVideoSize(isPal).height() / 16; }

    explicit CEventPlayWindow(QWidget* parent = nullptr);
    ~CEventPlayWindow() override;

    // For a worker whose thread ends with the load or copy. The targets on one device follow each other there, and it
    // is asked once for all of them. Nothing when it fails to tell; the last error says why.
    static std::optional<bool> ReadIsPal(int userId);
    void SetVideoStandard(bool isPal); // clears the grid
    void SetAreaMode(AreaMode mode) { m_areas.SetMode(mode); }
    CEventAreaController& GetAreaController() { return m_areas; }
    // A click on the button does the edit, but not while the operator would not see it.
    void AddTool(QAbstractButton* button, std::function<void()> edit);

    // False for no camera and for one that is off line; any other failure is told to the operator. Until
    // StopPreview the video stops and starts with the signed-in user's right to see it.
    bool StartPreview(sentrel::CCamera* camera);
    bool StopPreview(); // false when none runs
    bool IsPreview() const;
    bool ShowsAreas() const; // it runs, and its stream is not lost

signals:
    void SignalSelectID(int index); // a region or line was picked with the mouse

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;

private:
    void DrawFocus(QPainter& painter) const;
    static void EventDrawCallback(long port, QPainter* painter, void* window);
    void OnUpdateLiveViewState(const SentrelPlayWindow::CLiveViewEvent& event);
    bool OpenStream();
    bool CloseStream();
    void OnUserChanged();
    void CheckRight();
    void ShowTip(const QString& text);
    void ShowEdit();

    CEventAreaController m_areas;
    sentrel::ID m_cameraId; // whose video is wanted
    QTimer m_rightTimer;
    QLabel* const m_video;
    CLiveViewEventTip* const m_tip;
    const std::unique_ptr<CLiveViewControllerPlugin> m_cameras;
    const std::unique_ptr<CLiveViewController> m_liveView;
};
