#pragma once

#include "platform/xml/Xml.h"

#include <functional>
#include <memory>
#include <vector>

class TdtpDocument;

/// Work on the stored page documents of projects.
namespace DtpTools {

/// Mends the page document of a project, which may have been moved, imported or made by an older version:
/// pictures that are gone or lie elsewhere, impossible crops, missing masks, fonts that it does not carry
/// yet. Saves it when something changed. True also without a document; what cannot be read or saved raises.
/// `onPage` is called before each page; it may let windows paint.
bool GetRebuildProject(const QString& projectsFolder, const QString& projectId,
                       const std::function<void(int index, int lastIndex)>& onPage = {});

/// Mends the pages for whoever only shows the project: gives its document, also when the disk is full or
/// write-protected. Raises without one.
std::unique_ptr<TdtpDocument> OpenRebuildProject(
    const QString& projectsFolder, const QString& projectId,
    const std::function<void(int index, int lastIndex)>& onPage = {});

/// For a document from outside, which may name any file of this computer: afterwards each of its pictures
/// lies in "Resources" or in the folder that the project is going to have, if it exists at all. Raises like
/// the above.
void ConfinePictures(const QString& datFile, const QString& projectsFolder, const QString& projectId);

/// Fills a text up to a length, in front or behind; a longer one stays as it is.
QString NormalizeStr(const QString& text, int length, QChar pad, bool inFront);

/// Children by their exact name. Asking a node that does not exist is logged.
TXmlNode directFindNode(TXmlNode node, const QString& name);
std::vector<TXmlNode> directFindNodes(TXmlNode node, const QString& name);

}  // namespace DtpTools
