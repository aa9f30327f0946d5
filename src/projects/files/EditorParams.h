#pragma once

#include "shell/state/IApplicationController.h"

#include <QString>

#include <memory>

/// What the editors and the preview are opened with. Nothing is checked here; the modules do that.

/// Goes to "CREATIVEEDITOR", which asks it for the two kinds below as well.
class IFileNameParam : public virtual IActionParam {
 public:
  virtual QString GetFilename() const = 0;  ///< the full name of the project's file
};

class IStartDesignParam : public virtual IFileNameParam {
 public:
  /// The template file that goes onto the first page when the editor opens; may be empty.
  virtual QString GetStartDesign() const = 0;
};

class ICalendarDesignAndFilenameParam : public virtual IFileNameParam {
 public:
  virtual int GetDesignId() const = 0;  ///< of the design service
};

/// Goes to "CREATIVEEDITORPREVIEW". Its result is mrOk for "In den Warenkorb", mrNo for going back to the
/// editor, and 0 when the window was closed otherwise.
class IPreviewProjectParam : public virtual IModalResultParam {
 public:
  virtual QString GetProjectFile() const = 0;
  virtual int GetProjectPageIndex() const = 0;  ///< the page that is shown first, counted from 1
  virtual bool GetIsContinue() const = 0;       ///< a step of ordering: the basket is offered
  virtual int GetQuantity() const = 0;          ///< of copies that are ordered then
  virtual void SetProjectFile(const QString& value) = 0;
  virtual void SetProjectPageIndex(int value) = 0;
  virtual void SetIsContinue(bool value) = 0;
};

std::shared_ptr<IFileNameParam> FileNameParam(const QString& fileName);
std::shared_ptr<IFileNameParam> StartDesignAndFilenameParam(const QString& fileName,
                                                            const QString& designName);
std::shared_ptr<ICalendarDesignAndFilenameParam> CalendarDesignAndFilenameParam(const QString& fileName,
                                                                                int designId);
std::shared_ptr<IPreviewProjectParam> PreviewProjectParam(const QString& fileName, int pageIndex,
                                                          bool isContinue, int quantity = 1);
