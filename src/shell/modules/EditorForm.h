#pragma once

#include <QString>

/// What the main window asks of an editor that stands in it when the user wants to leave the program, or
/// presses one of its keys.
class IEditorForm {
 public:
  virtual ~IEditorForm() = default;
  /// While it works on something it cannot be left.
  virtual bool IsBusy() const = 0;
};

/// An editor that has its project in a page document.
class IPageEditorForm : public IEditorForm {
 public:
  /// Whether there is anything that the user could save or refuse.
  virtual bool IsModified() const = 0;
  /// Whether anything would be lost.
  virtual bool HasUnsavedWork() const = 0;
  /// Asks for a name when the project has none. False, and the user knows why, when it could not be saved.
  virtual bool SaveProject() = 0;
  /// Saves without a question; what fails is raised.
  virtual void KeepWork() = 0;
  /// Makes the project what it was when the user saved it last. False, and he knows why, when that could not
  /// be saved.
  virtual bool RefuseChanges() = 0;
  /// No page may be drawn any more while the editor is taken down.
  virtual void StopPageUpdates() = 0;
  /// One step, where there is one and the editor is not busy.
  virtual void Undo() = 0;
  virtual void Redo() = 0;
};

/// The editor of prints, whose project is only made for an order.
class IPrintsEditorForm : public IEditorForm {
 public:
  virtual QString GetProjectFileName() const = 0;  ///< without folder
  virtual bool HasPrints() const = 0;
};
