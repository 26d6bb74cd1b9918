/*
 * Offers window sizes as checkable actions and applies the chosen one to the window that the menu
 * belongs to. The window is looked up anew on each call and must be a CWidgetSizeFactory,
 * otherwise nothing happens. Apply() changes the window; OnUpdateResolution() makes the entries
 * follow it.
 */
#include "ui/MainWindow/Title/ResolutionMenu.h"

#include "platform/toolkit/WidgetSizeFactory.h"
#include "platform/toolkit/Windows.h"

#include <QActionGroup>
#include <QScreen>

using SentrelGUIToolkit::CWidgetSizeFactory;

namespace Sentrel {

namespace {

// Not a real size, so it cannot clash with an offered one. Bounding it to a screen leaves it
// unchanged, which keeps its entry enabled.
constexpr QSize FullScreen(-1, -1);

QWidget* FindWindow(const QWidget* menu)
{
    return SentrelGUIToolkit::GetIndependentWindow(menu, "QMenu");
}

} // namespace

CResolutionMenu::CResolutionMenu(QWidget* parent)
    : CMenu(parent)
    , m_sizes(new QActionGroup(this))
{
    const auto add = [this](const QString& text, const QSize& size) {
        QAction* action = m_sizes->addAction(text);
        action->setCheckable(true);
        action->setData(size);
        connect(action, &QAction::triggered, this, [this, size] { Apply(size); });
    };
    for (const QSize& size : {QSize(1024, 768), QSize(1280, 1024), QSize(1440, 900), QSize(1680, 1050)})
        add(QString("%1*%2").arg(size.width()).arg(size.height()), size);
    add(tr("Full Screen"), FullScreen);
    addActions(m_sizes->actions());
}

QAction* CResolutionMenu::FindAction(const QSize& size) const
{
    const QList<QAction*> actions = m_sizes->actions();
    const auto found = std::find_if(
        actions.begin(), actions.end(), [&](const QAction* action) { return action->data().toSize() == size; });
    return found == actions.end() ? nullptr : *found;
}

void CResolutionMenu::Apply(const QSize& size)
{
    QWidget* window = FindWindow(this);
    auto* factory = dynamic_cast<CWidgetSizeFactory*>(window);
    if (!factory)
        return;
    if (size == FullScreen)
        factory->ShowFullScreen(window);
    else
        factory->ShowNormal(window, size);
}

void CResolutionMenu::OnUpdateResolution()
{
    const QWidget* window = FindWindow(this);
    const auto* factory = dynamic_cast<const CWidgetSizeFactory*>(window);
    if (!factory)
        return;
    const QScreen& screen = *window->screen();
    const QSize present = factory->IsFullScreen(window) ? FullScreen : window->size();
    for (QAction* action : m_sizes->actions()) {
        const QSize size = action->data().toSize();
        // A size that doesn't fit is changed by the bounding: 1680x1050 on a 1440x900 screen
        // becomes 1440x900, so its entry is disabled.
        action->setEnabled(size.boundedTo(screen.size()) == size);
        // Compares with the available area, so a window that fills it still gets its mark: if
        // 1440x860 of a 1440x900 screen is available, a window of 1440x860 marks "1440*900".
        action->setChecked(action->isEnabled() && size.boundedTo(screen.availableSize()) == present);
    }
}

void CResolutionMenu::OnShowResolution(int width, int height)
{
    if (FindAction({width, height})) {
        Apply({width, height});
        // No entry was clicked on this path, so the marks have to be brought up to date here.
        OnUpdateResolution();
    }
}

} // namespace Sentrel
