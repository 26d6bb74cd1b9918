#pragma once

#include <QImageIOPlugin>

// Reads the pictures of the skin. They are vector drawings, drawn in the resolution of the sharpest screen, so that
// every QPixmap and QIcon made from a resource path is sharp without the help of its caller.
class SkinPicturePlugin : public QImageIOPlugin {
    Q_OBJECT
    Q_PLUGIN_METADATA(IID QImageIOHandlerFactoryInterface_iid FILE "SkinPicture.json")

public:
    Capabilities capabilities(QIODevice* device, const QByteArray& format) const override;
    QImageIOHandler* create(QIODevice* device, const QByteArray& format) const override;
};
