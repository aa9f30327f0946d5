#pragma once

#include "platform/xml/Xml.h"

class TdtpPage;

/// What a page shows besides the customer's design: fold, spine, margins and the article's components. It is
/// taken off and put on again whenever the page's size or place changes.
namespace CreativeEditorTools {

/// `pageCount` decides which page is the last. Pictures are copied into the folder beside `projectFile`.
void AddAccessories(const TXmlDocument& project, const QString& projectFile, TdtpPage& page, int pageCount);
void RemoveAccessories(TdtpPage& page);  ///< the drag-and-drop hint too

}  // namespace CreativeEditorTools
