#pragma once

#include "editors/creative/context/EditorFixture.h"
#include "editors/creative/interaction/Interaction.h"
#include "editors/creative/look/Look.h"
#include "shell/dialogs/ViewerHtmlMessage.h"
#include "support/Shots.h"
#include "support/WhenShown.h"

#include <QCheckBox>
#include <QPushButton>
#include <QTest>

/// An empty double page of a photo book, with the tool boxes and the sheet "Bildkorrektur".
class TLookFixture : public TEditorFixture {
 protected:
  TLookFixture() {
    Context.Offers.QualityDialog = [this](const std::optional<QStringList>&, int) { ++QualityMessages; };
    Context.Sheets.setFixedWidth(250);
  }
  void SetUp() override {
    Open("ALB000020");
    ProcessMessages();
    ShowEmptyPage();
    Photo = NewPhoto("IMG1.JPG");
  }

  template <class T = QAbstractButton>
  T& Control(const char* name) const {
    T* control = Window.findChild<T*>(name);
    if (!control) throw std::runtime_error(std::string("no control ") + name);
    return *control;
  }
  TdtpCropBitmap& SelectedPhoto() {
    TdtpCropBitmap& box = AddPhotoBox(Photo, {30, 60, 110, 120});
    Select({&box});
    return box;
  }
  TdtpBitmapShape& AddClipart() {
    auto clipart = std::make_unique<TdtpBitmapShape>(150);
    clipart->SetStorage(rsExternal);
    clipart->Image().LoadFromFile(Photo);
    clipart->SetDocRect({200, 20, 240, 50});
    return AddShape(std::move(clipart), "CLIPART");
  }
  /// Two photos in one group, which is selected.
  std::array<TdtpCropBitmap*, 2> AddGroupOfPhotos() {
    Select({&AddPhotoBox(Photo, {220, 150, 280, 195}), &AddPhotoBox(Photo, {290, 150, 350, 195})});
    Interaction.Edits.acGroup.trigger();
    const TdtpShape& group = *Document.GetSelection(0);
    return {ShapeRoles::AsPhotoBox(group.GetShapes(0)), ShapeRoles::AsPhotoBox(group.GetShapes(1))};
  }
  /// The note that a photo is no longer enhanced must appear, once.
  static void ExpectEnhancementNote() {
    WhenShown<TfrmViewerHtmlMessage>([](TfrmViewerHtmlMessage& note) { note.btnClose->click(); });
  }

  TEditorCommands& Commands = Context.Commands;
  TInteraction Interaction{Context};
  TLook Look{Context};
  QString Photo;
  int QualityMessages = 0;
};
