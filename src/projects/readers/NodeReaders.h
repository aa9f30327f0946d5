#pragma once

#include "projects/readers/ProjectsReaderRegistry.h"

/// The functions that read the elements of a project's file. Where each belongs, ProjectsConfiguration.cpp
/// says.

using TReadProjectNode = std::unique_ptr<TEntity>(const TProjectNodeReader& reader, TXmlNode node);

/// Kinds of projects, from the root element.
TReadProjectNode ReadNonPrintProject, ReadNonPhotowallProject, ReadPhotowallProject, ReadBasePrintProject,
    ReadPrintProject, ReadProjectImage;

/// Articles: of designed projects from the root element, of prints from a section.
TReadProjectNode ReadArticle, ReadPagedArticle, ReadSection, ReadComponent, ReadCrossselling;
TReadProjectNode ReadBasePrintArticle, ReadPrintArticle, ReadDecorposterArticle;
TReadProjectNode ReadCalendarArticle, ReadCalendarArticleV3, ReadCalendarHoliday, ReadCalendarMonth,
    ReadCalendarMonthFill, ReadCalendarMonthOutline;

/// Kinds of readers that belong to no element of their own.
namespace ProjectPath {
inline const QString NonPrint = R"(project\NONPRINT)";
inline const QString NonPhotowall = R"(project\NONPHOTOWALL)";
inline const QString Photowall = R"(project\PHOTOWALL)";
inline const QString BasePrint = R"(project\BASEPRINT)";
inline const QString Print = R"(project\PRINT)";
inline const QString Article = R"(project\ARTICLE)";
inline const QString Paged = R"(project\PAGED)";
inline const QString Calendar = R"(project\CALENDAR)";
inline const QString BasePrintSection = R"(project\sections\section\BASEPRINT)";
inline const QString PrintSection = R"(project\sections\section\PRINT)";
inline const QString DecorposterSection = R"(project\sections\section\DECORPOSTER)";
}  // namespace ProjectPath
