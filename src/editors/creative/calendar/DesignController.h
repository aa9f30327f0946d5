#pragma once

#include "catalogue/model/MasterdataTools.h"
#include "editors/creative/calendar/DesignCalls.h"
#include "editors/creative/context/EditorController.h"

#include <set>

class TDefDesignArticle;
class TfraCalendarSettings;
class TfraDesign;

/// Applying a design has failed in a way that the customer has been told of.
EXCEPTION_CLASS(EApplyDesignFailed, ESystemException);

/// The editor's part in a calendar of the design service: the tabs "Design" and "Kalendarium", and the dialog
/// and the first design at the opening. For all other articles it does nothing.
///
/// A change of design or settings cannot be undone. It ends with the project saved: changed, or as it was.
class TDesignController : public TEditorController, public IDesignCatalogue {
 public:
  explicit TDesignController(TEditorContext& context);

  bool IsDesignServiceActive() override { return FDesignServiceManager != nullptr; }
  std::shared_ptr<const TDesign> GetCurrentDesign() override;
  std::optional<TFloatRect> GetTextBoxPosition(TdtpPage& page) override;
  TDefVeririZadudeConfig GetAdaptedVeririZadudeConfig(const TDefVeririZadudeConfig& config) override;
  std::optional<TCalendarStart> GetCalendarStart() override;
  bool HasNewCalendarSettings() override;
  bool TakeNewCalendarSettings(TRefused refused) override;
  void FollowArticle(const std::function<void()>& save) override;

  void SetParams(const TActionParam& param, const QString& projectFile) override;
  void ProjectLoad() override;
  void FormShow() override;
  bool FirstStep() override;

  /// Null for articles that have no such tab.
  TfraDesign* fraDesign = nullptr;
  TfraCalendarSettings* fraCalendarSettings = nullptr;

 private:
  // DesignControllerOpening.cpp
  void InitializeDesignServiceManager(const QString& projectFile);
  std::unique_ptr<TDesignServiceManager> NewManager(const QString& projectFile, TProductGroup group,
                                                    const QString& article);
  void SetDesignServiceForeign(const QString& projectFile);
  void TakePassedDesign(int designId);
  void InitializeDesignTab();
  void InitializeCalendarSettingsTab();
  void LoadAvailableDesigns();
  void InitializeCalendarSettings();
  bool ShowCalendarSettingsDialog();

  // DesignController.cpp
  TDesignServiceManagerData& Data() const { return FDesignServiceManager->GetData(); }
  std::shared_ptr<const TDefDesignArticle> Article() const;
  std::shared_ptr<const TDefDesignArticle> ArticleWith(const QString& id) const;
  TDesignServicePageInfo PageInfoOf(TdtpPage& page) const;
  void SelectCurrentDesignServiceDesign();
  void SelectCurrentDesignServiceCalendarSettings();
  void ApplySelectedDesignFromListView();
  void ApplyDesignServiceDesign(const QString& name);
  void RecolorTexts(TColor former, TColor now);
  void MoveTexts(const TDesign& former, const TPageInfos& formerPages);
  void CalendarSettingsConfirmClick();
  bool ConfirmCalendarSettings(TRefused refused);
  void RefreshDesignServiceCalendarDependantLayers(TCalendarSettings settings,
                                                   TRefused refused = TRefused::GivesWay);
  static void TellThatDaysHaveMoved();
  /// What the customer has put on single days.
  std::set<const TdtpShape*> OwnOnDays() const;
  bool ChangeLayers(const std::function<void()>& change);
  void ShowChangedLayers();
  bool SaveChangedLayers();  ///< false, and the customer knows, when that has failed
  void SaveCurrentCalendarSettings();

  // DesignControllerArticle.cpp
  QString ForeignOfProject() const;
  void TakeOverDesign(TDesignServiceManagerData& former, bool isOtherFormat);

  TDesignCalls FCalls;
  std::unique_ptr<TDesignServiceManager> FDesignServiceManager;
  QString FArticle;  ///< for which that was made
  /// Came with the parameter, and becomes the current one when it lies on the pages.
  std::shared_ptr<const TDesign> FPassedDesign;
  bool FChangesArticle = false;  ///< a saving may still be taken back
  bool FHasStarted = false;      ///< the first step is over
};
