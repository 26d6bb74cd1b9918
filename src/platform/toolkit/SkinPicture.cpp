/*
 * Lets Qt load pictures that consist of one header line and an SVG drawing. Qt asks the plugin
 * whether it knows the data and gets a handler from it; the handler puts the skin's colours into
 * the drawing and renders it. The checks only peek, so the device still stands at the header when
 * read begins to consume it.
 */
#define QT_STATICPLUGIN
#include "platform/toolkit/SkinPicture.h"

#include "platform/toolkit/Skin.h"

#include <QGuiApplication>
#include <QImage>
#include <QIODevice>
#include <QPainter>
#include <QSvgRenderer>
#include <QVariant>

namespace {

constexpr char Mark[] = "SentrelPicture ";

// A picture begins with a line "SentrelPicture <width> <height> <1 for a frame>"; the drawing follows.
class SkinPictureHandler : public QImageIOHandler {
public:
    // The -1 leaves out the terminating zero of Mark, which is not in the data.
    bool canRead() const override { return device() && device()->peek(sizeof Mark - 1) == Mark; }

    bool read(QImage* image) override
    {
        if (!canRead())
            return false;
        const Head head = ReadHead(device()->readLine());
        // The header line must be consumed by now, since readAll takes the rest of the device as
        // the drawing.
        QSvgRenderer drawing(SentrelGUIToolkit::InSkinColours(QString::fromUtf8(device()->readAll())).toUtf8());
        // A broken header ends here too: a default QSize is empty, and so is one whose number did
        // not parse and became 0.
        if (head.size.isEmpty() || !drawing.isValid())
            return false;
        *image = QImage(head.size * head.resolution, QImage::Format_ARGB32_Premultiplied);
        image->fill(Qt::transparent);
        QPainter painter(image);
        drawing.render(&painter, QRectF(image->rect()));
        painter.end();
        // Set only after painting: a painter on an image with a ratio works in logical units, and
        // the rectangle in pixels would come out too large.
        image->setDevicePixelRatio(head.resolution);
        return true;
    }

    bool supportsOption(ImageOption option) const override { return option == Size; }

    QVariant option(ImageOption option) const override
    {
        if (option != Size || !canRead())
            return {};
        const Head head = ReadHead(device()->peek(64));
        // In pixels, as read will make it: "SentrelPicture 24 16 0" on a screen of ratio 2 gives
        // 48 x 32.
        return head.size * head.resolution;
    }

private:
    struct Head {
        QSize size;
        qreal resolution = 1;
    };

    static Head ReadHead(const QByteArray& bytes)
    {
        const QList<QByteArray> words = bytes.left(bytes.indexOf('\n')).split(' ');
        if (words.size() != 4)
            return {};
        // Style sheets measure a frame in the picture's own pixels.
        const bool isFrame = words[3] == "1";
        return {QSize(words[1].toInt(), words[2].toInt()), isFrame || !qGuiApp ? 1 : qGuiApp->devicePixelRatio()};
    }
};

} // namespace

QImageIOPlugin::Capabilities SkinPicturePlugin::capabilities(QIODevice* device, const QByteArray& format) const
{
    // Without a format the content decides; with one, its name alone does, and the device is not
    // looked at.
    const bool isOurs = format.isEmpty() ? device && device->isReadable() && device->peek(sizeof Mark - 1) == Mark
                                         : format == "sentrelpicture";
    return isOurs ? CanRead : Capabilities();
}

QImageIOHandler* SkinPicturePlugin::create(QIODevice* device, const QByteArray& format) const
{
    auto* handler = new SkinPictureHandler;
    handler->setDevice(device);
    handler->setFormat(format);
    return handler;
}

// Works together with QT_STATICPLUGIN above: the plugin is built into the program and registered
// here, with no plugin file to load.
Q_IMPORT_PLUGIN(SkinPicturePlugin)

#include "moc_SkinPicture.cpp"
