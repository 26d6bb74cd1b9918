#include "platform/toolkit/Skin.h"

#include "platform/toolkit/Icons.h"

#include <QAction>
#include <QApplication>
#include <QCalendarWidget>
#include <QDir>
#include <QFile>
#include <QFileDialog>
#include <QFileInfo>
#include <QHash>
#include <QHeaderView>
#include <QListView>
#include <QPainter>
#include <QPalette>
#include <QPixmapCache>
#include <QProxyStyle>
#include <QPushButton>
#include <QRegularExpression>
#include <QShortcut>
#include <QStyleOption>
#include <QTextCharFormat>

namespace SentrelGUIToolkit {

namespace {

constexpr int TabCloseSize = 16;

QString PictureOf(QStyle::StandardPixmap which)
{
    static const QHash<QStyle::StandardPixmap, const char*> pictures{{QStyle::SP_ArrowBack, "Back"},
        {QStyle::SP_ArrowForward, "Forward"}, {QStyle::SP_ArrowLeft, "Back"}, {QStyle::SP_ArrowRight, "Forward"},
        {QStyle::SP_ComputerIcon, "Computer"}, {QStyle::SP_DirClosedIcon, "Folder"}, {QStyle::SP_DirHomeIcon, "Home"},
        {QStyle::SP_DirIcon, "Folder"}, {QStyle::SP_DirLinkIcon, "Folder"}, {QStyle::SP_DirOpenIcon, "Folder"},
        {QStyle::SP_DriveHDIcon, "Disk"}, {QStyle::SP_FileDialogDetailedView, "Details"},
        {QStyle::SP_FileDialogListView, "List"}, {QStyle::SP_FileDialogNewFolder, "NewFolder"},
        {QStyle::SP_FileDialogToParent, "Parent"}, {QStyle::SP_FileIcon, "File"}, {QStyle::SP_FileLinkIcon, "File"},
        {QStyle::SP_LineEditClearButton, "Clear"}, {QStyle::SP_MessageBoxCritical, "Error"},
        {QStyle::SP_MessageBoxInformation, "Information"}, {QStyle::SP_MessageBoxQuestion, "Question"},
        {QStyle::SP_MessageBoxWarning, "Warning"}};
    const char* picture = pictures.value(which);
    return picture ? QString(":/Sentrel/Skin/%1.png").arg(picture) : QString();
}

// On the accent an icon is as dark as the text beside it. A disabled button has no fill.
void DarkenIcon(QPushButton& button)
{
    const QIcon light = button.icon();
    QPixmap dark = light.pixmap(button.iconSize(), qApp->devicePixelRatio());
    QPainter painter(&dark);
    painter.setCompositionMode(QPainter::CompositionMode_SourceIn);
    painter.fillRect(dark.rect(), GetSkinColour("field"));
    painter.end();
    QIcon icon(dark);
    icon.addPixmap(light.pixmap(button.iconSize(), qApp->devicePixelRatio(), QIcon::Disabled), QIcon::Disabled);
    button.setIcon(icon);
}

// Of the focus frames that Qt draws. For a whole row it names no widget, and only the background tells the selection.
bool IsUnselectedRow(const QStyleOption& option, const QWidget* widget)
{
    const auto* focus = qstyleoption_cast<const QStyleOptionFocusRect*>(&option);
    const bool isRow = !widget || option.state.testFlag(QStyle::State_Item);
    return focus && isRow && focus->backgroundColor != option.palette.color(QPalette::Highlight);
}

// A pen would reach half a line out of it on a scaled screen, and leave that behind.
void DrawFrame(QPainter& painter, const QRect& rect, const QColor& colour)
{
    for (const QRect& edge : QRegion(rect) - rect.adjusted(1, 1, -1, -1))
        painter.fillRect(edge, colour);
}

// Qt gives the columns and places of its file dialog less room than their texts need. Wider columns stay as they were
// dragged.
void WidenColumns(QFileDialog& dialog)
{
    constexpr QSize RoomyDialog(800, 480);
    constexpr int CellMargins = 16;
    constexpr int PlacesWidth = 120;
    auto* places = dialog.findChild<QListView*>("sidebar");
    places->setIconSize({16, 16});
    places->setMinimumWidth(PlacesWidth);
    auto* header = dialog.findChild<QHeaderView*>();
    const QString date = QLocale::system().toString(QDateTime({2088, 12, 28}, {22, 58, 58}), QLocale::ShortFormat);
    const std::pair<int, QString> longTexts[] = {{1, "888.88 MiB"}, {2, "XML document"}, {3, date}};
    for (const auto& [column, text] : longTexts) {
        const int width = header->fontMetrics().horizontalAdvance(text) + CellMargins;
        header->resizeSection(column, std::max(width, header->sectionSize(column)));
    }
    dialog.resize(dialog.size().expandedTo(RoomyDialog));
}

// The operator can choose files and make folders in the dialog. He can't delete, rename or move files there, for which
// he may have no right.
void KeepFiles(QFileDialog& dialog)
{
    for (const char* action : {"qt_delete_action", "qt_rename_action"})
        dialog.findChild<QAction*>(action)->setVisible(false);
    for (const char* name : {"listView", "treeView"}) {
        auto* files = dialog.findChild<QAbstractItemView*>(name);
        files->setEditTriggers(QAbstractItemView::NoEditTriggers); // the name of a new folder can still be typed
        files->setAcceptDrops(false);
        for (QShortcut* key : files->findChildren<QShortcut*>()) // Delete
            key->setEnabled(false);
    }
}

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
        const QString picture = PictureOf(which);
        return picture.isEmpty() ? QProxyStyle::standardIcon(which, option, widget) : GetIcon(picture);
    }

    // Asks standardIcon for nothing: Qt's calls this function in turn.
    QPixmap standardPixmap(StandardPixmap which, const QStyleOption* option, const QWidget* widget) const override
    {
        const QString picture = PictureOf(which);
        return picture.isEmpty() ? QProxyStyle::standardPixmap(which, option, widget) : QPixmap(picture);
    }

    void polish(QWidget* widget) override
    {
        QProxyStyle::polish(widget);
        auto* button = qobject_cast<QPushButton*>(widget);
        if (button && button->property("main").toBool() && !button->icon().isNull())
            DarkenIcon(*button);
        if (qobject_cast<QFileDialog*>(widget))
            widget->installEventFilter(this); // it has no columns yet
        // Qt paints weekends in a red of its own.
        if (auto* calendar = qobject_cast<QCalendarWidget*>(widget))
            for (const Qt::DayOfWeek day : {Qt::Saturday, Qt::Sunday})
                calendar->setWeekdayTextFormat(day, {});
    }

    bool eventFilter(QObject* watched, QEvent* event) override
    {
        if (event->type() == QEvent::Show && !event->spontaneous()) {
            if (auto* dialog = qobject_cast<QFileDialog*>(watched)) {
                KeepFiles(*dialog);
                connect(dialog, &QFileDialog::fileSelected,
                    [](const QString& path) { QDir().mkpath(QFileInfo(path).path()); }); // a typed folder may be new
                WidenColumns(*dialog);
            }
        }
        return QProxyStyle::eventFilter(watched, event);
    }

    int pixelMetric(PixelMetric metric, const QStyleOption* option, const QWidget* widget) const override
    {
        const bool isMargin = metric == PM_LayoutLeftMargin || metric == PM_LayoutTopMargin
            || metric == PM_LayoutRightMargin || metric == PM_LayoutBottomMargin;
        if (isMargin && widget && widget->property(DialogContentProperty).toBool())
            return DialogMargin;
        if (metric == PM_TabCloseIndicatorWidth || metric == PM_TabCloseIndicatorHeight)
            return TabCloseSize;
        return QProxyStyle::pixelMetric(metric, option, widget);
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
        // Fusion would tint the text. Fields and buttons show the focus by their edge; of rows only the selected ones
        // show that they are current.
        if (element != PE_FrameFocusRect)
            QProxyStyle::drawPrimitive(element, option, painter, widget);
        else if (IsUnselectedRow(*option, widget))
            DrawFrame(*painter, option->rect, option->palette.color(QPalette::Link));
    }
};

} // namespace

static constexpr char BuiltInColours[] = ":/Sentrel/Skin/colours.txt";

static QString ReadText(const QString& path)
{
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? QString::fromUtf8(file.readAll()) : QString();
}

using Colours = QHash<QString, QColor>;

static Colours ReadColours(const QString& path)
{
    Colours colours;
    for (const QString& line : ReadText(path).split('\n')) {
        const QStringList words = line.simplified().split(' ');
        if (words.size() == 2 && QColor::isValidColorName(words[1]))
            colours[words[0]] = QColor(words[1]);
    }
    return colours;
}

// Those of the loaded skin, at first the built-in ones.
static Colours& CurrentColours()
{
    static Colours colours = ReadColours(BuiltInColours);
    return colours;
}

QColor GetSkinColour(const QString& name)
{
    return CurrentColours().value(name);
}

QString InSkinColours(QString text)
{
    static const QRegularExpression name("@([a-z]+)\\b");
    qsizetype from = 0;
    for (auto match = name.match(text); match.hasMatch(); match = name.match(text, from)) {
        const QColor colour = GetSkinColour(match.captured(1));
        const QString word = colour.isValid() ? colour.name() : match.captured();
        text.replace(match.capturedStart(), match.capturedLength(), word);
        from = match.capturedStart() + word.size();
    }
    return text;
}

void SetMainButton(QPushButton& button, bool isMain)
{
    button.setProperty("main", isMain);
    if (button.testAttribute(Qt::WA_WState_Polished)) {
        button.style()->unpolish(&button);
        button.style()->polish(&button);
        button.update();
    }
}

static QPalette MakePalette()
{
    QPalette palette;
    const auto set = [&](const char* colour, std::initializer_list<QPalette::ColorRole> roles) {
        for (const QPalette::ColorRole role : roles)
            palette.setColor(role, GetSkinColour(colour));
    };
    set("window", {QPalette::Window, QPalette::AlternateBase});
    set("panel", {QPalette::Button, QPalette::ToolTipBase, QPalette::Mid});
    set("field", {QPalette::Base, QPalette::Dark, QPalette::Shadow});
    set("hover", {QPalette::Light});
    set("line", {QPalette::Midlight});
    set("text",
        {QPalette::WindowText, QPalette::Text, QPalette::ButtonText, QPalette::ToolTipText, QPalette::HighlightedText,
            QPalette::BrightText});
    set("caption", {QPalette::PlaceholderText});
    set("select", {QPalette::Highlight});
    set("accent", {QPalette::Link, QPalette::LinkVisited});
    for (const QPalette::ColorRole role : {QPalette::WindowText, QPalette::Text, QPalette::ButtonText,
             QPalette::HighlightedText, QPalette::PlaceholderText})
        palette.setColor(QPalette::Disabled, role, GetSkinColour("dim"));
    palette.setColor(QPalette::Disabled, QPalette::Highlight, GetSkinColour("line"));
    return palette;
}

bool LoadSkin(const QString& name)
{
    const QString builtIn = "Kelvane";
    QString sheet;
    Colours colours;
    if (name != builtIn && !name.isEmpty() && QFileInfo(name).fileName() == name) {
        const QString file = QCoreApplication::applicationDirPath() + "/plugins/skins/" + name;
        sheet = ReadText(file + ".qss");
        colours = ReadColours(file + ".txt");
    }
    const bool isFound = name == builtIn || !sheet.isEmpty() || !colours.isEmpty();
    if (sheet.isEmpty())
        sheet = ReadText(":/Sentrel/Skin/Kelvane.qss");
    CurrentColours() = ReadColours(BuiltInColours);
    CurrentColours().insert(colours);
    QPixmapCache::clear(); // pictures of the former skin

    QApplication::setAttribute(Qt::AA_DontUseNativeDialogs); // in the desktop's file dialog files can be deleted
    QApplication::setStyle(new SkinStyle);
    QApplication::setPalette(MakePalette());
    qApp->setStyleSheet(InSkinColours(sheet));
    return isFound;
}

} // namespace SentrelGUIToolkit
