#pragma once

#include "editors/assistant/BookAssistantProject.h"
#include "editors/assistant/SampleTemplatePreviews.h"
#include "foundation/config/PredefinedXmlHelper.h"
#include "layout/distribution/ImageData.h"
#include "layout/distribution/ImagesPerPageCalculator.h"
#include "operations/pool/ProjectImagePool.h"
#include "shell/modules/Models.h"

struct TArticleSelectionParam;

/// Which pages the photos go to.
enum TBookAssistantPageSelection { apsUnknown, apsUndesigned, apsAll };

struct TAutomatedBookAssistantOptions {
  int SelectedBgColorSchemeIndex = 0;
  TBookAssistantPageSelection PageSelection = apsAll;
  int AverageImageCount = 0;  ///< on a double page
  int ChosenAverage = 0;      ///< the last one that the customer has set himself; 0 while he has not
};

/// The book that the assistant fills: its photos, what the customer has chosen for it, and what the catalogue
/// allows. It needs no window. Page counts are the catalogue's, page indexes the document's.
class TAssistantModel : public TSettingsModel {
  LOGGED_CLASS(TAssistantModel)
 public:
  void Initialize(const std::shared_ptr<IAppDataContainer>& appData) override;
  /// Begins anew with that project, and makes its folders. Raises EInvalidParamException when it is no book.
  void InitializeParams(const TArticleSelectionParam& param);

  bool GetIsProjectNew() const { return FIsProjectNew; }
  const TNonPrintProject& GetInitialProject() const { return FInitialProject; }
  TBookAssistantProject& GetBookAssistantProject() const { return *FProject; }
  const std::shared_ptr<TProjectImagePool>& GetImagePool() const;
  QString GetPrjFilename() const;
  QString PriceAsString() const;

  const TAutomatedBookAssistantOptions& GetAutomatedBookAssistantOptions() const { return FOptions; }
  void SetBackgroundColorScheme(int index) { FOptions.SelectedBgColorSchemeIndex = index; }
  void SetPageSelection(TBookAssistantPageSelection value) { FOptions.PageSelection = value; }
  void SetAverageImageCount(int value) { FOptions.AverageImageCount = value; }
  /// It comes back whenever the photos allow it, also in the next book.
  void KeepChosenAverage(int value) { FOptions.ChosenAverage = value; }

  const std::vector<TBgColorScheme>& GetAvailableColorSchemes() const { return FColorSchemes; }
  int GetDefaultColorScheme() const;
  TBgColorScheme GetSelectedColorScheme() const;  ///< plain white where the portal has none
  std::vector<TColor> GetColorSchemeMainColors() const;

  TMinMaxConstraint GetPageCountConstraint() const;
  TMinMaxConstraint GetPageIndexConstraint() const;
  int GetImageToBeDistributedCount() const;
  TMinMaxConstraint GetAverageImageCountConstraint() const;
  int GetInitialAverageImagesPerPageCount() const;
  /// What the chosen average leads to, among the counts that can be ordered.
  int GetValidTotalPageCount() const;
  const std::vector<int>& GetNonEmptyPages() const { return FNonEmptyPages; }
  std::vector<int> GetEmptyPages() const;

  const TDefArticleVeririZadude& GetVeririZadude() const;
  TPageType GetVeririZadudeConfigKey(int pageIndex) const;
  int GetSpineWidth() const;
  TPageInfo GetPageInfo(int pageIndex) const;
  TLayoutGenerationParams GetLayoutGenerationParams() const;
  /// Of the pool's JPG photos. What cannot be read is logged, and counts as unknown.
  TImageDataList GetDistributableImageDataList() const;

  void CreateProject() const;  ///< only a new one
  /// One list of boxes for each of the empty pages. The stream is that of TLegacyProjectEditor.
  void ApplyPageLayouts(QByteArray* documentStream, const std::vector<QList<TLayoutBoxInfo>>& boxInfos,
                        IUIDetailedProgress& progress) const;
  void UpdateProjectFile() const;  ///< only of an old project: its photos and its page count
  void DeleteProjectFiles();       ///< only of a new project

 private:
  TImageData ReadImageData(const TProjectImage& image) const;
  /// What `read` raises becomes an EInternalError, whose message gets the ids of product and article.
  template <class TRead>
  decltype(auto) ReadArticle(const QString& method, const QString& message, TRead read) const;

  bool FIsProjectNew = false;
  TNonPrintProject FInitialProject;
  std::unique_ptr<TBookAssistantProject> FProject;
  std::shared_ptr<TProjectImagePool> FImagePool;
  std::vector<int> FNonEmptyPages;
  std::vector<TBgColorScheme> FColorSchemes;
  TAutomatedBookAssistantOptions FOptions;
};
