/*
 * Keeps the project's two defaults for new photos, one for edited and one for unedited files, and
 * sets the enhancement tag on photos already placed. The checked menu items are the settings
 * themselves: they are filled from the project's attributes and written back when the customer
 * picks one. Placing a photo asks IsImageEnhancementActivated for its tag, which may open the
 * question. Changes to placed photos go through the shape-changing functions, and UpdateMenu
 * derives the switch and the check marks from the selection's tags.
 */
#include "editors/creative/look/ImageEnhancement.h"

#include "document/crop/EnhancementPanel.h"
#include "document/crop/frmCropBitmap.h"
#include "document/shapes/ShapeTags.h"
#include "editors/creative/context/HelpPage.h"
#include "editors/creative/context/ShapeRoles.h"
#include "editors/creative/look/EnhancementQuestion.h"
#include "editors/creative/look/ShapeChanges.h"
#include "editors/creative/look/ShapeEffects.h"
#include "foundation/config/Settings.h"
#include "foundation/imaging/ImageEnTools.h"
#include "operations/shapes/EditorDialogs.h"
#include "operations/shapes/ShapeQueries.h"
#include "platform/files/Paths.h"
#include "platform/forms/Guards.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

#include <QLabel>
#include <QWidgetAction>

namespace {

QString EnhancementHelpPage() { return HtmlPageFile("ImageEnhancement/ImageEnhancement"); }

// Needs a checked item in the group, or checkedAction() is null. BuildSettingsMenu checks one in
// each group, and an exclusive group then keeps exactly one.
int CheckedSetting(const QActionGroup& group) { return group.checkedAction()->data().toInt(); }

/// A value that no item has changes nothing.
void CheckSetting(const QActionGroup& group, const QVariant& value) {
  // Compared as text, because the value may be a TSetting or an attribute of the project: both 2
  // and "2" find the item for asking.
  for (QAction* item : group.actions())
    if (item->data().toString() == value.toString()) item->setChecked(true);
}

/// A disabled item would read as something that cannot be had.
void AddMenuHeading(QMenu& menu, const QString& text, const QString& section) {
  QLabel* label = NewLabel({}, _(text), section);
  label->setWordWrap(false);
  auto* heading = new QWidgetAction(&menu);
  heading->setText(label->text());
  heading->setDefaultWidget(label);
  menu.addAction(heading);
}

// A file that cannot be examined counts as unedited, so the customer is not asked about it and the
// setting for unedited photos applies.
bool IsPhotoEdited(const QString& file, const TEditorSettings& settings) {
  try {
    return ImageEnTools::IsImageEdited(file, settings.Progs, settings.IgnoreProgs);
  } catch (const std::exception& error) {
    LogExceptAction("TfrmCreativeEditor", "IsImageEnhancementActivated", error, eaRemoved, file, llWarn);
    return false;
  }
}

/// The first photo that cannot be enhanced decides; else the last shape that is not an enhanced photo.
TEnhancementState EnhancementStateOfAll(const std::vector<TdtpShape*>& shapes) {
  // An empty selection has nothing to switch, so it must not begin as esOn.
  TEnhancementState state = shapes.empty() ? esUnavailable : esOn;
  for (TdtpShape* shape : shapes) {
    const TdtpCropBitmap* box = ShapeRoles::AsPhotoBox(shape);
    const TEnhancementState own = box ? EnhancementStateOf(*box) : esUnavailable;
    if (own != esOn) state = own;
    // The break keeps a later photo from hiding one that cannot be enhanced. A shape that is no
    // photo box does not end the search: text followed by a switched-off photo gives esOff, the
    // reverse order gives esUnavailable.
    if (box && own == esUnavailable) break;
  }
  return state;
}

/// The shop's own pictures must be printed as they are, and furniture is known by its tag.
void SetIEForShape(TdtpShape& shape, bool enhanced) {
  using namespace ShapeRoles;
  TdtpCropBitmap* box = AsPhotoBox(&shape);
  if (!box || box->Tag() == PlaceholderTag || box->Tag() >= FurnitureTag) return;
  // A background takes part just when its variant is "img"; other backgrounds keep their tag and
  // effects.
  if (IsBackground(box) && box->TagVariant() != "img") return;
  // Colour effects go when enhancement is switched on, while switching off leaves them as they
  // are.
  if (enhanced) RemoveColorEffectsFromShape(*box);
  box->SetTag(EnhancementTag(enhanced));
}

}  // namespace

// Both menus are built before they are handed to the commands and before a notice can arrive,
// since ReadIeSettings and UpdateMenu use their items. The panel gets the window as parent at
// once, so it has an owner until a sheet takes it.
TImageEnhancement::TImageEnhancement(TEditorContext& context)
    : TEditorController(context), FPanel(new TEnhancementPanel) {
  FPanel->setParent(&Context.Window);
  BuildSettingsMenu();
  BuildBitmapMenu();
  // The panel's signals go through Run like the menu items, so a click while another command is at
  // work is dropped.
  connect(FPanel, &TEnhancementPanel::Switched, this,
          [this](bool isOn) { Run([&] { SetEnhancement(isOn); }); });
  connect(FPanel, &TEnhancementPanel::LampClicked, this, [this] { Run([this] { mimIeINFOClick(); }); });
  Context.Commands.acOptimize.Serve(pmuSettingsIe);
  Context.Commands.acBitmapEnhancement.Serve(pmuBitmapIe);
  // Through these offers other parts of the editor get a new photo's tag and prepare the crop
  // window without knowing this class.
  Context.Offers.IsImageEnhancementActivated = [this](const QString& file) {
    return IsImageEnhancementActivated(file);
  };
  Context.Offers.PrepareCropDialog = [this](TfrmCropBitmap& form) {
    form.ImageEnhancementHintDialogEvent = [](QWidget*) { ShowHelpPage(EnhancementHelpPage()); };
    form.ImageEnhancementOffDialogEvent = [this] {
      CreativeEditorTools::ShowImageEnhancementMessage(*Context.xmlProject);
    };
  };
  // An open project is read again when the assistant has made it anew; it starts afresh then.
  Hear(Context.Notices.ProjectRead,
       [this] { Context.IsOpen() ? ResetImageEnhancementSettings() : ReadIeSettings(); });
  Hear(Context.Notices.DocumentReplaced, [this] { ReadIeSettings(); });
  Hear(Context.Notices.UpdateMenu, [this] { UpdateMenu(); });
}

QWidget& TImageEnhancement::Panel() const { return *FPanel; }

void TImageEnhancement::BuildSettingsMenu() {
  QMenu& menu = pmuSettingsIe;
  AddMenuHeading(menu, "Bilder, die ab sofort neu hinzugefügt werden, ...", "MENUHEADING");
  AddMenuHeading(menu, "... und in einem Grafikprogramm bearbeitet wurden:", "MENUNOTE");
  AddSetting(FEdited, ieOff, "mimEditedIeOFF", "  Bildoptimierung ausschalten");
  AddSetting(FEdited, ieOn, "mimEditedIeON", "  Bildoptimierung einschalten");
  AddSetting(FEdited, ieAsk, "mimEditedIeASK", "  Immer nachfragen");
  menu.addSeparator();
  AddMenuHeading(menu, "... und nicht bearbeitet wurden:", "MENUNOTE");
  AddSetting(FUnedited, ieOn, "mimUnEditedIeON", "  Bildoptimierung einschalten");
  AddSetting(FUnedited, ieOff, "mimUnEditedIeOFF", "  Bildoptimierung ausschalten");
  menu.addSeparator();
  AddMenuHeading(menu, "Bildoptimierung für Bilder, die bereits hinzugefügt wurden ...", "MENUHEADING");
  AddItem(menu, "mimAllIeOn", "nachträglich einschalten", [this] { ConfirmForAllImages(true); });
  AddItem(menu, "mimAllIeOff", "nachträglich ausschalten", [this] { ConfirmForAllImages(false); });
  menu.addSeparator();
  AddItem(menu, "mimIeINFO", "Info", [this] { mimIeINFOClick(); });
  // These defaults hold until a project is read, and match those that ReadIeSettings takes for
  // missing attributes.
  CheckSetting(FEdited, ieAsk);
  CheckSetting(FUnedited, ieOn);
}

void TImageEnhancement::BuildBitmapMenu() {
  AddItem(pmuBitmapIe, "mimBitmapIeOn", "Bildoptimierung für dieses Bild einschalten",
          [this] { SetEnhancement(true); });
  AddItem(pmuBitmapIe, "mimBitmapIeOff", "Bildoptimierung für dieses Bild ausschalten",
          [this] { SetEnhancement(false); });
  // Relies on the menu holding just these two items, "on" first; another item added before or
  // after them would be taken for one of the two.
  mimBitmapIeOn = pmuBitmapIe.actions().first();
  mimBitmapIeOff = pmuBitmapIe.actions().last();
  // setChecked has no effect on an item that is not checkable, so UpdateMenu could not mark the
  // state.
  for (QAction* item : pmuBitmapIe.actions()) item->setCheckable(true);
}

void TImageEnhancement::AddSetting(QActionGroup& group, TSetting setting, const QString& name,
                                   const QString& caption) {
  // The item is added to the exclusive group, so picking one unchecks its neighbours before the
  // handler saves. The handler hangs on triggered, which setChecked does not emit: reading a
  // project into the menu therefore does not write it back. A failed save is logged and shown
  // here, and the exception does not reach Qt's event loop.
  QAction* item = group.addAction(pmuSettingsIe.addAction(_(caption).trimmed(), this, [this] {
    try {
      SaveIeSettings();
    } catch (const std::exception& error) {
      LogExceptAction("TfrmCreativeEditor", "SaveIeSettings", error, eaRemoved, {}, llError);
      ShowSaveFailure(error);
    }
  }));
  item->setObjectName(name);
  item->setCheckable(true);
  // The number is what CheckSetting compares and what goes into the project, so the order of
  // TSetting's values must not change.
  item->setData(int{setting});
}

void TImageEnhancement::AddItem(QMenu& menu, const QString& name, const QString& caption,
                                const std::function<void()>& click) {
  menu.addAction(_(caption), this, [this, click] { Run(click); })->setObjectName(name);
}

void TImageEnhancement::Run(const std::function<void()>& command) {
  // A command that opens a dialog keeps the event loop running, so a second one could start inside
  // it. It is dropped, not queued.
  if (Context.Busy) return;
  const TBusyFlag busy(Context.Busy);
  command();
}

// Discards the settings that the project brought along and writes the defaults into it at once.
void TImageEnhancement::ResetImageEnhancementSettings() {
  CheckSetting(FEdited, ieAsk);
  CheckSetting(FUnedited, ieOn);
  SaveIeSettings();
}

void TImageEnhancement::ReadIeSettings() {
  const TXmlNode project = Context.xmlProject->Root();
  // Without attributes, "2" means asking about edited photos and "1" means enhancing unedited
  // ones.
  CheckSetting(FEdited, project.AttributeOr("ieedited", "2"));
  CheckSetting(FUnedited, project.AttributeOr("ieunedited", "1"));
}

void TImageEnhancement::SaveIeSettings() {
  Context.SaveProjectPart("TfrmCreativeEditor.SaveIeSettings", [this](TXmlNode project) {
    project.SetAttribute("ieedited", QString::number(CheckedSetting(FEdited)));
    project.SetAttribute("ieunedited", QString::number(CheckedSetting(FUnedited)));
  });
}

// An unedited photo gets the tag of its own setting. For an edited one the setting on or off
// decides without a question; with ieAsk the customer does. If "off" is answered with the tick
// set, this photo gets the tag for off and the item for off is checked, so the next edited photo
// passes without a question.
int TImageEnhancement::IsImageEnhancementActivated(const QString& file) {
  const int usual = EnhancementTag(CheckedSetting(FUnedited) == ieOn);
  if (!IsPhotoEdited(file, Context.Settings)) return usual;
  if (CheckedSetting(FEdited) != ieAsk) return EnhancementTag(CheckedSetting(FEdited) == ieOn);
  const std::optional<TEnhancementAnswer> answer = AskAboutEnhancement(&Context.Window, file);
  // No answer, whether the window was closed or its page is absent, falls back to the setting for
  // unedited photos.
  if (!answer) return usual;
  if (answer->HoldsForAll) CheckSetting(FEdited, answer->IsEnhanced ? ieOn : ieOff);
  return EnhancementTag(answer->IsEnhanced);
}

// Sets nothing but the tag, unlike SetIEForAllImages, which also removes colour effects. Empty
// photo boxes and other shapes in the selection are passed over.
void TImageEnhancement::SetEnhancement(bool enhanced) {
  ChangeSelectedShapes(Context, [enhanced](TdtpShape& shape) {
    if (ShapeRoles::AsPhotoBox(&shape) && ShapeRoles::HoldsPhoto(shape))
      shape.SetTag(EnhancementTag(enhanced));
  });
}

void TImageEnhancement::ConfirmForAllImages(bool enhanced) {
  const QString question =
      _(enhanced ? "<b>Sie schalten jetzt die Bildoptimierung bei allen Bildern ein, die Sie bereits "
                   "hinzugefügt haben.</b><br>"
                 : "<b>Sie schalten jetzt die Bildoptimierung bei allen Bildern aus, die Sie bereits "
                   "hinzugefügt haben.</b><br>") +
      _("Einstellungen, die Sie an diesen Bildern vorgenommen haben, werden überschrieben.<br><br>") +
      _("Ihre Voreinstellungen für Bilder, die Sie anschließend neu hinzufügen, bleiben unverändert.");
  // Any result but ctYes leaves every photo as it was.
  if (MainApp.GetUIServices()->GetUserConfirmationHtm(question, {_("Ok"), _("Abbrechen")}) == ctYes)
    SetIEForAllImages(enhanced);
}

void TImageEnhancement::SetIEForAllImages(bool enhanced) {
  TDefaultLogger::GetInstance()->Info(
      "TfrmCreativeEditor.SetIEForAllImages",
      QString("Setting image-enhancement for all images. Enhanced=") + (enhanced ? "True" : "False"));
  CreativeEditorTools::EditClose(Document);
  // The project scope visits the shapes of all pages, parts of groups included, within one undo
  // step. SetIEForShape picks out those that may be changed.
  ChangeShapesInScope(Context, scopeProject,
                      [enhanced](TdtpShape& shape) { SetIEForShape(shape, enhanced); });
}

void TImageEnhancement::mimIeINFOClick() {
  if (FileExists(EnhancementHelpPage()))
    ShowHelpPage(EnhancementHelpPage());
  else
    MainApp.GetUIServices()->ShowInfoMessage(
        _("Info zur Bildoptimierung kann nicht angezeigt werden,\n\rda die Datei nicht gefunden werden "
          "konnte."));
}

// Both items lose their check marks when the state is neither on nor off, and the command is
// disabled when the selection cannot be enhanced.
void TImageEnhancement::UpdateMenu() {
  const TEnhancementState state = EnhancementStateOfAll(Document.SelectedShapes());
  FPanel->ShowState(state);
  Context.Commands.acBitmapEnhancement.setEnabled(state != esUnavailable);
  mimBitmapIeOn->setChecked(state == esOn);
  mimBitmapIeOff->setChecked(state == esOff);
}
