#pragma once

#include "platform/toolkit/BaseDialog.h"
#include "ui/MainWindow/Title/Guide/BorrowedPage.h"

#include <functional>
#include <memory>

class CPicLabel;

namespace Ui {
class CGuideDlgClass;
}

namespace Sentrel {

// A set-up step of the guide, done on a real page.
struct GuideStep {
    QString Name;
    QWidget* Page;
    std::function<void()> Prepare; // for a page that serves several steps
};

// Presents the client, then leads through its set-up.
class CGuideDlg : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    explicit CGuideDlg(QWidget* parent);
    ~CGuideDlg() override;

    void AddStep(const GuideStep& step); // three at most

    void reject() override;

private:
    struct Feature {
        CPicLabel* Label;
        QString Picture;
        QString Title;
        QString Description;
    };

    void CreateFeatures();
    void SelectFeature(const Feature& feature);

    void LeaveStep(); // the page may offer to save
    void GoTo(int step); // 0 is the home page
    void OfferWayOn(); // the button that leads on is the main one and has the focus
    void ShowStepBar(int current);

    void OnStatusBtnClicked();
    void OpenFirstPage();

    std::unique_ptr<Ui::CGuideDlgClass> m_ui;
    CBorrowedPage m_resources;
    std::vector<GuideStep> m_steps;
    std::vector<Feature> m_features;
    int m_step = 0;
};

} // namespace Sentrel
