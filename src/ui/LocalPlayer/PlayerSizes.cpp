#include "ui/LocalPlayer/PlayerSizes.h"

#include "platform/toolkit/BaseDialog.h"
#include "platform/toolkit/Windows.h"

#include <QEvent>
#include <QScreen>
#include <QToolButton>

static constexpr QSize WindowSizes[] = {{360, 408}, {712, 696}}; // by SizeMode
static constexpr QSize LargestNormalSize(1024, 768);
static constexpr QSize ModeButtonSize(32, 20);
static constexpr QSize WindowButtonSize(24, 23);

// The picture is the same when the button is disabled.
static QIcon TitleIcon(const QString& name)
{
    const QString path = ":/Sentrel/Dialog/Images/Public/Control/Dialog/" + name + ".png";
    QIcon icon(path);
    icon.addFile(path, {}, QIcon::Disabled);
    return icon;
}

CPlayerSizes::CPlayerSizes(SentrelGUIToolkit::CBaseDialog& window)
    : m_window(window)
    , m_cifButton(AddButton("m_pBtnCIF", ModeButtonSize, {}))
    , m_fourCifButton(AddButton("m_pBtn4CIF", ModeButtonSize, {}))
    , m_maxButton(AddButton("m_pMaxBtn", WindowButtonSize, tr("Maximize")))
    , m_normalButton(AddButton("m_pNormalBtn", WindowButtonSize, tr("Restore")))
{
    m_cifButton->setIconSize(ModeButtonSize);
    m_fourCifButton->setIconSize(ModeButtonSize);
    m_maxButton->setIcon(TitleIcon("FullScreen"));
    m_normalButton->setIcon(TitleIcon("Normal"));
    connect(m_cifButton, &QToolButton::clicked, this, [this] { ResizeForMode(Cif); });
    connect(m_fourCifButton, &QToolButton::clicked, this, [this] { ResizeForMode(FourCif); });
    connect(m_maxButton, &QToolButton::clicked, this, &CPlayerSizes::OnShowMax);
    connect(m_normalButton, &QToolButton::clicked, this, &CPlayerSizes::OnShowNormal);

    m_normalPos = window.screen()->availableGeometry().center() - QRect({}, WindowSizes[Cif]).center();
    ResizeForMode(Cif);
    window.installEventFilter(this);
}

QToolButton* CPlayerSizes::AddButton(const char* name, const QSize& size, const QString& tip)
{
    auto* button = new QToolButton(&m_window);
    button->setObjectName(name);
    button->setFixedSize(size);
    button->setToolTip(tip);
    m_window.AddTitleBtn(button);
    return button;
}

void CPlayerSizes::ResizeForMode(SizeMode mode)
{
    m_sizeMode = mode;
    OnShowNormal();
}

void CPlayerSizes::OnShowMax()
{
    SetMaximizedLook(true);
    m_window.ShowFullScreen(&m_window);
}

void CPlayerSizes::OnShowNormal()
{
    const QPoint place = m_normalPos; // the window may move while its size changes
    m_window.ShowNormal(&m_window, WindowSizes[m_sizeMode]);
    m_window.move(SentrelGUIToolkit::GetAvailableGeometry({place, m_window.size()}, &m_window).topLeft());
    SetMaximizedLook(false);
}

void CPlayerSizes::SetMaximizedLook(bool maximized)
{
    m_maxButton->setVisible(!maximized);
    m_normalButton->setVisible(maximized);
    const auto mark = [&](QToolButton* button, SizeMode mode, const QString& picture) {
        const bool isPresent = !maximized && mode == m_sizeMode;
        button->setEnabled(!isPresent);
        button->setIcon(TitleIcon(isPresent ? picture + "Hover" : picture));
    };
    mark(m_cifButton, Cif, "Cif");
    mark(m_fourCifButton, FourCif, "4Cif");
}

void CPlayerSizes::KeepPlace()
{
    if (!m_window.isFullScreen() && !m_window.pos().isNull())
        m_normalPos = m_window.pos();
}

bool CPlayerSizes::eventFilter(QObject*, QEvent* event)
{
    switch (event->type()) {
    case QEvent::Move:
        KeepPlace();
        break;
    case QEvent::Resize:
    case QEvent::WindowStateChange:
        SetMaximizedLook(m_window.isFullScreen()
            || (m_window.width() > LargestNormalSize.width() && m_window.height() > LargestNormalSize.height()));
        break;
    case QEvent::HideToParent: // it opens again at the size of its mode
        KeepPlace();
        OnShowNormal();
        break;
    default:
        break;
    }
    return false;
}
