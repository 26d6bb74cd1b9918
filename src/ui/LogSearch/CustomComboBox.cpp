#include "ui/LogSearch/CustomComboBox.h"

#include "platform/toolkit/FilterTreeView.h"
#include "ui/LogSearch/CustomComboBoxModel.h"
#include "ui/LogSearch/DeviceLogTexts.h"
#include "ui/LogSearch/LocalLogTexts.h"

#include <QKeyEvent>
#include <QLineEdit>

using namespace SentrelGUIToolkit;

static constexpr int ViewHeight = 150;

CCustomComboBox::CCustomComboBox(QWidget* parent)
    : CLocationComboBox(parent)
    , m_model(new CCustomComboBoxModel(this))
{
    setEditable(true);
    setFocusPolicy(Qt::TabFocus);
    lineEdit()->setReadOnly(true);
    lineEdit()->setAcceptDrops(false);
    setContextMenuPolicy(Qt::NoContextMenu); // it would paste
    auto* container = new CFilterViewContainer(new CTableView(this), false, this, Qt::Popup);
    SetViewContainer(container);
    SetLocationModel(m_model);
    SetViewSize(-1, ViewHeight);
    container->installEventFilter(this);
    connect(this, &CCustomComboBox::SignalOk, this, &CCustomComboBox::OnCheckOutData);
}

void CCustomComboBox::SetAllItems(const QStringList& items)
{
    m_allItems = items;
    SetItemList(items);
}

void CCustomComboBox::SetItemList(QStringList items)
{
    if (!m_keepBlank)
        items.removeAll(CFilterTreeView::BlankText());
    items.sort();
    items.erase(std::unique(items.begin(), items.end()), items.end());
    m_model->SetItems(items);
    OnCheckOutData();
}

void CCustomComboBox::SetCheckedItems(const QStringList& items)
{
    const QSet<QString> wanted(items.begin(), items.end());
    m_model->SetChecked([&](const QString& text) { return wanted.contains(text); });
    OnCheckOutData();
}

void CCustomComboBox::CheckAll()
{
    m_model->SetChecked([](const QString&) { return true; });
    OnCheckOutData();
}

bool CCustomComboBox::IsAllItems(const QStringList& items) const
{
    if (items == m_model->GetItems())
        return true;
    const QSet<QString> given(items.begin(), items.end());
    return std::ranges::all_of(m_model->GetItems(), [&](const QString& text) { return given.contains(text); });
}

QStringList CCustomComboBox::ItemsForText(TypeMode mode, const QString& text) const
{
    if (mode == NoTypes || text.isEmpty())
        return {};
    const std::vector<LogTypeFamily> families =
        mode == DescriptionsOfKinds ? GetLocalLogFamilies() : GetDeviceLogFamilies();
    QStringList items;
    for (const QString& piece : text.split(u';', Qt::SkipEmptyParts)) {
        // "All" names no family, nor do the words of a file in another language.
        const auto family = std::ranges::find(families, piece, &LogTypeFamily::name);
        if (family == families.end())
            return m_allItems;
        std::ranges::copy_if(
            m_allItems, std::back_inserter(items), [&](const QString& item) { return family->types.contains(item); });
    }
    return items;
}

void CCustomComboBox::OnCheckOutData()
{
    m_checkedItems = m_model->GetChecked();
    const bool isAll = !m_checkedItems.isEmpty() && m_checkedItems.size() == m_model->rowCount();
    setEditText(isAll ? tr("All") : m_checkedItems.join(u';'));
    lineEdit()->setCursorPosition(0);
}

void CCustomComboBox::ReSetModel()
{
    m_allItems.clear();
    m_checkedItems.clear();
    clearEditText();
}

bool CCustomComboBox::eventFilter(QObject* watched, QEvent* event)
{
    if (event->type() == QEvent::Hide && qobject_cast<CFilterViewContainer*>(watched))
        emit SignalOk();
    return CLocationComboBox::eventFilter(watched, event);
}

// No key changes the text; the values are ticked in the pop-up.
void CCustomComboBox::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_Space || event->key() == Qt::Key_Down || event->key() == Qt::Key_F4)
        showPopup();
    else
        event->ignore();
}
