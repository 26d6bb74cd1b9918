#pragma once

#include <QLabel>

// "<item> Event Configuration", or as much of the item's name as there is room for. The tool tip has it all.
class CEventTitle : public QLabel {
    Q_OBJECT

public:
    explicit CEventTitle(QWidget* parent = nullptr);

    void ShowItem(const QString& name);
    void ShowNothing();

protected:
    void resizeEvent(QResizeEvent* event) override;

private:
    void Fit();

    QString m_name;
    QString m_ending;
};
