#include "sampleshop/SampleShop.h"

#include <sys/prctl.h>

#include <QGuiApplication>

#include <csignal>
#include <iostream>

/// VelmoraSampleShop RESOURCES FOLDER: names its address in one line once it is ready, and serves until it is
/// told to end or whoever started it has ended.
int main(int argc, char** argv) {
  if (argc != 3) {
    std::cerr << "Usage: VelmoraSampleShop RESOURCES FOLDER\n";
    return 2;
  }
  // Its program outlives the terminal that both were started in.
  std::signal(SIGHUP, SIG_IGN);
  // Blocked before any thread is made, so that they arrive below and nowhere else.
  sigset_t endings;
  sigemptyset(&endings);
  for (const int each : {SIGTERM, SIGINT}) sigaddset(&endings, each);
  pthread_sigmask(SIG_BLOCK, &endings, nullptr);
  prctl(PR_SET_PDEATHSIG, SIGTERM);
  try {
    // It has no window, but the calendars need fonts.
    qputenv("QT_QPA_PLATFORM", "offscreen");
    qunsetenv("QT_QPA_PLATFORMTHEME");
    const QGuiApplication application(argc, argv);
    const QString resources = QString::fromLocal8Bit(argv[1]);
    const TSampleShop shop(resources, QString::fromLocal8Bit(argv[2]), UsualShopPort);
    PointPortalAt(resources, shop.Port());
    // This fails when the starter has ended before the shop could ask to end with it.
    if (!(std::cout << shop.Address().toStdString() << std::endl)) return 1;
    int ending = 0;
    sigwait(&endings, &ending);
    return 0;
  } catch (const std::exception& error) {
    std::cerr << "The sample shop cannot start: " << error.what() << '\n';
    return 1;
  }
}
