#pragma once

#include "layout/designservice/CalendarPages.h"
#include "shell/modules/FormViews.h"
#include "shell/modules/ModalDetailPresenter.h"

#include <optional>

class TfraCalendarSettings;

/// What the dialog for the holidays and the start of a new calendar offers.
class TDesignCalendarModel {
 public:
  /// The settings must outlive it.
  TDesignCalendarModel(const TSettings& settings, std::shared_ptr<const TCalendarHolidayCountries> countries);

  const TSettings& GetSettings() const { return FSettings; }
  const std::shared_ptr<const TCalendarHolidayCountries>& GetHolidayCountries() const { return FCountries; }

 private:
  const TSettings& FSettings;
  const std::shared_ptr<const TCalendarHolidayCountries> FCountries;
};

class TCalendarSettingsView : public TDetailFormView {
  LOGGED_CLASS(TCalendarSettingsView)
 public:
  TCalendarSettingsView(IDesignToolsFactory& factory, std::shared_ptr<const TDesignCalendarModel> model)
      : TDetailFormView(factory), FModel(std::move(model)) {}

  /// The frame can be had, and the result be set, only while the window exists.
  TfraCalendarSettings& GetFrameView() const;
  void SetModalResult(TModalResult result) { GetForm()->SetModalResult(result); }

 protected:
  TForm* CreateForm(QWidget* owner) override;

 private:
  const std::shared_ptr<const TDesignCalendarModel> FModel;
};

/// The dialog cannot be refused: closed in any other way than by its button, it gives what it had
/// preselected. What fails while it fills itself raises user error 74 from Execute. A later failure closes
/// it, raises 73 or 74 from the window's event, and gives nothing.
class TCalendarSettingsPresenter : public TModalDetailPresenter<TCalendarSettingsView, TDesignCalendarModel,
                                                                std::optional<TCalendarSettings>> {
  LOGGED_CLASS(TCalendarSettingsPresenter)
 public:
  TCalendarSettingsPresenter(QWidget* parent, const std::shared_ptr<TDesignCalendarModel>& model);

  void InitializationNeeded() override;

 protected:
  std::optional<TCalendarSettings> ValidResult() override { return FCalendarSettings; }
  std::optional<TCalendarSettings> EmptyResult() override { return FCalendarSettings; }

 private:
  void NotifyShowForm();
  void NotifyCountryChange();
  void NotifyActivateClick();
  void SaveCurrentSettings();
  template <class TErrorHandler>
  [[noreturn]] void CloseOnError(const QString& method, const std::exception& error, const QString& message);

  std::optional<TCalendarSettings> FCalendarSettings;
};
