/*
 * Shows the features in a table with their keys, and writes changed keys back to the two key
 * stores. The row ties everything together: GetFunctionCode turns it into the code that the stores
 * know, and the position of a shown text in KeyTexts is the key. Refresh builds the rows from the
 * stores; edits then live only in the cells until Save compares each row with its store. Meanwhile
 * OnDataChanged keeps a key from standing in two rows of a column.
 */
#include "ui/SystemOption/KeyboardJoystickModel.h"

#include "api/ItemRole.h"
#include "ui/SystemOption/BaseSysOpt.h"
#include "ui/SystemOption/PendingChanges.h"

namespace Sentrel {

namespace {

// Features whose codes follow one another, in the order of the rows.
struct FeatureRange {
    int Count;
    int FirstCode;
    const char* Name; // of features that are numbered
};

// 42 rows in all: row 0 has code 1, row 21 code 101, row 37 code 501 and row 41 code 601. The
// first range has no name because GetFeatureNames spells out its 21 features, so that list and
// this count must change together.
constexpr FeatureRange Ranges[] = {
    {21, 1, nullptr},
    {16, 101, QT_TRANSLATE_NOOP("Sentrel::CKeyboardJoystickModel", "Preset")},
    {4, 501, QT_TRANSLATE_NOOP("Sentrel::CKeyboardJoystickModel", "Cruise")},
    {1, 601, QT_TRANSLATE_NOOP("Sentrel::CKeyboardJoystickModel", "Track")},
};

constexpr int NoKey = -1;

struct Control {
    // The position in this list is the number that the store keeps, so a new order would show
    // stored keys under other names.
    QStringList KeyTexts; // by key
    int FirstAssignableKey;
    QHash<int, int> FixedKeys; // by row
};

const Control& KeyboardControl()
{
    // Row 0, the snapshot, is fixed to key 4, "Ctrl + Print Screen", and rows 13, 15, 17 and 19 to
    // the arrows. Row 12 and the diagonal directions are fixed to no key at all. Assignable keys
    // start at 5, "Ctrl + 1".
    static const Control control{
        {"Ctrl + Up", "Ctrl + Right", "Ctrl + Down", "Ctrl + Left", "Ctrl + Print Screen", "Ctrl + 1", "Ctrl + 2",
            "Ctrl + 3", "Ctrl + 4", "Ctrl + 5", "Ctrl + 6", "Ctrl + 7", "Ctrl + 8", "Ctrl + 9", "Ctrl + 0", "Ctrl + -",
            "Ctrl + +", "Ctrl + Home", "Ctrl + End", "Ctrl + Page Up", "Ctrl + Page Down"},
        5,
        {{0, 4}, {12, NoKey}, {13, 0}, {14, NoKey}, {15, 1}, {16, NoKey}, {17, 2}, {18, NoKey}, {19, 3}, {20, NoKey}}};
    return control;
}

const Control& JoystickControl()
{
    static const Control control{{"Up", "UpperRight", "Right", "LowerRight", "Down", "LowerLeft", "Left", "UpperLeft",
                                     "1", "2", "3", "4", "5", "6", "7", "8", "9", "10", "11", "12"},
        8, {{13, 0}, {14, 1}, {15, 2}, {16, 3}, {17, 4}, {18, 5}, {19, 6}, {20, 7}}};
    return control;
}

QStandardItem* MakeCell(const QString& text, bool isEditable)
{
    auto* cell = new QStandardItem(text);
    cell->setTextAlignment(Qt::AlignCenter);
    cell->setEditable(isEditable);
    return cell;
}

QStandardItem* MakeKeyCell(const Control& control, int row, int storedKey)
{
    if (control.FixedKeys.contains(row)) {
        // For NoKey, value() is asked for position -1 and gives an empty text, so the cell stays
        // blank.
        QStandardItem* cell = MakeCell(control.KeyTexts.value(control.FixedKeys[row]), false);
        cell->setToolTip(CKeyboardJoystickModel::tr("The default configuration can not be modified."));
        return cell;
    }
    // The empty choice at the end lets the operator take a key away. The stored key is counted
    // from the first assignable one: keyboard key 7 is choice 7 - 5 = 2, "Ctrl + 3". A key outside
    // the choices shows as blank.
    const QStringList choices = control.KeyTexts.mid(control.FirstAssignableKey) << QString();
    QStandardItem* cell = MakeCell(choices.value(storedKey - control.FirstAssignableKey), true);
    cell->setData(choices, ItemRole::ChoiceTexts);
    cell->setForeground(Qt::blue);
    QFont bold;
    bold.setBold(true);
    cell->setFont(bold);
    return cell;
}

sentrel::CKeyboardConfig& KeyboardKeys()
{
    return *CBaseSysOpt::Stores().GetKeyboardConfig();
}

sentrel::CJoystickConfig& JoystickKeys()
{
    return *CBaseSysOpt::Stores().GetJoystickConfig();
}

} // namespace

int GetFunctionCode(int row)
{
    for (const FeatureRange& range : Ranges) {
        // The row is counted down range by range: row 38 becomes 17, then 1, which lies within the
        // third range and gives 501 + 1 = 502. A negative row stays negative and ends at 0.
        if (row >= 0 && row < range.Count)
            return range.FirstCode + row;
        row -= range.Count;
    }
    return 0;
}

CKeyboardJoystickModel::CKeyboardJoystickModel(QObject* parent)
    : QStandardItemModel(parent)
{
    connect(this, &QAbstractItemModel::dataChanged, this, &CKeyboardJoystickModel::OnDataChanged);
}

QStringList CKeyboardJoystickModel::GetFeatureNames()
{
    // The order is that of the codes, and the fixed keys are tied to these rows by number.
    QStringList names = {tr("Snapshot"), tr("Fast"), tr("Slow"), tr("Focus Near (+)"), tr("Focus Far (-)"),
        tr("Zoom In (+)"), tr("Zoom Out (-)"), tr("IRIS Open (+)"), tr("IRIS Close (-)"), tr("Light Power On"),
        tr("Wipre Power On"), tr("Pan Auto"), tr("Preview PTZ Switch"), tr("Upward"), tr("To Upper Right"),
        tr("Rightward"), tr("To Lower Right"), tr("Downward"), tr("To Lower Left"), tr("Leftward"),
        tr("To Upper Left")};
    for (const FeatureRange& range : Ranges) {
        for (int number = 1; range.Name && number <= range.Count; ++number)
            names << tr(range.Name) + QString::number(number);
    }
    return names;
}

void CKeyboardJoystickModel::Refresh()
{
    // This drops the header too, so the labels are set anew each time, and the row numbers start
    // again from 0.
    clear();
    setHorizontalHeaderLabels({tr("Number"), tr("Feature Name"), tr("PC Keyboard"), tr("USB Joystick")});
    for (int column = 0; column < columnCount(); ++column)
        horizontalHeaderItem(column)->setTextAlignment(Qt::AlignCenter);
    for (const QString& name : GetFeatureNames())
        AppendFeature(name);
}

void CKeyboardJoystickModel::AppendFeature(const QString& name)
{
    const int row = rowCount();
    const int code = GetFunctionCode(row);
    const QList<QStandardItem*> cells = {MakeCell(QString::number(row + 1), false), MakeCell(name, false),
        MakeKeyCell(KeyboardControl(), row, KeyboardKeys().GetKeyOfCode(code)),
        MakeKeyCell(JoystickControl(), row, JoystickKeys().GetKeyOfCode(code))};
    if (m_isReadOnly) {
        for (QStandardItem* cell : cells)
            cell->setEnabled(false);
        // Otherwise the blue of the assignable keys would remain on a disabled cell.
        cells[Keyboard]->setForeground(Qt::gray);
        cells[Joystick]->setForeground(Qt::gray);
    }
    appendRow(cells);
}

int CKeyboardJoystickModel::GetKeyboardKey(const QString& text)
{
    return int(KeyboardControl().KeyTexts.indexOf(text));
}

int CKeyboardJoystickModel::GetJoystickKey(const QString& text)
{
    return int(JoystickControl().KeyTexts.indexOf(text));
}

int CKeyboardJoystickModel::GetShownKey(int row, Column column) const
{
    // The key is found again from its text alone, which is why key texts are not translated. A
    // blank cell gives -1.
    const QString text = item(row, column)->text();
    return column == Keyboard ? GetKeyboardKey(text) : GetJoystickKey(text);
}

template <class Store> bool CKeyboardJoystickModel::Differs(const Store& store, Column column) const
{
    for (int row = 0; row < rowCount(); ++row) {
        if (GetShownKey(row, column) != store.GetKeyOfCode(GetFunctionCode(row)))
            return true;
    }
    return false;
}

bool CKeyboardJoystickModel::IsModified() const
{
    return Differs(KeyboardKeys(), Keyboard) || Differs(JoystickKeys(), Joystick);
}

template <class Store> bool CKeyboardJoystickModel::SaveKeys(Store& store, Column column)
{
    // If the database refuses, the end of this object gives the keys their former codes again, the
    // last change first.
    CPendingChanges changes;
    // The store passes over NoKey and the fixed keys.
    const auto bind = [&](int key, int code) { changes.Set(store, &Store::GetCodeOfKey, &Store::SetKey, code, key); };
    for (int row = 0; row < rowCount(); ++row) {
        const int code = GetFunctionCode(row);
        const int shown = GetShownKey(row, column);
        // Read anew for each row, as earlier rows may have moved the key. When key 5 goes from row
        // 22 to row 21, row 21 gives it code 101, and row 22 no longer finds it under code 102, so
        // it is not cleared again.
        const int stored = store.GetKeyOfCode(code);
        if (shown != stored) {
            // The old key is freed before the new one is bound; otherwise both would lead to this
            // feature.
            bind(stored, 0);
            bind(shown, code);
        }
    }
    return changes.Save(store);
}

bool CKeyboardJoystickModel::Save()
{
    return SaveKeys(KeyboardKeys(), Keyboard) && SaveKeys(JoystickKeys(), Joystick);
}

// A key serves one feature: the row that had it loses it.
void CKeyboardJoystickModel::OnDataChanged(const QModelIndex& topLeft, const QModelIndex&)
{
    const QString key = topLeft.data().toString();
    // Emptying another cell below calls this slot again, and the blank text ends that second call
    // here. Numbers and feature names are no keys and are left alone.
    if (key.isEmpty() || topLeft.column() < Keyboard)
        return;
    for (QStandardItem* cell : findItems(key, Qt::MatchExactly, topLeft.column())) {
        if (cell->row() != topLeft.row())
            cell->setText("");
    }
}

} // namespace Sentrel
