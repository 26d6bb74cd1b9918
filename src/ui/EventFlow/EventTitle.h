#pragma once

#include <QLabel>

// "<item> Event Configuration". Where that is too long the item's name gives way; the tool tip has it all.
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
