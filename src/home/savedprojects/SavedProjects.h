#pragma once

#include "platform/text/DateTime.h"

#include <vector>

/// A project as the list shows it.
struct TSavedProject {
  QString File, Product, Article;
  QString Description, ProductDescription;
  qint64 Size = 0;  ///< of its folder
  TDateTime Created = 0, Ordered = 0;
  bool IsDescribable = false;  ///< it may be given another title, and be duplicated
  bool IsInBasket = false;     ///< for the caller to fill in

  QString Id() const;
};

/// The designed projects of a folder. What cannot be read is logged and left out.
std::vector<TSavedProject> ReadSavedProjects(const QString& projectsFolder);
