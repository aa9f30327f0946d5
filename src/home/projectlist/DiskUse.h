#pragma once

#include <QWidget>

class QLabel;

/// How the volume of the projects is shared between them, other files and free room: a pie and its figures.
class TDiskUse : public QWidget {
  Q_OBJECT
 public:
  explicit TDiskUse(QWidget* owner = nullptr);
  void ShowUse(const QString& projectsFolder, qint64 projectBytes);

  QLabel *lbHddTotalCaption, *lbHddTotal, *lbHddBusy, *lbHddProjects, *lbHddFree;

 private:
  QLabel* chtHdd;
};
