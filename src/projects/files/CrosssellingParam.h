#pragma once

#include "shell/state/IApplicationController.h"

class TXmlDocument;

/// Goes to the module "CROSSSELLING", which offers what is sold with a project, such as a box, and writes the
/// choice into the project file. Its result is mrOk after that, mrAbort after "Abbrechen", and 0 when the
/// window was closed in another way.
class ICrosssellingParam : public virtual IModalResultParam {
 public:
  static constexpr int NewItem = -1;
  static constexpr int MostTitleCharacters = 65;

  /// The id of the entry that is to be changed, or NewItem.
  virtual int GetItemId() const = 0;
  virtual QString GetProjectFilename() const = 0;
  /// The text that is proposed for the label.
  virtual QString GetTitle() const = 0;
  /// The caller's open project, which is changed in place; without one the file is read.
  virtual std::shared_ptr<TXmlDocument> GetXmlProject() const = 0;
};

std::shared_ptr<ICrosssellingParam> CrosssellingParam(std::shared_ptr<TXmlDocument> xmlProject,
                                                      const QString& projectFilename, const QString& title,
                                                      int itemId);
