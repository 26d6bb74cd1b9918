/*
 * Shows the client's name, version and progress while it starts, painting them itself over a plain
 * background.
 */
#pragma once

#include <QSplashScreen>

namespace Sentrel {

class CSplashScreen : public QSplashScreen {
    Q_OBJECT

public:
    CSplashScreen();

    void SetProgress(int percent); // drawn before it returns

protected:
    bool event(QEvent* event) override;
    void drawContents(QPainter* painter) override;

private:
    QString m_maker;
    int m_percent = 0;
};

} // namespace Sentrel
