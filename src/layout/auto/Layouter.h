#pragma once

#include "catalogue/types/LayoutRecords.h"
#include "catalogue/types/VeririZadudeConfig.h"
#include "foundation/core/LoggedObject.h"
#include "layout/auto/Chance.h"

/// Computes one page for all layout types of a configuration, side by side, and waits for them. It serves one
/// thread at a time, which may be any. To compute pages side by side, make one for each before they start.
class TBaseLayouter : public TLoggedObject {
  LOGGED_CLASS(TBaseLayouter)
 public:
  explicit TBaseLayouter(TChance chance = {}) : FChance(chance) {}

  /// The options' layout type does not count. Raises ELayoutCreationError.
  void CreatePageLayouts(const TDefVeririZadudeConfig& config, const TPageInfo& page,
                         const QList<TInputImage>& images, TOptions options);
  /// The layouts that were found, in the order of their types; none of them is empty.
  int GetBoxInfoCount() const { return static_cast<int>(FBoxInfos.size()); }
  const QList<TLayoutBoxInfo>& GetBoxInfos(int index) const { return FBoxInfos.at(index); }

 protected:
  virtual QList<TLayoutType> DetermineLayoutTypes(const QList<TLayoutType>& types) { return types; }
  /// What is missing to it is made up by layouts that need not suit the photos.
  virtual int MinimumCreatedLayoutCount() const { return 0; }
  virtual bool NeedsOnlyFirstLayout() const { return false; }

  TChance FChance;

 private:
  std::vector<QList<TLayoutBoxInfo>> FBoxInfos;
};

/// One layout for a page of a book: that of the first type which gives one, in the calling thread.
class TBookAssistantLayouter : public TBaseLayouter {
  LOGGED_CLASS(TBookAssistantLayouter)
 public:
  using TBaseLayouter::TBaseLayouter;

 protected:
  int MinimumCreatedLayoutCount() const override { return 1; }
  bool NeedsOnlyFirstLayout() const override { return true; }
};

/// One to four samples, of types picked at random.
class TBookAssistantSamplePreviewLayouter : public TBaseLayouter {
  LOGGED_CLASS(TBookAssistantSamplePreviewLayouter)
 public:
  using TBaseLayouter::TBaseLayouter;

 protected:
  QList<TLayoutType> DetermineLayoutTypes(const QList<TLayoutType>& types) override;
  int MinimumCreatedLayoutCount() const override { return 1; }
};

/// The last resort where no type has found a layout: one of any type, which need not suit the photos; for a
/// lone photo the one that shows most of it. Empty where not even that can be had; raises EInternalError
/// without types.
QList<TLayoutBoxInfo> GetAdditionalInvalidLayout(const TDefVeririZadudeConfig& config,
                                                 const QList<TLayoutType>& types, const TPageInfo& page,
                                                 const QList<TInputImage>& images, TOptions options,
                                                 TChance chance);
