#include "platform/toolkit/Skin.h"

#include <QApplication>
#include <QCalendarWidget>
#include <QFile>
#include <QFileInfo>
#include <QHash>
#include <QPainter>
#include <QPalette>
#include <QProxyStyle>
#include <QStyleOption>
#include <QTextCharFormat>

namespace SentrelGUIToolkit {

namespace {

// What neither palette nor style sheet can say.
class SkinStyle : public QProxyStyle {
public:
    SkinStyle()
        : QProxyStyle("Fusion")
    {
    }

    // Selected icons keep their colours, since these have a meaning; disabled ones fade.
    QPixmap generatedIconPixmap(QIcon::Mode mode, const QPixmap& picture, const QStyleOption*) const override
    {
        if (mode != QIcon::Disabled)
            return picture;
        QPixmap faded(picture.size());
        faded.setDevicePixelRatio(picture.devicePixelRatio());
        faded.fill(Qt::transparent);
        QPainter painter(&faded);
        painter.setOpacity(0.4);
        painter.drawPixmap(0, 0, picture);
        return faded;
    }

    QIcon standardIcon(StandardPixmap which, const QStyleOption* option, const QWidget* widget) const override
    {
        static const QHash<StandardPixmap, const char*> pictures{{SP_ArrowBack, "Back"}, {SP_ArrowForward, "Forward"},
            {SP_ArrowLeft, "Back"}, {SP_ArrowRight, "Forward"}, {SP_ComputerIcon, "Computer"},
            {SP_DirClosedIcon, "Folder"}, {SP_DirHomeIcon, "Home"}, {SP_DirIcon, "Folder"}, {SP_DirOpenIcon, "Folder"},
            {SP_DriveHDIcon, "Disk"}, {SP_FileDialogDetailedView, "Details"}, {SP_FileDialogListView, "List"},
            {SP_FileDialogNewFolder, "NewFolder"}, {SP_FileDialogToParent, "Parent"}, {SP_FileIcon, "File"},
            {SP_LineEditClearButton, "Clear"}, {SP_MessageBoxCritical, "Error"},
            {SP_MessageBoxInformation, "Information"}, {SP_MessageBoxQuestion, "Question"},
            {SP_MessageBoxWarning, "Warning"}};
        const char* picture = pictures.value(which);
        return picture ? QIcon(QString(":/Sentrel/Skin/%1.png").arg(picture))
                       : QProxyStyle::standardIcon(which, option, widget);
    }

    QPixmap standardPixmap(StandardPixmap which, const QStyleOption* option, const QWidget* widget) const override
    {
        const QIcon icon = standardIcon(which, option, widget);
        const QList<QSize> sizes = icon.availableSizes();
        return sizes.isEmpty() ? QProxyStyle::standardPixmap(which, option, widget) : icon.pixmap(sizes.first());
    }

    // Qt paints weekends in a red of its own.
    void polish(QWidget* widget) override
    {
        QProxyStyle::polish(widget);
        if (auto* calendar = qobject_cast<QCalendarWidget*>(widget))
            for (const Qt::DayOfWeek day : {Qt::Saturday, Qt::Sunday})
                calendar->setWeekdayTextFormat(day, {});
    }

    // The height of rows stands here because a style sheet with rules for items draws their icons twice.
    QSize sizeFromContents(
        ContentsType type, const QStyleOption* option, const QSize& size, const QWidget* widget) const override
    {
        QSize result = QProxyStyle::sizeFromContents(type, option, size, widget);
        if (type == CT_ItemViewItem)
            result.setHeight(std::max(result.height(), 24));
        return result;
    }

    void drawPrimitive(
        PrimitiveElement element, const QStyleOption* option, QPainter* painter, const QWidget* widget) const override
    {
        if (element == PE_PanelItemViewItem && option->state.testFlag(State_MouseOver)
            && option->state.testFlag(State_Enabled) && !option->state.testFlag(State_Selected))
            painter->fillRect(option->rect, option->palette.color(QPalette::Light));
        QProxyStyle::drawPrimitive(element, option, painter, widget);
    }
};

} // namespace

static QString ReadText(const QString& path)
{
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? QString::fromUtf8(file.readAll()) : QString();
}

static QHash<QString, QColor> ReadColours()
{
    QHash<QString, QColor> colours;
    for (const QString& line : ReadText(":/Sentrel/Skin/colours.txt").split('\n')) {
        const QStringList words = line.simplified().split(' ');
        if (words.size() == 2)
            colours[words[0]] = QColor(words[1]);
    }
    return colours;
}

static QPalette MakePalette()
{
    const QHash<QString, QColor> colours = ReadColours();
    QPalette palette;
    const auto set = [&](const char* colour, std::initializer_list<QPalette::ColorRole> roles) {
        for (const QPalette::ColorRole role : roles)
            palette.setColor(role, colours[colour]);
    };
    set("window", {QPalette::Window, QPalette::AlternateBase});
    set("panel", {QPalette::Button, QPalette::ToolTipBase, QPalette::Mid});
    set("field", {QPalette::Base, QPalette::Dark, QPalette::Shadow});
    set("hover", {QPalette::Light});
    set("line", {QPalette::Midlight});
    set("text",
        {QPalette::WindowText, QPalette::Text, QPalette::ButtonText, QPalette::ToolTipText, QPalette::HighlightedText,
            QPalette::BrightText});
    set("dim", {QPalette::PlaceholderText});
    set("select", {QPalette::Highlight});
    set("accent", {QPalette::Link, QPalette::LinkVisited});
    for (const QPalette::ColorRole role :
        {QPalette::WindowText, QPalette::Text, QPalette::ButtonText, QPalette::HighlightedText})
        palette.setColor(QPalette::Disabled, role, colours["dim"]);
    palette.setColor(QPalette::Disabled, QPalette::Highlight, colours["line"]);
    return palette;
}

bool LoadSkin(const QString& name)
{
    const QString builtIn = "Kelvane";
    QString sheet;
    if (name != builtIn && !name.isEmpty() && QFileInfo(name).fileName() == name)
        sheet = ReadText(QCoreApplication::applicationDirPath() + "/plugins/skins/" + name + ".qss");
    const bool isFound = name == builtIn || !sheet.isEmpty();
    if (sheet.isEmpty())
        sheet = ReadText(":/Sentrel/Skin/Kelvane.qss");

    QApplication::setStyle(new SkinStyle);
    QApplication::setPalette(MakePalette());
    qApp->setStyleSheet(sheet);
    return isFound;
}

} // namespace SentrelGUIToolkit
