/*
 * Runs the dialog for the holidays and the start of a calendar. The presenter makes the view, the
 * view makes the window with its frame, and both work on one model. InitializationNeeded, which
 * needs the window, connects the frame's signals and then fills the frame. The selection is read
 * into FCalendarSettings after the filling and on confirmation, and both result methods return
 * that field. The three Notify methods send their failures through CloseOnError, which empties it.
 */
#include "editors/creative/calendar/CalendarSettingsPresenter.h"

#include "editors/creative/calendar/fraCalendarSettings.h"
#include "editors/creative/calendar/frmCalendarSettings.h"
#include "shell/skin/DesignTools.h"
#include "shell/state/ErrorHandler.h"

namespace {
class TCalendarSettingsNotifyActivateErrorHandler : public TSimpleErrorHandler {
  LOGGED_CLASS(TCalendarSettingsNotifyActivateErrorHandler)
  int GetDefaultUserErrorCode() const override { return 73; }
};

class TCalendarSettingsNotifyCountryChangeErrorHandler : public TSimpleErrorHandler {
  LOGGED_CLASS(TCalendarSettingsNotifyCountryChangeErrorHandler)
  int GetDefaultUserErrorCode() const override { return 74; }
};
}  // namespace

TDesignCalendarModel::TDesignCalendarModel(const TSettings& settings,
                                           std::shared_ptr<const TCalendarHolidayCountries> countries)
    : FSettings(settings), FCountries(std::move(countries)) {
  // The field is tested, since the parameter has been moved from and is null by now.
  if (!FCountries) Raise(EParamNotAssignedException("CalendarHolidayCountries"));
  if (FCountries->GetKeys().isEmpty())
    Raise(EInvalidParamException("Provided holiday-countries does not contain any countries",
                                 TParamName("CalendarHolidayCountries")));
}

TForm* TCalendarSettingsView::CreateForm(QWidget* owner) {
  return new TfrmCalendarSettings(
      owner, new TfraCalendarSettings(FModel->GetHolidayCountries(), FModel->GetSettings()));
}

TfraCalendarSettings& TCalendarSettingsView::GetFrameView() const {
  return *static_cast<TfrmCalendarSettings*>(GetForm())->Frame;
}

TCalendarSettingsPresenter::TCalendarSettingsPresenter(QWidget* parent,
                                                       const std::shared_ptr<TDesignCalendarModel>& model)
    : TModalDetailPresenter(parent, std::make_shared<TCalendarSettingsView>(*LegacyFactory(), model), model,
                            mvmDesigned) {}

void TCalendarSettingsPresenter::InitializationNeeded() {
  TfraCalendarSettings* frame = &GetView()->GetFrameView();
  // The frame is also the context of both connections, so they end with it and cannot call in
  // after its death.
  QObject::connect(frame, &TfraCalendarSettings::OnCountryChange, frame, [this] { NotifyCountryChange(); });
  QObject::connect(frame, &TfraCalendarSettings::OnConfirmClick, frame, [this] { NotifyActivateClick(); });
  NotifyShowForm();
}

template <class TErrorHandler>
void TCalendarSettingsPresenter::CloseOnError(const QString& method, const std::exception& error,
                                              const QString& message) {
  LogExceptAction(method, error, eaWrapped, message, llError);
  // The result is emptied before the window closes, so that EmptyResult does not give the
  // preselection after a failure. Process comes last because control does not come back from it.
  FCalendarSettings.reset();
  GetView()->SetModalResult(mrAbort);
  THandler<TErrorHandler>::Process(error);
}

void TCalendarSettingsPresenter::NotifyShowForm() {
  try {
    GetView()->GetFrameView().Select({});
    SaveCurrentSettings();
  } catch (const std::exception& error) {
    CloseOnError<TCalendarSettingsNotifyCountryChangeErrorHandler>("NotifyShowForm", error,
                                                                   "Error on showing calendar-settings");
  }
}

void TCalendarSettingsPresenter::NotifyCountryChange() {
  try {
    // The new choice is not saved here; FCalendarSettings keeps the preselection until the
    // customer confirms.
    GetView()->GetFrameView().FollowCountry();
  } catch (const std::exception& error) {
    CloseOnError<TCalendarSettingsNotifyCountryChangeErrorHandler>("NotifyCountryChange", error,
                                                                   "Error on changing country");
  }
}

void TCalendarSettingsPresenter::NotifyActivateClick() {
  try {
    // Saved first: if reading the selection fails, mrOk is never set and the window closes with
    // mrAbort.
    SaveCurrentSettings();
    GetView()->SetModalResult(mrOk);
  } catch (const std::exception& error) {
    CloseOnError<TCalendarSettingsNotifyActivateErrorHandler>("NotifyActivateClick", error,
                                                              "Error on confirming calendar-settings");
  }
}

void TCalendarSettingsPresenter::SaveCurrentSettings() {
  FCalendarSettings = GetView()->GetFrameView().GetSelection();
}
