#pragma once

#include "fixtures/client/Client.h"
#include "ui/EventFlow/BaseEventConfig.h"
#include "ui/EventManagement/EventManagement.h"
#include "ui/Trees/TreeViewWidget.h"

#include <QCheckBox>
#include <QComboBox>
#include <QTest>
#include <QTreeView>

// What the operator does on the Event Management page.
namespace fixtures {

inline Sentrel::CEventManagement& EventPage()
{
    static auto& page = ShowPage<Sentrel::CEventManagement>("EventManagement");
    return page;
}

template <class Widget = QWidget>
Widget& OnPage(const char* name, const std::source_location& place = std::source_location::current())
{
    return Find<Widget>(EventPage(), name, place);
}

inline void WaitForPage()
{
    Settle();
    if (!QTest::qWaitFor([] { return !EventPage().IsChoicePending(); }, 20000))
        qFatal("The page does not follow its tree.");
}

// Returns when the item is loaded.
inline void Choose(const QString& item, const char* tree = "m_pCameraTreeViewWidget")
{
    auto& view = *OnPage(tree).findChild<QTreeView*>();
    const QModelIndex row = FindRow(view, item);
    if (!row.isValid())
        qFatal("The tree has no row %s.", qPrintable(item));
    view.setCurrentIndex(row);
    WaitForPage();
}

// Of cameras, by the name of its form: "pageDefocus".
inline void ChooseEvent(const char* form)
{
    auto& types = OnPage<QComboBox>("m_pComboBoxCameraEventType");
    types.setCurrentIndex(types.findData(form));
}

// As the operator does: a schedule doesn't follow an entry that only the program has set.
inline void Pick(QComboBox& box, const QString& text)
{
    if (!box.isEnabled() || box.findText(text) == -1)
        qFatal("%s does not offer %s.", qPrintable(box.objectName()), qPrintable(text));
    box.setCurrentText(text);
    emit box.activated(box.currentIndex());
}

inline void TickRow(QAbstractItemView& view, const QString& text, bool isTicked = true)
{
    const QModelIndex row = FindRow(view, text);
    if (!row.isValid() || !view.isEnabled())
        qFatal("The row %s cannot be ticked.", qPrintable(text));
    view.setCurrentIndex(row);
    if (isTicked != (row.data(Qt::CheckStateRole).toInt() == Qt::Checked))
        QTest::keyClick(&view, Qt::Key_Space);
}

inline void TickRow(const char* table, const QString& text, bool isTicked = true)
{
    TickRow(OnPage<QTreeView>(table), text, isTicked);
}

// "A->1, [A->2]": the ticked ones stand in brackets.
inline QString RowsOf(const char* table)
{
    const QAbstractItemModel& model = *OnPage<QTreeView>(table).model();
    QStringList rows;
    for (int row = 0; row < model.rowCount(); ++row) {
        const QModelIndex index = model.index(row, 0);
        rows << QString(index.data(Qt::CheckStateRole).toInt() ? "[%1]" : "%1").arg(index.data().toString());
    }
    return rows.join(", ");
}

// The options are names of the dialog's boxes, which are clicked.
inline void CopyTo(
    const QStringList& targets, const QList<const char*>& options = {}, const char* button = "m_pBtnCopyto_Tamper")
{
    InDialog<CEventParamCopy>([=](CEventParamCopy& dialog) {
        for (const QString& target : targets)
            TickRow(Find<QTreeView>(dialog, "m_pCopyTree"), target);
        for (const char* option : options)
            Click(dialog, option);
        Screenshot(dialog, "event-copy");
        Confirm(dialog);
    });
    Click(EventPage(), button);
}

// Answers the notice.
inline QString Save(const char* button = "m_pBtnCoverSave")
{
    Click(EventPage(), button);
    return TakeNotice();
}

// The names of a tab's widgets. Those from the form on are null for the cameras, which have many forms.
struct EventTab {
    int index;
    const char *tree, *title, *copyButton, *saveButton, *form, *box, *outputs, *actions, *failed;

    void Choose(const QString& item) const
    {
        EventPage().SetCurrentTabIndex(index);
        fixtures::Choose(item, tree);
    }
    QTreeView& Tree() const { return *OnPage(tree).findChild<QTreeView*>(); }
    CBaseEventConfig& Form() const { return OnPage<CBaseEventConfig>(form); }
    QCheckBox& Box() const { return OnPage<QCheckBox>(box); }
    void Toggle() const { Click(EventPage(), box); }
    void CopyTo(const QStringList& targets, const QList<const char*>& options = {}) const
    {
        fixtures::CopyTo(targets, options, copyButton);
    }
    QString Save() const { return fixtures::Save(saveButton); }
};

inline const EventTab Cameras{
    0, "m_pCameraTreeViewWidget", "m_pLabelTitle_Temper", "m_pBtnCopyto_Tamper", "m_pBtnCoverSave"};
inline const EventTab Inputs{1, "m_pAlarmInTreeViewWidget", "m_pLabelTitle_AlarmIn", "m_pBtnCopyto_AlarmIn",
    "m_pBtnAlarmInSave", "pageAlarmIn", "m_pcheckBox_AlarmIn", "m_pTableWidget_AlarmIn_Alarmout",
    "m_pTableWidget_AlarmIn_Other", "Alarm Input Event Configuration Save failed! Error item:\n"};
inline const EventTab Exceptions{2, "m_pDeviceTreeViewWidget", "m_pLabelTitle_Device", "m_pBtnCopyto_Device",
    "m_pBtnDeviceSave", "pageDevice", "m_pcheckBox_Device", "m_pTableWidget_Device_AlarmOutput",
    "m_pTableWidget_Device_Other", "Device Event Configuration Save failed! Error item:\n"};

// The writes that devices have taken since the last call, as "Gate 3365 1: 4,16-19": device, command, channel and the
// bytes that changed.
inline QStringList TakeWrites()
{
    static const QRegularExpression write(R"(^\d+ (.+) Set(?:DVR|Device)Config (\d+) (\S+) \S+ ok changed (.*))");
    QStringList writes;
    for (const QString& call : SiteCalls("")) {
        if (const QRegularExpressionMatch match = write.match(call); match.hasMatch())
            writes << QString("%1 %2 %3: %4")
                          .arg(match.captured(1), match.captured(2), match.captured(3), match.captured(4));
    }
    Site("calls clear");
    return writes;
}

// Device by device: they are written side by side.
inline QStringList TakeSortedWrites()
{
    QStringList writes = TakeWrites();
    std::ranges::stable_sort(writes, {}, [](const QString& write) { return write.section(' ', 0, 0); });
    return writes;
}

// The items that have got a row about their events since the last call, sorted.
inline QStringList TakeEventLog()
{
    QStringList names;
    for (const sentrel::OperationLogStruct& row : TakeOperationLog()) {
        if (row.LogType == sentrel::OperationLogStruct::EventParamConfig)
            names << QString::fromStdString(row.ElementName.empty() ? row.DeviceName : row.ElementName);
    }
    names.sort();
    return names;
}

} // namespace fixtures
