#include <gtest/gtest.h>

#include <QApplication>

#include <exception>

namespace {
/// An exception that no handler caught fails the running test.
class TTestApplication : public QApplication {
 public:
  using QApplication::QApplication;
  bool notify(QObject* receiver, QEvent* event) override {
    try {
      return QApplication::notify(receiver, event);
    } catch (const std::exception& error) {
      ADD_FAILURE() << "left an event handler: " << error.what();
      return false;
    }
  }
};
}  // namespace

int main(int argc, char** argv) {
  if (!qEnvironmentVariableIsSet("QT_QPA_PLATFORM")) qputenv("QT_QPA_PLATFORM", "offscreen");
  testing::InitGoogleTest(&argc, argv);
  TTestApplication application(argc, argv);
  return RUN_ALL_TESTS();
}
