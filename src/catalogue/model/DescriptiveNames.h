#pragma once

#include "catalogue/model/ProductTypes.h"
#include "foundation/core/Types.h"
#include "platform/text/DateTime.h"

#include <memory>
#include <optional>

/// What the captions of pages ask of a project.
class ICaptionedProject {
 public:
  virtual ~ICaptionedProject() = default;
  /// Of the calendar that its first article is; nothing for any other article.
  virtual std::optional<TDateTime> GetCalendarStartDate() const = 0;
  /// Else a calendar's first sheet is its first month.
  virtual bool HasCoverSheet() const = 0;
};

/// Gives a page of a project the caption that a person would use who counts on paper: "Seite 3-4", "Einband".
class IDescriptiveName : public IBaseInterface {
 public:
  /// Pages count from 0, the cover. Raises EInvalidParamException for a page that the project does not have.
  virtual QString GetName(const ICaptionedProject& project, int pageIndex, int pageCount) const = 0;
};

/// The program has one, in TContext<IDescriptiveNamesFactory>.
class IDescriptiveNamesFactory : public IBaseInterface {
 public:
  /// For products whose pages have no captions, one that gives empty texts.
  virtual std::shared_ptr<IDescriptiveName> CreateInstance(TProductGroup group) const = 0;
};

class TDescriptiveNamesFactory : public IDescriptiveNamesFactory {
 public:
  std::shared_ptr<IDescriptiveName> CreateInstance(TProductGroup group) const override;
};
