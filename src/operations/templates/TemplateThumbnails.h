#pragma once

#include "platform/xml/Xml.h"

/// Paints the thumbnail of a template, unless its file exists. The project is only read: nothing enters its
/// folders. What cannot be read or written raises.
namespace CreativeEditorTools {

/// For the lists. `pageIndex` tells which half of a book's first or last page is printed.
void GetResourcesThumbnail(const TXmlDocument& project, const QString& templateFile,
                           const QString& thumbnailFile, int pageIndex);
/// Larger, and without a frame.
void GetResourcesThumbnailAdv(const TXmlDocument& project, const QString& templateFile,
                              const QString& thumbnailFile, int pageIndex);
/// Of an engraving.
void GetResourcesThumbnailLAS(const TXmlDocument& project, const QString& templateFile,
                              const QString& thumbnailFile);

}  // namespace CreativeEditorTools
