/*
 * Drives the toolkit's widgets and validators with made-up input and compares what they show or
 * signal. The tests build the widgets they need as locals, so little passes from one to the next.
 * What belongs to the whole process is the exception: the default locale is put back and the Owned
 * object destroyed by the tests that set them. Input comes in three ways: through QTest, through
 * the window as the window system would deliver it, and straight to a widget with timestamps of
 * the test's choosing. Which one is used depends on how much of Qt's own delivery the check is
 * about.
 */
#include "platform/toolkit/Widgets.h"
#include "fixtures/TestMain.h"
#include "platform/toolkit/MinuteSpinBox.h"
#include "platform/toolkit/SecondClick.h"
#include "platform/toolkit/Singleton.h"
#include "platform/toolkit/Slider.h"

#include <QMetaProperty>
#include <QScrollArea>
#include <QScrollBar>
#include <QSignalSpy>
#include <QToolButton>
#include <QVBoxLayout>
#include <QWindow>

#include <thread>

using namespace SentrelGUIToolkit;

namespace {

struct Shared : QObject { };

struct Owned {
    explicit Owned(int value)
        : value(value)
    {
    }
    int value;
};

} // namespace

class WidgetsTest : public QObject {
    Q_OBJECT

private slots:
    // Shared is used nowhere else, so the very first Instance call comes from one of eight racing
    // threads.
    void singletons()
    {
        std::vector<Shared*> found(8);
        std::vector<std::thread> threads;
        // The lambda captures a reference to the vector's element, not to a loop copy. The vector
        // keeps its size, and each thread writes its own slot, so no lock is needed.
        for (Shared*& object : found)
            threads.emplace_back([&object] { object = CUiSingleton<Shared>::Instance(); });
        for (std::thread& thread : threads)
            thread.join();
        QCOMPARE(std::count(found.begin(), found.end(), CUiSingleton<Shared>::Instance()), 8);
        // A QObject belongs to the thread that creates it unless it is moved. This holds only if
        // the singleton sees to it that the object ends up in the GUI thread, although a worker
        // asked for it.
        QCOMPARE(found.front()->thread(), qApp->thread());

        // Unlike the singleton above, this one makes nothing on demand: Instance is null before
        // Create and after Destroy.
        QCOMPARE(CObjectSingleton<Owned>::Instance(), nullptr);
        CObjectSingleton<Owned>::Create(7);
        QCOMPARE(CObjectSingleton<Owned>::Instance()->value, 7);
        CObjectSingleton<Owned>::Destroy();
        QCOMPARE(CObjectSingleton<Owned>::Instance(), nullptr);
    }

    void nameLengths_data()
    {
        QTest::addColumn<QByteArray>("codec");
        QTest::addColumn<QString>("before");
        QTest::addColumn<int>("cursor");
        QTest::addColumn<QString>("pasted");
        QTest::addColumn<QString>("after");
        // The limit is 8. Without a codec it counts UTF-16 units: 2 + 5 = 7 fits here, although
        // UTF-8 would need 9 bytes.
        QTest::newRow("fits") << QByteArray() << "ab" << 2 << QString("*?.'门") << QString("ab*?.'门");
        QTest::newRow("cut at the end") << QByteArray() << "abcdef" << 6 << "12345"
                                        << "abcdef12";
        // There is room for two more characters. The pasted text is cut to "12", and the "def"
        // behind the cursor stays whole.
        QTest::newRow("cut in the middle") << QByteArray() << "abcdef" << 3 << "12345"
                                           << "abc12def";
        QTest::newRow("control characters") << QByteArray() << "ab" << 1 << "\t1\n2"
                                            << "a12b";
        // The emoji takes two units and one is free. Half a pair would be no character, so nothing
        // is inserted.
        QTest::newRow("surrogate pair") << QByteArray() << "abcdefg" << 7 << QString("😀") << "abcdefg";
        QTest::newRow("not in the device's code")
            << QByteArray("GBK") << "Gate" << 4 << QString("😀门") << QString("Gate门");
        // In GBK the character takes two bytes: 3 + 2 + 2 = 7 fits, a third one would make 9.
        QTest::newRow("bytes of the device")
            << QByteArray("GBK") << "abc" << 3 << QString("门门门") << QString("abc门门");
    }

    void nameLengths()
    {
        QFETCH(QByteArray, codec);
        QFETCH(QString, before);
        QFETCH(int, cursor);
        QFETCH(QString, pasted);
        CLineEdit field;
        // An empty codec column becomes a null pointer. The field is the validator's parent
        // because setValidator takes no ownership.
        field.setValidator(new CRegExpValidator(8, &field, codec.isEmpty() ? nullptr : codec.constData()));
        field.setText(before);
        field.setCursorPosition(cursor);
        field.insert(pasted);
        QTEST(field.text(), "after");
        QVERIFY(field.hasAcceptableInput());
    }

    void numbersAreTypedAsTheyAreRead()
    {
        // Takes a copy of the default locale, so it has to come before the first setDefault.
        const QLocale before;
        for (const QLocale::Language language : {QLocale::German, QLocale::English, QLocale::Arabic}) {
            QLocale::setDefault(language);
            const auto type = [](QValidator* validator, const QString& text) {
                QLineEdit field;
                // The field deletes the validator with itself. The validators are created inside
                // the loop, after setDefault, so that they see the language of the round.
                validator->setParent(&field);
                field.setValidator(validator);
                QTest::keyClicks(&field, text);
                return field.text();
            };
            QCOMPARE(type(new CIntValidator(1, 65535, nullptr), "8.000"), "8000");
            QCOMPARE(type(new CIntValidator(1, 65535, nullptr), "8,000"), "8000");
        }
        QLocale::setDefault(before);
    }

    void aTimeIsTypedOverTheSelectedOne()
    {
        const auto type = [](QDateTimeEdit& edit, const QString& text) {
            edit.show();
            edit.setFocus();
            // Starts in the last section, so the text lands correctly only if typing over a full
            // selection begins again at the first one.
            edit.setCurrentSection(QDateTimeEdit::SecondSection);
            QTest::keyClick(&edit, Qt::Key_A, Qt::ControlModifier);
            QTest::keyClicks(&edit, text);
            return edit.text();
        };
        CTimeEdit time;
        time.setDisplayFormat("HH:mm:ss");
        QCOMPARE(type(time, "13:26:01"), "13:26:01");
        // Without separators two digits fill a section. In the next check a separator ends a
        // section early, and "1:5" becomes 01:05.
        QCOMPARE(type(time, "071500"), "07:15:00");
        QCOMPARE(type(time, "1:5:30"), "01:05:30");
        CDateTimeEdit date;
        // Day 31 does not exist in February, so the half-typed date passes through impossible
        // combinations such as 2024-02-31 that must not spoil the result.
        date.setDate({2025, 12, 31});
        QCOMPARE(type(date, "2024-02-29 23:05:09"), "2024-02-29 23:05:09");
    }

    void aClickOnTheFrameChangesNoDate()
    {
        CDateTimeEdit edit;
        edit.show();
        const QDateTime before = edit.dateTime();
        for (const int y : {0, edit.height() - 1})
            QTest::mouseClick(&edit, Qt::LeftButton, {}, {edit.width() / 2, y});
        QCOMPARE(edit.dateTime(), before);
    }

    void clicksOnALabel()
    {
        CLabel label;
        label.resize(50, 50);
        QSignalSpy clicks(&label, &CLabel::SignalMouseClicked);
        QSignalSpy doubleClicks(&label, &CLabel::SignalDoubleClicked);
        QTest::mouseClick(&label, Qt::LeftButton);
        QTest::mouseClick(&label, Qt::RightButton);
        QTest::mousePress(&label, Qt::LeftButton);
        // The release lies outside the label of 50 by 50, so this press is no click.
        QTest::mouseRelease(&label, Qt::LeftButton, {}, {200, 200});
        QCOMPARE(clicks.count(), 1);
        QTest::mouseDClick(&label, Qt::LeftButton);
        QCOMPARE(clicks.count(), 1); // its second release is no further click
        QCOMPARE(doubleClicks.count(), 1);
    }

    // Turns the wheel twice over each field. Without focus the page must scroll and the value
    // stay; with focus the value must change.
    void theWheelScrollsThePageUntilAFieldHasTheFocus()
    {
        QScrollArea page;
        auto* content = new QWidget;
        auto* column = new QVBoxLayout(content);
        auto* combo = new CComboBox;
        combo->addItems({"Template 1", "Template 2", "Template 3"});
        auto* slider = new CSlider;
        slider->setValue(50);
        auto* minute = new CMinuteSpinBox;
        minute->setValue(600);
        for (QWidget* field : QWidgetList{combo, slider, minute, new CTimeEdit(QTime(8, 0)), new CDateTimeEdit})
            column->addWidget(field);
        column->addStretch();
        // Far higher than the page of 300, so that there is something to scroll.
        content->setMinimumHeight(2000);
        page.setWidget(content);
        page.resize(300, 300);
        page.show();
        QVERIFY(QTest::qWaitForWindowActive(&page));

        const auto turn = [](QWidget* field) {
            QWindow* window = field->window()->windowHandle();
            const QPoint global = field->mapToGlobal(field->rect().center());
            // One notch towards the user. The event goes to the window, not to the field, so that
            // QApplication finds the widget and passes an ignored event on to its parents.
            QWheelEvent event(window->mapFromGlobal(global), global, {}, {0, -120}, {}, {}, Qt::NoScrollPhase, false);
            QSpontaneKeyEvent::setSpontaneous(&event); // as the window system's, which reach the parents too
            qApp->notify(window, &event);
        };
        for (const QObject* child : content->children()) {
            auto* field = qobject_cast<QWidget*>(const_cast<QObject*>(child));
            // The layout is a child of the content too, but no widget.
            if (!field)
                continue;
            // Reads the property that the class marks as its user property, so one loop serves
            // combo box, slider and time fields.
            const auto value = [field] { return field->metaObject()->userProperty().read(field); };
            const QVariant before = value();
            page.setFocus();
            page.verticalScrollBar()->setValue(0);
            turn(field);
            QVERIFY(page.verticalScrollBar()->value() > 0);
            QVERIFY(!field->hasFocus());
            QCOMPARE(value(), before);

            page.verticalScrollBar()->setValue(0);
            field->setFocus();
            turn(field);
            QVERIFY2(value() != before, field->metaObject()->className());
        }
    }

    void theSecondClickBelongsToTheFirst()
    {
        // Works by merely existing: nothing below calls it.
        const CSecondClick secondClick;
        QWidget page;
        QPushButton remove("Delete", &page);
        QToolButton next(&page);
        QPushButton add("Add Device", &page);
        QLabel tile(&page); // covers it
        for (QWidget* widget : QWidgetList{&remove, &next, &add, &tile})
            widget->resize(100, 30);
        remove.move(0, 100);
        next.move(0, 200);
        page.resize(200, 300);
        page.show();

        quint64 time = 10000;
        const auto send = [&](QEvent::Type type, const QPoint& point) {
            // Looks the widget up anew for each event, so once the tile is hidden the same point
            // hits the button beneath it.
            QWidget* widget = page.childAt(point);
            const bool isRelease = type == QEvent::MouseButtonRelease;
            QMouseEvent event(type, widget->mapFrom(&page, point), page.mapToGlobal(point), Qt::LeftButton,
                isRelease ? Qt::NoButton : Qt::LeftButton, {});
            // The events lie 40 ms apart by their own timestamps, however slowly the test runs.
            event.setTimestamp(time += 40);
            QApplication::sendEvent(widget, &event);
        };
        // By default a widget treats the double-click event as another press, so an ordinary
        // button would be clicked twice.
        const auto doubleClick = [&](
                                     const QPoint& point, const std::function<void()>& meanwhile = [] { }) {
            send(QEvent::MouseButtonPress, point);
            send(QEvent::MouseButtonRelease, point);
            meanwhile();
            send(QEvent::MouseButtonDblClick, point);
            send(QEvent::MouseButtonRelease, point);
        };
        const QSignalSpy removals(&remove, &QPushButton::clicked);
        const QSignalSpy pages(&next, &QToolButton::clicked);
        const QSignalSpy additions(&add, &QPushButton::clicked);
        doubleClick({10, 110});
        QCOMPARE(removals.size(), 1);
        doubleClick({10, 110}); // soon afterwards
        QCOMPARE(removals.size(), 2);
        doubleClick({10, 210});
        QCOMPARE(pages.size(), 2);
        // The first click belongs to the tile. The second would land on a button that the user had
        // not seen when he began.
        doubleClick({10, 10}, [&] { tile.hide(); });
        QCOMPARE(additions.size(), 0);
        add.setProperty(QuickClicksProperty, true);
        doubleClick({10, 10});
        QCOMPARE(additions.size(), 2);
    }

    void tabBarWithoutHeight()
    {
        CTabWidget tabs;
        tabs.addTab(new QWidget, "Server");
        tabs.addTab(new QWidget, "Group");
        tabs.resize(300, 200);
        tabs.show();
        QVERIFY(tabs.tabBar()->height() > 10);
        // Style sheets write the "::" of a namespace as "--". The new height arrives with a later
        // layout, hence the repeated comparison.
        tabs.setStyleSheet("SentrelGUIToolkit--CTabBar::tab { height: 0px; }");
        QTRY_COMPARE(tabs.tabBar()->height(), 0);
        tabs.setStyleSheet({});
        QTRY_VERIFY(tabs.tabBar()->height() > 10);
    }
};

SENTREL_TEST_MAIN(WidgetsTest)
#include "WidgetsTest.moc"
