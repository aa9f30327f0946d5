#include "platform/application/Application.h"
#include "support/SamplePortal.h"

#include <gtest/gtest.h>

#ifdef __SANITIZE_ADDRESS__
// The web engine frees objects by the size of their base class and keeps a few for good, as Fontconfig does.
// The third are the counters of weak pointers, which an exception on its way through Qt leaves behind.
extern "C" const char* __asan_default_options() { return "new_delete_type_mismatch=0"; }
extern "C" const char* __lsan_default_suppressions() {
  return "leak:libQt6WebEngineCore\nleak:libfontconfig\nleak:ExternalRefCountData::getAndRef\n";
}
#endif

int main(int argc, char** argv) {
  const QByteArray platform = qgetenv("QT_QPA_PLATFORM");
  // The platform's own screen is smaller than any that people have.
  if (platform.isEmpty() || platform == "offscreen")
    qputenv("QT_QPA_PLATFORM", "offscreen:configfile=tests/support/screen.json");
  testing::InitGoogleTest(&argc, argv);
  TApplication application(argc, argv);
  // An exception that no handler caught fails the running test.
  SetExceptionHook([](const std::exception_ptr& error) {
    ADD_FAILURE() << "left an event handler: " << ExceptionText(error).toStdString();
  });
  RequireSamplePortal();
  return RUN_ALL_TESTS();
}
