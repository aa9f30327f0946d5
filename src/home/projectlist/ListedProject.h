#pragma once

#include "editors/creative/preview/ProjectPreview.h"
#include "home/savedprojects/SavedProjects.h"
#include "platform/forms/ModalResult.h"
#include "platform/xml/Xml.h"

class QWidget;

/// The ways of one project out of the list: to its editor, through the preview, into the basket. It becomes
/// Variables::Project. Each way gives the result with which the list ends, or mrNone when that stays open.
class TListedProject : private IDocumentLender {
 public:
  /// `reloadList` is called when the project has turned out to be beyond repair.
  TListedProject(QWidget& list, const TSavedProject& project, std::function<void()> reloadList);
  ~TListedProject() override;

  TModalResult Open();
  TModalResult Preview();
  TModalResult PutIntoBasket();

 private:
  TdtpDocument& LentDocument() override { return *dtp; }
  bool IsProjectList() const override { return true; }

  bool MayOpen() const;
  bool CheckOffered() const;
  bool CheckAvailable() const;
  /// Nothing when the caller may go on.
  std::optional<TModalResult> Repair();
  void TakeDamagedOneOutOfBasket() const;
  void LoadDocument();
  bool CheckPhotowall();
  bool LacksDesign(TXmlNode project) const;
  /// As the editor does before an order. True when it may go on.
  bool AskAboutGaps();

  QWidget& FList;
  const TSavedProject FProject;
  const std::function<void()> FReloadList;
  std::unique_ptr<TdtpDocument> dtp;
};
