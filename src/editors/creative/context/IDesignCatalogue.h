#pragma once

#include "catalogue/types/Design.h"
#include "catalogue/types/VeririZadudeConfig.h"
#include "document/model/dtpPage.h"
#include "foundation/core/Exceptions.h"
#include "shell/state/IApplicationController.h"

#include <functional>
#include <optional>

/// The calendar's design cannot be had for the other article, and the customer has been told.
EXCEPTION_CLASS(EArticleRefused, ESystemException);

/// The month with which a calendar begins; -1 for what is not set.
struct TCalendarStart {
  int Year = -1, Month = -1;
};

/// What the editor asks of the shop's designs and the calendar settings. As it stands here it answers
/// while the controllers are being made, and once the editor is closed.
class IDesignCatalogue {
 public:
  virtual ~IDesignCatalogue() = default;

  virtual bool IsDesignServiceActive() { return false; }
  /// With its text settings and layers; null while the service is not active or no design is chosen.
  virtual std::shared_ptr<const TDesign> GetCurrentDesign() { return nullptr; }
  /// Where the design wants a new text box, in millimetres.
  virtual std::optional<TFloatRect> GetTextBoxPosition(TdtpPage&) { return std::nullopt; }
  /// The automatic layout of the current page, kept to the area that the design leaves for photos.
  virtual TDefVeririZadudeConfig GetAdaptedVeririZadudeConfig(const TDefVeririZadudeConfig& config) {
    return config;
  }
  /// Nothing: that of the project file holds.
  virtual std::optional<TCalendarStart> GetCalendarStart() { return std::nullopt; }
  /// Whether the boxes for the calendar's holidays and start show a choice that was not confirmed.
  virtual bool HasNewCalendarSettings() { return false; }
  /// A choice that the shop cannot draw now waits in the boxes, or gives way to what holds.
  enum class TRefused { Waits, GivesWay };
  /// Confirms what the calendar's boxes show and saves the project, all else also when the shop refuses that.
  /// False, and the customer knows why, when it is not possible now or he should look at his pages first.
  virtual bool TakeNewCalendarSettings(TRefused) { return true; }
  /// The project has got another article or other options: puts their design on the pages and calls
  /// `save`. When either raises, designs and pictures are the former ones; the pages are the caller's.
  virtual void FollowArticle(const std::function<void()>& save) { save(); }

  // The catalogue's steps of the opening, in this order.
  // ----------------------------------------------------------------
  /// Before the project is read. EAbortShow keeps the editor closed.
  virtual void SetParams(const TActionParam&, const QString& /*projectFile*/) {}
  /// The project file is read, the document not yet.
  virtual void ProjectLoad() {}
  /// The strip is filled and the start tab chosen; another tab may be brought to the front.
  virtual void FormShow() {}
  /// A moment after the window has appeared, with `Busy` set. False or an exception closes the editor.
  virtual bool FirstStep() { return true; }
};
