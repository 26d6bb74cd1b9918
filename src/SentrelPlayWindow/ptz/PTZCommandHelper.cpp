/*
 * Turns the requests of a panel into jobs in the queue of the camera it holds. Moves go through
 * CPTZMoves, which is made for the first move and dropped with the camera, and then through Send
 * like the other commands. Post binds each job to an errand with the camera and the widget for
 * messages.
 */
#include "SentrelPlayWindow/ptz/PTZCommandHelper.h"

#include "platform/modexa/Client.h"
#include "SentrelPlayWindow/ptz/PTZMoves.h"

CPTZCommandHelper::CPTZCommandHelper(QWidget* parent)
    : m_parent(parent)
{
}

CPTZCommandHelper::~CPTZCommandHelper()
{
    StopMoves();
}

bool CPTZCommandHelper::SetCamera(sentrel::ICamera* camera)
{
    if (camera == m_camera)
        return true;
    StopMoves();
    m_moves.reset();
    m_camera = IsZeroChannelCamera(camera) ? nullptr : camera;
    // Replacing the queue also ends the weak pointers that Ask has handed out, so late answers
    // about the previous camera are dropped.
    m_queue = m_camera ? std::make_shared<CPTZCommandQueue>(*m_camera) : nullptr;
    return true;
}

bool CPTZCommandHelper::IsValidCamera(const sentrel::ICamera* camera)
{
    return camera && camera->GetID() != sentrel::ID();
}

bool CPTZCommandHelper::IsZeroChannelCamera(sentrel::ICamera* camera)
{
    return IsValidCamera(camera) && Modexa::Controller().IsZeroChannel(camera);
}

bool CPTZCommandHelper::Control(unsigned command, bool stop, int speed, Taken taken)
{
    if (!HasCamera())
        return false;
    if (!m_moves)
        m_moves = std::make_shared<CPTZMoves>(*m_camera, *m_queue);
    return Send(m_moves->Control(command, stop, speed), std::move(taken));
}

void CPTZCommandHelper::StopMoves()
{
    if (m_moves)
        m_moves->StopAll();
}

bool CPTZCommandHelper::Send(Work work, Taken taken, Refused refused)
{
    // The state is captured now, so the answer is noted for the camera that was asked, even if
    // another is held by then.
    return Post(CPTZCommandQueue::Commands, [=, state = GetState()](CPTZErrand& errand) {
        const bool wasTaken = work(errand);
        if (wasTaken && taken)
            errand.Answer([taken, state] { taken(state); });
        else if (!wasTaken && refused)
            errand.Answer(refused);
    });
}

bool CPTZCommandHelper::Post(CPTZCommandQueue::Lane lane, std::function<void(CPTZErrand&)> job)
{
    if (!HasCamera())
        return false;
    m_queue->Post(lane, [job = std::move(job), errand = CPTZErrand(*m_camera, m_parent)]() mutable { job(errand); });
    return true;
}
