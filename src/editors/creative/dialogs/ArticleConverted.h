#pragma once

class QWidget;
class TXmlDocument;

/// Tells which article a project has become, and after a change of size asks to look at the photos. Nothing
/// is shown by a portal without the page for it.
void ShowArticleConvertedMessage(QWidget* owner, const TXmlDocument& project, bool hasSizeChanged);
