#pragma once

#include "operations/pages/ProjectCreation.h"
#include "platform/xml/Xml.h"

namespace CreativeEditorTools {

/// The document of a new project's file for the article in Variables::Select, with the pages of its default
/// or chosen count and the cover that they need. The arguments are those of ProjectCreate.
std::shared_ptr<TXmlDocument> NewProjectFile(const std::vector<TNewProjectImage>& images,
                                             const QString& templateFile, bool assistant,
                                             const QString& additiveIds, const QString& additiveValues);

/// How many pages of the document a section of a new project gives; a double page is one.
int PageCountOfSection(TXmlNode section);

}  // namespace CreativeEditorTools
