#pragma once

#include "platform/xml/Xml.h"

class QWidget;

/// The videos of the article tiles: web pages that play in the tile, or in a window of their own.
namespace TileVideo {

enum class TKind { None, Embedded, InWindow };

/// What a cell names; without a connection there is no video.
TKind KindOf(TXmlNode cell);
QString AddressOf(TXmlNode cell);

/// The customer can say there that no video is to open by itself any more. Failures are only logged.
void VideoShowModal(QWidget& owner, const QString& address);
bool OpensByItself();

/// Halts those that play in the window's tiles, before something else comes to the front.
void StopVideos(const QWidget& window);

}  // namespace TileVideo
