#pragma once

#include "platform/forms/Form.h"
#include "shell/modules/PresenterAdapter.h"

/// A main window at its smallest size that only gives modules a place to be embedded in.
struct TStandInMainForm : TForm, IMainForm {
  explicit TStandInMainForm(QWidget*) { resize(1022, 580); }
  QWidget* FindControl(const QString&) const override { return Panel; }
  void ShowStartsite() override {}
  void ShowDesignSelection(const QString&) override {}
  QWidget* Panel = new QWidget(this);
};
