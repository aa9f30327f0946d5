/*
 * Gives the upgrade tests a projects folder, a display that keeps its notes, and helpers that read
 * results back from disk. Tests build projects with OldProjects, run Upgrade() and compare
 * Everything() or single values before and after.
 */
#pragma once

#include "foundation/core/Context.h"
#include "operations/shapes/ShapeQueries.h"
#include "operations/upgrade/ProjectConverterV3Cal.h"
#include "operations/upgrade/ProjectForUse.h"
#include "operations/upgrade/ProjectsUpgrade.h"
#include "projects/model/Project.h"
#include "support/OldProjects.h"

#include <QCryptographicHash>

class TUpgradeFixture : public TNewProjectFixture {
 protected:
  TUpgradeFixture() {
    // The converter must be registered before a test calls ConvertProjectForUse on a calendar.
    RegisterCalendarConverter(*TContext<IProjectConverterRegistry>::GetInstance());
    CreateFolder(ProgramFolder() + "Temp");
  }

  /// Gives the notes.
  QStringList Upgrade() {
    PortalTools::UpdateProjectsToCurrentVersion(ProjectsFolder, Display);
    EXPECT_FALSE(TdtpCreateTemplate::IsActive());
    // Taking the notes out empties the list, so each call returns only those of its own run.
    return std::exchange(Display.Notes, {});
  }

  /// Every file of the projects folder, with its time and content.
  QStringList Everything() const {
    QStringList files;
    // Seventeen digits reproduce a double exactly, so even a tiny difference in time shows.
    for (const QString& file : ListFilesDeep(ProjectsFolder))
      files << file.mid(ProjectsFolder.size()) + ' ' + QString::number(FileTime(file), 'g', 17) + ' ' +
                   QCryptographicHash::hash(ReadFile(file), QCryptographicHash::Md5).toHex();
    return files;
  }

  /// The attribute at the end of a path such as "sections/section/spine".
  static QString Value(const QString& file, const QString& path) {
    // The document has to outlive the nodes that are read from it.
    const auto project = TXmlDocument::FromFile(file);
    TXmlNode node = project->Root();
    QStringList names = path.split('/');
    const QString attribute = names.takeLast();
    for (const QString& name : names) node = node.Child(name);
    return node.AttributeOr(attribute, "(none)");
  }

  static QString AdditivesOf(const QString& file) {
    QStringList pairs;
    const auto project = TXmlDocument::FromFile(file);
    for (const TXmlNode additive : project->Root().Child("additives"))
      pairs << additive.AttributeOr("id") + '=' + additive.AttributeOr("value");
    return pairs.join(' ');
  }

  // The reference is valid only as long as the document is. A missing shape throws, which ends the
  // test instead of following a null pointer.
  static TdtpShape& Shape(TdtpDocument& document, int page, const QString& name) {
    TdtpShape* shape = CreativeEditorTools::FindShapeByName(name, *document.GetLoadedPages(page));
    if (!shape) throw std::runtime_error("no shape " + name.toStdString());
    return *shape;
  }

  OldProjects::TKeptDisplay Display;
};
