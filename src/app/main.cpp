#include <QApplication>
#include <QLabel>

int main(int argc, char** argv) {
  QApplication application(argc, argv);
  QLabel window("Willkommen bei Velmora");
  window.setAlignment(Qt::AlignCenter);
  window.resize(1022, 580);
  window.show();
  return QApplication::exec();
}
