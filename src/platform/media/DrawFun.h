#pragma once

class QPainter;
class QWidget;

namespace media {

// Called on the GUI thread for every painting of a picture, and at least 25 times a second. The painter covers the
// window: origin top left, one unit a pixel. It is valid during the call.
using DrawFun = void (*)(long port, QPainter* painter, void* user);

} // namespace media
