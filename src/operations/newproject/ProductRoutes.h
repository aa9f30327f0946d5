#pragma once

#include "foundation/core/Types.h"

#include <QString>

class TNonPrintProject;
class TPoolImages;

/// Where the start of a product may lead besides the page editor. The program has them in TContext.

/// Lets the customer choose the photos before the project is made.
class IPoolWindow : public IBaseInterface {
 public:
  /// Shows the window modally. The photos go into the folders of Variables::Project, which has no file yet.
  /// False when the customer has given up.
  virtual bool ChoosePhotos(TPoolImages& images) = 0;
};

enum TBookAssistantResult {
  barAborted,
  barGotoPool,       ///< the customer wants an empty book in the editor
  barCreativeEditor  ///< the assistant has opened the editor itself
};

class IBookAssistant : public IBaseInterface {
 public:
  /// Runs the module "BOOKASSISTANT" for a new project that exists only in memory, until it is closed.
  virtual TBookAssistantResult Run(TNonPrintProject& project) = 0;
};

/// The page on which the customer chooses among the designs of the design service.
class IDesignSelection : public IBaseInterface {
 public:
  virtual void ShowDesignSelection(const QString& foreignId, bool newProject) = 0;
};

/// Write the files of a photo wall and of a laser product into the folders of Variables::Project. They belong
/// to the editors of these products, and are only asked for behind CheckEditorAvailable.
class ISpecialCreators : public IBaseInterface {
 public:
  virtual void ProjectCreatePWA() = 0;
  virtual void ProjectCreateLAS(const QString& additiveIds, const QString& additiveValues) = 0;
};
