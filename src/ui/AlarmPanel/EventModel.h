#pragma once

#include <QStandardItemModel>

// The event list: what the client has had to tell, the newest first.
class CEventModel : public QStandardItemModel {
    Q_OBJECT

public:
    static constexpr int MaxRows = 1000;

    enum Column { Time, Description };

    explicit CEventModel(QObject* parent);

private:
    void OnAddEvent(const QString& text);
};
