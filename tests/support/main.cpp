#include "platform/application/Application.h"

#include <gtest/gtest.h>

int main(int argc, char** argv) {
  if (!qEnvironmentVariableIsSet("QT_QPA_PLATFORM")) qputenv("QT_QPA_PLATFORM", "offscreen");
  testing::InitGoogleTest(&argc, argv);
  TApplication application(argc, argv);
  // An exception that no handler caught fails the running test.
  SetExceptionHook([](const std::exception_ptr& error) {
    ADD_FAILURE() << "left an event handler: " << ExceptionText(error).toStdString();
  });
  return RUN_ALL_TESTS();
}
