#pragma once

#include "catalogue/types/PageType.h"
#include "document/view/dtpDocumentView.h"
#include "editors/creative/context/DropSources.h"
#include "editors/creative/context/EditorCommands.h"
#include "editors/creative/context/EditorNotices.h"
#include "editors/creative/context/EditorOffers.h"
#include "editors/creative/context/EditorSettings.h"
#include "editors/creative/context/EditorUndo.h"
#include "editors/creative/context/IDesignCatalogue.h"
#include "editors/creative/context/ILayoutPanels.h"
#include "editors/creative/context/SheetPanel.h"
#include "editors/creative/context/UseCounts.h"
#include "platform/xml/Xml.h"

/// All that the controllers of one page editor share: the open project and its document, the few commands
/// that everybody needs, and the sockets by which controllers reach the window and each other. It knows none
/// of them, and nothing of how the window is arranged.
///
/// Controllers are made before the project is opened, and learn from the notices when it is there.
class TEditorContext {
 public:
  /// Makes the view and the right panel as children of the window, which places them. Reads the settings.
  explicit TEditorContext(QWidget& window);
  ~TEditorContext();
  TEditorContext(const TEditorContext&) = delete;
  TEditorContext& operator=(const TEditorContext&) = delete;

  QWidget& Window;  ///< owns the controllers' widgets and dialogs
  TdtpDocumentView& View;
  TdtpDocument& Document;
  /// The project file; the same object as long as the editor lives, without a root until it is opened.
  const std::shared_ptr<TXmlDocument> xmlProject = TXmlDocument::Create();
  TEditorSettings Settings;
  TEditorUndo UndoObj;
  TUseCounts UseCounts;

  // Sockets. ------------------------------------------------------------------------------------------------
  TEditorNotices Notices;
  TEditorOffers Offers;
  TEditorCommands Commands;
  TSheetPanel& Sheets;
  TDropSources Drops;
  /// Until a controller has plugged itself in, both answer "not active".
  ILayoutPanels& Layouts() const { return *FLayouts; }
  IDesignCatalogue& Designs() const { return *FDesigns; }
  void PlugIn(ILayoutPanels& layouts) { FLayouts = &layouts; }
  void PlugIn(IDesignCatalogue& designs) { FDesigns = &designs; }

  // Flags. Set them with a TBusyFlag only. ------------------------------------------------------------------
  /// A long command runs: no other begins, no timer acts, and the window does not close.
  bool Busy = false;
  /// The editor itself changes the document: changes of shapes are no steps of their own, and UpdateMenu
  /// waits until it is over.
  bool Updating = false;
  bool Editing() const { return Document.Interaction.EditedShape != nullptr; }
  /// New text boxes look as the design wants them, until the customer chooses otherwise.
  bool UseDesignTextSettings = true;

  // The project. --------------------------------------------------------------------------------------------
  /// Reads project file and document with all its pages, and makes them the program's open project. What is
  /// missing or damaged raises, and is never written over.
  void ProjectLoad(const QString& projectFile);
  bool IsOpen() const { return FIsOpen; }
  /// Tells all that the editor goes, saves the settings, and cuts every line to the controllers.
  void Close();
  QString Product() const;
  QString Article() const;
  QString ProjectFolder() const;  ///< with a trailing "/"; "Images", "Thumbnails" and "Previews" lie in it
  TdtpPage& Page() const { return *Document.GetCurrentPage(); }  ///< only while a project is open
  TPageType PageType() const;                                    ///< of the current page
  /// Pixels of the view to millimetres of the current page.
  TFloatPoint PagePoint(QPoint pos) const;
  int GetPageDpi() const;
  int GetSpineWidth() const;  ///< tenths of a millimetre; 0 unless a cover is shown

  // Saving. -------------------------------------------------------------------------------------------------
  /// Whether anything would be lost, also a choice that the customer has not confirmed.
  bool HasUnsavedWork() const { return Document.Modified() || Designs().HasNewCalendarSettings(); }
  /// Whether the customer is asked on leaving: also what was saved without his asking can be refused, unless
  /// he has never saved the project himself.
  bool IsModified() const;
  /// Saves for the customer who asks for it: what he sees in the calendar's boxes counts. False when he
  /// should stay in the editor.
  bool SaveAsShown();
  /// Saves for the customer who leaves. A choice in the calendar's boxes that the shop refuses does not keep
  /// him here when he tries again.
  bool SaveToLeave();
  /// For the customer who leaves and does not want his changes: also the file holds the project as he saved
  /// it last. False when it cannot be written and he should stay; that does not keep him when he tries again.
  bool RefuseChanges();
  /// SaveAsShown for the customer who works on. He may be between two sentences, and types on where he was.
  void SaveAndStay();
  /// Saves everything. What fails is told to the customer and gives false; the document then stays modified.
  bool acFileSaveExecute(TUndoSteps steps = TUndoSteps::Dropped);
  /// Saves for those who must take their work back when it cannot be saved: it raises.
  void SaveDocument(TUndoSteps steps = TUndoSteps::Dropped);
  /// The project file alone; raises. `caller` names who asks in the log.
  void SaveProjectFile(const QString& caller);
  /// Stores at once what `write` puts into the project, and nothing else of it. Raises.
  void SaveProjectPart(const QString& caller, const std::function<void(TXmlNode project)>& write);

  // What all need. ------------------------------------------------------------------------------------------
  /// Lets every controller derive the state of its commands from document and selection anew.
  void UpdateMenu();
  /// Recounts the photos' uses. Every step of the undo log does that by itself.
  void SetImagePool();
  /// The hint on empty pages follows what they hold; the document stays as unmodified as it was.
  void SetVisibilityOfDragDropHintOfPage(TdtpPage& page);
  void SetVisibilityOfDragDropHintOfDocument();
  /// Where a new photo box goes among the shapes of the current page.
  int GetImageShapeInsertIndex() const;
  /// Takes another document for the same project: the log is empty, and all start afresh.
  void LoadDocument(QIODevice& stream, int pageIndex);

 private:
  friend class TDetachedEvents;
  friend class TProjectTransaction;
  void ConnectDocument();
  void PrepareDocument();
  /// Whether the customer has never saved the project himself.
  bool IsNew() const;
  QString SpineLabel() const;
  void LabelBoxes();
  void DocumentShapeChanged(TdtpShape* shape);
  void FollowCurrentPage();
  void PayMenu();
  void PagesEdited(const std::vector<int>& pages);

  ILayoutPanels FNoLayouts, *FLayouts = &FNoLayouts;
  IDesignCatalogue FNoDesigns, *FDesigns = &FNoDesigns;
  QString FSpineLabel;  ///< what the spine said when it was last read or saved
  bool FIsOpen = false, FMenuIsOwed = false;
  bool FIsSavedUnasked = false;    ///< the file may hold work that the customer has not saved himself
  bool FIsSavedByCommand = false;  ///< by the customer himself, though it may have no title yet
  bool FRefusalHasFailed = false;
  int FDetached = 0, FOldPageIndex = -1, FOldPageRef = 0;
};

/// Tells the customer in plain words why the project could not be saved.
void ShowSaveFailure(const std::exception& error);
