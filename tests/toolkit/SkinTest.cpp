/*
 * Checks the pictures, style sheets and colours of the skins against the table in the source tree,
 * the source texts and files written beside the program. Fault judges one line of the table, while
 * Luminance and Contrast measure how readable two colours are together. LoadSkin changes the style
 * sheet and palette of the whole application, so tests that depend on a skin load it first. The
 * last tests look at what Qt itself shows under the skin, above all in file dialogs.
 */
#include "platform/toolkit/Skin.h"
#include "fixtures/TestMain.h"

#include <QAbstractItemView>
#include <QAction>
#include <QApplication>
#include <QDirIterator>
#include <QFileDialog>
#include <QImageReader>
#include <QLineEdit>
#include <QMessageBox>
#include <QPalette>
#include <QRegularExpression>
#include <QTemporaryDir>
#include <QTimer>

#include <cmath>

// A file that can't be opened reads as empty, so callers that need to know the difference must
// check for it.
static QString ReadText(const QString& path)
{
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? QString::fromUtf8(file.readAll()) : QString();
}

// True when each pixel is fully transparent. Such a picture loads without an error and yet shows
// nothing.
static bool IsEmpty(const QImage& image)
{
    for (int y = 0; y < image.height(); ++y)
        for (int x = 0; x < image.width(); ++x)
            if (image.pixelColor(x, y).alpha() > 0)
                return false;
    return true;
}

// One pixel is enough, but it must have exactly this colour and opacity. Blended pixels at the
// edges don't count.
static bool Shows(const QPixmap& picture, const QColor& colour)
{
    const QImage image = picture.toImage();
    for (int y = 0; y < image.height(); ++y)
        for (int x = 0; x < image.width(); ++x)
            if (image.pixelColor(x, y) == colour)
                return true;
    return false;
}

// What is wrong with the picture of one line of the table; empty when it is sound.
static QString Fault(const QString& line)
{
    const QStringList words = line.simplified().split(' ');
    const QString path = ":/" + words[0];
    if (!QFile::exists(path))
        return path + " does not resolve";
    if (path.endsWith(".qss"))
        return ReadText(path).isEmpty() ? path + " is empty" : QString();

    const QImage image = QImageReader(path).read();
    if (image.isNull() || IsEmpty(image))
        return path + " shows nothing";
    QSize expected;
    // Sizes follow the first two words: "22" means 22 x 22, "24x16" gives both sides. The first
    // plain number counts, and a later pair replaces it. For a line whose second word begins with
    // "text:", plain numbers aren't taken as sizes.
    for (const QString& word : words.mid(2)) {
        const QStringList sides = word.split('x');
        if (const int side = word.toInt(); side > 0 && expected.isEmpty() && !words[1].startsWith("text:"))
            expected = QSize(side, side);
        else if (sides.size() == 2 && sides[0].toInt() > 0)
            expected = QSize(sides[0].toInt(), sides[1].toInt());
    }
    // In logical pixels, so a picture with a higher pixel ratio is measured at the size at which
    // it is drawn.
    const QSize size = image.deviceIndependentSize().toSize();
    return expected.isEmpty() || size == expected
        ? QString()
        : QString("%1 is %2 x %3").arg(path).arg(size.width()).arg(size.height());
}

// The relative luminance of WCAG: each channel is made linear, then weighted by how bright the eye
// sees it. Black gives 0 and white 1.
static double Luminance(const QColor& colour)
{
    const auto part = [](double value) {
        return value <= 0.04045 ? value / 12.92 : std::pow((value + 0.055) / 1.055, 2.4);
    };
    return 0.2126 * part(colour.redF()) + 0.7152 * part(colour.greenF()) + 0.0722 * part(colour.blueF());
}

// The contrast ratio of WCAG, the same in either order. White and black give 1.05 / 0.05 = 21,
// equal colours give 1.
static double Contrast(const QColor& one, const QColor& other)
{
    const double a = Luminance(one) + 0.05;
    const double b = Luminance(other) + 0.05;
    return std::max(a, b) / std::min(a, b);
}

class SkinTest : public QObject {
    Q_OBJECT

private slots:
    void EveryPictureOfTheTableLoadsAtItsSize();
    void EveryPathInTheSourcesResolves();
    void SkinsLieBesideTheProgram();
    void TextsHaveEnoughContrast();
    void QtFindsItsOwnPictures();
    void FileDialogsMakeFoldersAndChangeNoFile();

private:
    // Set by the build. The tests read the source tree, so it has to be there when they run.
    const QString m_project = SENTREL_SOURCE_DIR;
};

void SkinTest::EveryPictureOfTheTableLoadsAtItsSize()
{
    // Fault is tried first on a path that doesn't exist and on a wrong size. If it found nothing
    // there, the empty list below would prove nothing.
    QCOMPARE(Fault("Sentrel/Nowhere.png list-add 16"), QString(":/Sentrel/Nowhere.png does not resolve"));
    QCOMPARE(Fault("Sentrel/Icon/Images/Public/Icon/Add.png list-add 22"),
        QString(":/Sentrel/Icon/Images/Public/Icon/Add.png is 16 x 16"));

    QStringList faults;
    int count = 0;
    for (const QString& line : ReadText(m_project + "/resources/pictures.txt").split('\n')) {
        if (line.startsWith('#') || line.trimmed().isEmpty())
            continue;
        ++count;
        if (const QString fault = Fault(line); !fault.isEmpty())
            faults << fault;
    }
    // A table that can't be read gives no lines and so no faults. The count keeps that from
    // passing.
    QVERIFY(count > 300);
    QVERIFY2(faults.isEmpty(), qPrintable(faults.join('\n')));
}

void SkinTest::EveryPathInTheSourcesResolves()
{
    // Finds paths that are written out in full. A path put together at run time doesn't match and
    // isn't checked.
    static const QRegularExpression picture(":/(?:Sentrel|images)/[\\w/]+\\.(?:png|qss)");
    QStringList missing;
    for (const char* folder : {"/src", "/plugins"}) {
        QDirIterator files(m_project + folder, {"*.cpp", "*.h", "*.ui"}, QDir::Files, QDirIterator::Subdirectories);
        while (files.hasNext()) {
            const QString path = files.next();
            const QString text = ReadText(path);
            for (auto found = picture.globalMatch(text); found.hasNext();)
                if (const QString name = found.next().captured(); !QFile::exists(name))
                    missing << path + ": " + name;
        }
    }
    QVERIFY2(missing.isEmpty(), qPrintable(missing.join('\n')));
}

void SkinTest::SkinsLieBesideTheProgram()
{
    // Qt merely warns when it can't parse a style sheet. From here to the end of the test such a
    // warning is a failure.
    QTest::failOnWarning(QRegularExpression("stylesheet"));
    const QString folder = QCoreApplication::applicationDirPath() + "/plugins/skins/";
    QVERIFY(QDir().mkpath(folder));
    const auto write = [&](const char* file, const QByteArray& text) {
        QFile skin(folder + file);
        QVERIFY(skin.open(QIODevice::WriteOnly) && skin.write(text) == text.size());
    };
    // "@text" is replaced by the colour of that name, while "@site" names none and must stay as it
    // is.
    write("SkinTest.qss", "QLabel { color: @text; } /* ann@site */");
    // Lines that begin with # are comments, the others a name and a colour. "reddish" isn't a
    // colour, so the built-in alarm colour has to remain.
    write("SkinTest.txt", "# A light one\ntext #102030\nwindow #f0f0f0\nalarm reddish\n");
    const QString bell = ":/Sentrel/Alarm/Images/Alarm/AlarmClear.png"; // in the colour "text"

    QVERIFY(SentrelGUIToolkit::LoadSkin("Kelvane"));
    const QString builtIn = qApp->styleSheet();
    const QColor alarm = SentrelGUIToolkit::GetSkinColour("alarm");
    QVERIFY(builtIn.contains("QPushButton") && !builtIn.contains('@'));
    // The built-in skin must not show this colour, or finding it below would prove nothing.
    QVERIFY(!Shows(QPixmap(bell), "#102030"));

    QVERIFY(SentrelGUIToolkit::LoadSkin("SkinTest"));
    QCOMPARE(qApp->styleSheet(), QString("QLabel { color: #102030; } /* ann@site */"));
    QCOMPARE(QApplication::palette().color(QPalette::WindowText), QColor("#102030"));
    QCOMPARE(QApplication::palette().color(QPalette::Window), QColor("#f0f0f0"));
    // Loaded anew from the same path. A copy left in QPixmapCache would still have the old colour.
    QVERIFY(Shows(QPixmap(bell), "#102030"));
    QCOMPARE(SentrelGUIToolkit::GetSkinColour("alarm"), alarm); // what the file lacks or doesn't name as a colour

    // The last name leads to the files just written, so it must be refused for its form and not
    // because they are missing. After each failure the built-in skin is in force, not the one
    // loaded before.
    for (const char* name : {"Missing", "", "../skins/SkinTest"}) {
        QVERIFY(!SentrelGUIToolkit::LoadSkin(name));
        QCOMPARE(qApp->styleSheet(), builtIn);
        QVERIFY(!Shows(QPixmap(bell), "#102030"));
    }
    // Now just the colours are left, which is enough for a skin.
    QFile::remove(folder + "SkinTest.qss");
    QVERIFY(SentrelGUIToolkit::LoadSkin("SkinTest")); // the built-in sheet in other colours
    QVERIFY(qApp->styleSheet().contains("#102030"));
    QFile::remove(folder + "SkinTest.txt");
}

void SkinTest::TextsHaveEnoughContrast()
{
    SentrelGUIToolkit::LoadSkin("Kelvane");
    const QPalette palette = QApplication::palette();
    // Three kinds of text on three grounds. WCAG asks for at least 4.5 for text of normal size.
    for (const auto text : {QPalette::WindowText, QPalette::PlaceholderText, QPalette::Link})
        for (const auto ground : {QPalette::Window, QPalette::Button, QPalette::Base})
            QVERIFY2(Contrast(palette.color(text), palette.color(ground)) >= 4.5,
                qPrintable(QString("%1 on %2").arg(palette.color(text).name(), palette.color(ground).name())));
    QVERIFY(Contrast(palette.color(QPalette::HighlightedText), palette.color(QPalette::Highlight)) >= 4.5);
}

// File dialogs ask for all sorts of them.
void SkinTest::QtFindsItsOwnPictures()
{
    SentrelGUIToolkit::LoadSkin("Kelvane");
    const QStyle& style = *QApplication::style();
    // Merely asks for each standard icon and drops it. The two below are the ones whose pictures
    // are checked.
    for (int which = 0; which <= int(QStyle::SP_TabCloseButton); ++which)
        style.standardIcon(QStyle::StandardPixmap(which));
    for (const auto which : {QStyle::SP_FileLinkIcon, QStyle::SP_TrashIcon})
        QVERIFY(!style.standardPixmap(which).isNull());
}

void SkinTest::FileDialogsMakeFoldersAndChangeNoFile()
{
    SentrelGUIToolkit::LoadSkin("Kelvane");
    // A native dialog would have none of the child widgets that are looked up by name below.
    QVERIFY(QCoreApplication::testAttribute(Qt::AA_DontUseNativeDialogs));
    QTimer answer; // Qt asks before it deletes
    // Says Yes to any question within some 10 ms. If the Delete key did get through, the file
    // would really go and the check for it would fail, instead of the test hanging in the
    // question.
    answer.callOnTimeout([] {
        if (auto* question = qobject_cast<QMessageBox*>(QApplication::activeModalWidget()))
            question->button(QMessageBox::Yes)->click();
    });
    answer.start(10);
    // List and detail view are separate widgets, so each has to be checked.
    for (const auto mode : {QFileDialog::List, QFileDialog::Detail}) {
        const QTemporaryDir folder;
        const QString clip = folder.filePath("clip.mp4");
        QVERIFY(QFile(clip).open(QIODevice::WriteOnly));
        QFileDialog dialog(nullptr, {}, folder.path());
        dialog.setAcceptMode(QFileDialog::AcceptSave);
        dialog.setViewMode(mode);
        dialog.show();
        QVERIFY(QTest::qWaitForWindowActive(&dialog));
        auto& files = *dialog.findChild<QAbstractItemView*>(mode == QFileDialog::List ? "listView" : "treeView");
        // The file model reads the folder in the background, so the row may come late.
        QTRY_COMPARE(files.model()->rowCount(files.rootIndex()), 1);
        files.setFocus();
        files.setCurrentIndex(files.model()->index(0, 0, files.rootIndex()));
        for (const Qt::Key key : {Qt::Key_Delete, Qt::Key_F2})
            QTest::keyClick(&files, key);
        // F2 would open an editor that takes the focus, so the focus shows that no renaming began.
        // Without drops no file can be dragged in.
        QVERIFY(QFile::exists(clip) && dialog.focusWidget() == &files && !files.acceptDrops());
        for (const char* action : {"qt_delete_action", "qt_rename_action"})
            QVERIFY(!dialog.findChild<QAction*>(action)->isVisible());

        dialog.findChild<QAbstractButton*>("newFolderButton")->click();
        // The new folder is open for naming and its editor has the focus. The return at the end
        // confirms the name.
        QTest::keyClicks(dialog.focusWidget(), "Case 7\r");
        QTRY_VERIFY(QFile::exists(folder.filePath("Case 7")));
        auto& name = *dialog.findChild<QLineEdit*>("fileNameEdit");
        name.setFocus();
        // Names a folder that doesn't exist yet. Accepting the dialog has to make it, or the file
        // couldn't be saved there.
        name.setText("Case 8/clip.mp4");
        // accept is protected in QFileDialog but public in QDialog. The call is virtual, so it
        // still runs that of the file dialog.
        static_cast<QDialog&>(dialog).accept();
        QVERIFY(QFile::exists(folder.filePath("Case 8")));
    }
}

SENTREL_TEST_MAIN(SkinTest)
#include "SkinTest.moc"
