#pragma once

#include "catalogue/types/LayoutRecords.h"
#include "catalogue/types/VeririZadudeConfig.h"
#include "foundation/core/LoggedObject.h"
#include "layout/auto/Chance.h"

#include <stop_token>

/// Gives the boxes of one page for one layout type: it decides how many there are, which photos they take,
/// and whether a double page is laid out as two halves. It touches no document, and serves one thread at a
/// time.
class TPageLayouter : public TLoggedObject {
  LOGGED_CLASS(TPageLayouter)
 public:
  /// Once `stop` is asked for, it gives up at its next attempt.
  explicit TPageLayouter(const TDefVeririZadudeConfig& config, TChance chance = {}, std::stop_token stop = {})
      : FVeririZadudeConfig(config), FChance(chance), FStop(std::move(stop)) {}

  /// In page units; empty when no layout was found. With fewer boxes than photos, chance picks the photos;
  /// with more, the others stay empty. Raises EPageLayouterException.
  QList<TLayoutBoxInfo> CreatePageLayout(const TPageInfo& page, const QList<TInputImage>& images,
                                         const TOptions& options);

 private:
  QList<TLayoutBoxInfo> CreateBoxList(QList<TInputImage> images, const TOptions& options);
  QList<TLayoutBoxInfo> LayOut(QList<TLayoutBoxInfo> boxes, const TPageInfo& page,
                               const QList<TInputImage>& images, const TOptions& options);

  TDefVeririZadudeConfig FVeririZadudeConfig;
  TChance FChance;
  std::stop_token FStop;
};
