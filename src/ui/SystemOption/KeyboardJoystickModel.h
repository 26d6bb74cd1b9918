#pragma once

#include <QStandardItemModel>

namespace Sentrel {

// What the key maps store for the feature of this row; 0 when there is no such row.
int GetFunctionCode(int row);

// The features of live view and PTZ, each with its key of the keyboard and of the joystick.
class CKeyboardJoystickModel : public QStandardItemModel {
    Q_OBJECT

public:
    enum Column { Number, Feature, Keyboard, Joystick };

    explicit CKeyboardJoystickModel(QObject* parent);

    void Refresh(); // from the stores
    bool IsModified() const;
    bool Save(); // false when the database refused it
    void SetReadOnly(bool isReadOnly) { m_isReadOnly = isReadOnly; } // from the next Refresh on

    // -1 for a text that names no key.
    static int GetKeyboardKey(const QString& text);
    static int GetJoystickKey(const QString& text);

private:
    static QStringList GetFeatureNames();
    void AppendFeature(const QString& name);
    int GetShownKey(int row, Column column) const;
    template <class Store> bool Differs(const Store& store, Column column) const;
    template <class Store> bool SaveKeys(Store& store, Column column);
    void OnDataChanged(const QModelIndex& topLeft, const QModelIndex& bottomRight);

    bool m_isReadOnly = false;
};

} // namespace Sentrel
