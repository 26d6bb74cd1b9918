#pragma once

#include <QWidget>

#include <memory>

namespace Ui {
class CAdvancedSearchWidgetUi;
}

namespace Sentrel {

// The header of a panel that folds in and out. All of it acts as its button.
class CAdvancedSearchWidget : public QWidget {
    Q_OBJECT

public:
    explicit CAdvancedSearchWidget(QWidget* parent = nullptr);
    ~CAdvancedSearchWidget() override;

signals:
    void SignalClicked(bool unfolded);

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void enterEvent(QEnterEvent* event) override;
    void leaveEvent(QEvent* event) override;

private:
    void UpdateStyle(bool hovered);

    std::unique_ptr<Ui::CAdvancedSearchWidgetUi> m_ui;
};

} // namespace Sentrel
