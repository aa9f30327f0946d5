#pragma once

#include "platform/controls/ControlClass.h"

#include <QHBoxLayout>
#include <QPushButton>

/// The bottom row of the settings' windows: the button that leads on, which Enter presses, and the way out.
inline QHBoxLayout* ConfirmationRow(QPushButton& confirm, const char* confirmName, QPushButton& abort) {
  confirm.setObjectName(confirmName);
  confirm.setDefault(true);
  SetSkinSection(confirm, "BUTTONPREF");
  abort.setObjectName("btnAbort");
  abort.setAutoDefault(false);
  auto* row = new QHBoxLayout;
  row->addStretch();
  row->addWidget(&confirm);
  row->addWidget(&abort);
  return row;
}
