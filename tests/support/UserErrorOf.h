#pragma once

#include "foundation/core/Exceptions.h"
#include "platform/application/Application.h"

#include <gtest/gtest.h>

#include <QScopeGuard>

/// The number of the last user error that the work raises, itself or from an event's handler; 0 without one.
inline int UserErrorOf(const std::function<void()>& work) {
  int number = 0;
  const auto note = [&number](const std::exception_ptr& failure) {
    try {
      std::rethrow_exception(failure);
    } catch (const EUserException& error) {
      number = error.Usercode();
    } catch (...) {
      ADD_FAILURE() << "not meant for the user: " << ExceptionText(failure).toStdString();
    }
  };
  const auto wayBack = qScopeGuard([former = SetExceptionHook(note)] { SetExceptionHook(former); });
  try {
    work();
  } catch (...) {
    note(std::current_exception());
  }
  return number;
}
