#include "platform/controls/ControlClass.h"
#include "platform/controls/Panel.h"
#include "platform/files/SafeFile.h"
#include "shell/skin/OwnLook.h"
#include "support/ProgramParts.h"
#include "support/Shots.h"

#include <gtest/gtest.h>

#include <QCheckBox>
#include <QComboBox>
#include <QDir>
#include <QFormLayout>
#include <QLabel>
#include <QLineEdit>
#include <QListWidget>
#include <QProgressBar>
#include <QPushButton>
#include <QRadioButton>
#include <QScrollBar>
#include <QSlider>
#include <QSpinBox>
#include <QTabWidget>
#include <QTemporaryDir>
#include <QTest>
#include <QToolButton>

TEST(Skin, DressesEveryKindOfControl) {
  const TProgramParts parts;
  TForm form;
  form.resize(760, 430);
  const auto section = [](auto* widget, const char* name) {
    SetSkinSection(*widget, name);
    return widget;
  };
  const auto disabled = [](auto* widget) {
    widget->setEnabled(false);
    return widget;
  };

  auto* input = new QFormLayout;
  input->setSpacing(10);
  input->addRow("Vorname", new QLineEdit("Anna"));
  input->addRow("Postleitzahl", section(new QLineEdit("123"), "EDITWARNING"));
  input->addRow("Kundennummer", disabled(new QLineEdit("470-2281")));
  auto* size = new QComboBox;
  size->addItems({"10 x 15 cm", "13 x 18 cm"});
  input->addRow("Format", size);
  auto* count = new QSpinBox;
  count->setValue(12);
  input->addRow("Anzahl", count);
  auto* shine = new QCheckBox("Glänzendes Papier");
  shine->setChecked(true);
  input->addRow("", shine);
  input->addRow("", disabled(new QCheckBox("Ohne weißen Rand")));
  auto* portrait = new QRadioButton("Hochformat");
  portrait->setChecked(true);
  input->addRow("", portrait);
  input->addRow("", new QRadioButton("Querformat"));
  auto* zoom = new QSlider(Qt::Horizontal);
  zoom->setValue(40);
  input->addRow("Größe", zoom);

  auto* list = new QListWidget;
  for (int i = 1; i <= 20; ++i) list->addItem(QString("Fotobuch %1").arg(i));
  list->setCurrentRow(1);
  auto* tabs = new QTabWidget;
  tabs->addTab(list, "Meine Projekte");
  tabs->addTab(new QWidget, "Vorlagen");
  auto* progress = new QProgressBar;
  progress->setValue(60);
  auto* tool = new QToolButton;
  tool->setText("Drehen");
  auto* right = new QVBoxLayout;
  right->addWidget(tabs);
  right->addWidget(progress);
  right->addWidget(tool);

  auto* buttons = new QHBoxLayout;
  buttons->addWidget(disabled(new QPushButton("Zurück")));
  buttons->addWidget(disabled(section(new QPushButton("Bestellen"), "BUTTONPREF")));
  buttons->addStretch();
  buttons->addWidget(new QPushButton("Speichern"));
  buttons->addWidget(section(new QPushButton("In den Warenkorb"), "BUTTONPREF"));
  auto* columns = new QHBoxLayout;
  columns->setSpacing(28);
  columns->addLayout(input, 1);
  columns->addLayout(right, 1);
  auto* rows = new QVBoxLayout(&form);
  rows->setContentsMargins(20, 20, 20, 16);
  rows->setSpacing(16);
  rows->addLayout(columns);
  rows->addLayout(buttons);
  form.ShowForm();
  QTest::qWait(20);
  SaveShot(form, "skin_controls");
  EXPECT_EQ(form.palette().color(QPalette::WindowText), QColor("#2c3335"));
}

TEST(Skin, TicksStayVisibleWhenTheDesktopTurnsDark) {
  const TProgramParts parts;
  QCheckBox box;
  const auto picture = [&](bool isChecked) {
    box.setChecked(isChecked);
    return box.grab().toImage();
  };
  const QImage ticked = picture(true), empty = picture(false);
  QApplication::setPalette(QPalette(QColor(40, 40, 40)));
  ProcessMessages();
  EXPECT_EQ(picture(true), ticked);
  EXPECT_EQ(picture(false), empty);
  EXPECT_EQ(QApplication::palette().color(QPalette::Base), QColor(Qt::white));
}

TEST(Skin, NoControlKeepsTheDesktopsLetters) {
  const TProgramParts parts;
  QFont large;
  large.setPointSizeF(20);
  QApplication::setFont(large, "QToolButton");
  UseStyleSheet(qApp->styleSheet());
  EXPECT_EQ(QApplication::font("QToolButton"), QApplication::font());
}

TEST(Skin, ItsPicturesAreFoundWhateverTheFolderIsCalled) {
  QTemporaryDir folder;
  const QString place = folder.filePath("Meine Fotos (neu), Anna's/");
  ASSERT_TRUE(QDir().mkpath(place));
  QImage red(20, 20, QImage::Format_RGB32);
  red.fill(Qt::red);
  ASSERT_TRUE(red.save(place + "red.png"));
  WriteFileSafely(place + "Skin.qss", QByteArray("#probe { border-image: url(red.png); }"));
  LoadSkin(place + "Skin.qss");
  QLabel probe;
  probe.setObjectName("probe");
  probe.resize(20, 20);
  EXPECT_EQ(probe.grab().toImage().pixelColor(10, 10), QColor(Qt::red));
  LoadSkin("portal/KeyAccount/Skin.qss");
}

TEST(Skin, AMissingSheetIsAnError) { EXPECT_THROW(LoadSkin("/no/such/Skin.qss"), EFileError); }
