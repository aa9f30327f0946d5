#include "editors/creative/content/ContentController.h"

#include "editors/creative/content/Ornaments.h"
#include "editors/creative/content/OwnTemplate.h"
#include "editors/creative/content/PageBackgrounds.h"
#include "editors/creative/content/TemplateRemoval.h"
#include "editors/creative/context/EditorButtons.h"
#include "editors/creative/context/ShapeRoles.h"
#include "editors/creative/lookdialogs/frmColors.h"
#include "foundation/core/LoggedObject.h"
#include "operations/shapes/ShapeQueries.h"
#include "operations/templates/ResourceCatalogue.h"
#include "platform/files/SafeFile.h"
#include "platform/forms/Guards.h"
#include "platform/text/Numbers.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"
#include "shell/thumbnails/ExplorerList.h"

#include <QRadioButton>

TContentController::TContentController(TEditorContext& context) : TEditorController(context), Tabs(context) {
  using CreativeEditorTools::GetResourceFileNode;
  Offer(Tabs.Backgrounds, [this](const QString& file, TPageDrop*) {
    if (const TXmlNode entry = GetResourceFileNode("backgrounds", file))
      UseBackground({file, entry.AttributeOr("type", "TILE").toUpper(),
                     TextToInt32(entry.AttributeOr("opacity")).value_or(255)});
  });
  Offer(Tabs.Cliparts, [this](const QString& file, TPageDrop* drop) {
    AddClipart(Context, file, drop ? std::optional(QPointF(drop->Place.X, drop->Place.Y)) : std::nullopt,
               PlainPictureTag);
  });
  Offer(Tabs.Masks, [this](const QString& file, TPageDrop* drop) {
    const TXmlNode entry = GetResourceFileNode("masks", file);
    if (!entry) return;
    const bool isMask = entry.AttributeOr("type", "mask").toUpper() == "MASK";
    if (drop)
      SetMask(Context, scopeAtPoint, isMask, file, drop->Pos);
    else
      AskAndSetMask(isMask, file);
  });
  Offer(Tabs.Templates, [this](const QString& file, TPageDrop* drop) { UseTemplate(file, false, drop); });
  Offer(Tabs.Designs, [this](const QString& file, TPageDrop* drop) { UseTemplate(file, true, drop); });
  AddButtons();

  TEditorOffers& offers = Context.Offers;
  offers.AddBackground = [this](const TBackgroundChoice& choice) { AddBackground(Context, choice); };
  offers.AddClipart = std::bind_front(AddClipart, std::ref(Context));
  offers.GetColorFromDialog = [this] { return TfrmColors::Execute(&Context.Window); };
  offers.StoreTemplateNameOf = std::bind_front(StoreTemplateNameOf, std::ref(Context));
  Context.UndoObj.ReadDesignName = std::bind_front(ReadTemplateName, std::cref(Context));
  Context.UndoObj.WriteDesignName = std::bind_front(StoreTemplateName, std::ref(Context));
}

void TContentController::Offer(TResourceSheet& sheet, const TUse& use) {
  connect(sheet.List, &TThumbnailList::ItemActivated, this, [this, &sheet, use](int index) {
    if (const QString file = sheet.List->Item(index).FileName; !file.isEmpty())
      Run([&] { use(file, nullptr); });
  });
  Context.Drops.Add(*sheet.List, [&sheet, use](TPageDrop& drop) {
    if (const QString file = sheet.SelectedFile(); !file.isEmpty()) use(file, &drop);
    sheet.List->setFocus();
  });
}

void TContentController::Run(const std::function<void()>& command) {
  if (Context.Busy || Context.Updating) return;
  {
    const TBusyFlag busy(Context.Busy);
    CreativeEditorTools::EditClose(Document);
    const TBusyFlag updating(Context.Updating);
    command();
  }
  Context.UpdateMenu();
  Document.Repaint();
  Context.Offers.CheckShapePosition();
}

QToolButton* TContentController::NewButton(const QString& name, const QString& icon, const QString& caption,
                                           const std::function<void()>& command) {
  QToolButton* button = NewIconButton(&Context.Sheets, name, icon, caption);
  connect(button, &QToolButton::clicked, this, [this, command] { Run(command); });
  return button;
}

void TContentController::AddButtons() {
  Tabs.Backgrounds.AddButton(NewButton("btnBackgroundColor", "effects", "Eigene Farbe wählen", [this] {
    UseBackground({{}, "COLORS"});
  }));
  Tabs.Backgrounds.AddButton(NewButton("btnBackgroundDelete", "delete", "Hintergrund verwerfen", [this] {
    UseBackground({{}, "CLEANING"});
  }));
  Tabs.Masks.AddButton(
      NewButton("btnMasksDelete", "delete", "Maske verwerfen", [this] { AskAndSetMask(false, {}); }));

  TEditorCommands& commands = Context.Commands;
  commands.acTemplateSave.Serve([this] { Run([this] { KeepPageAsTemplate(); }); });
  commands.acDesignDelete.Serve([this] { Run([this] { DiscardDesign(Context); }); });
  Tabs.Templates.AddButton(NewCommandButton(&Tabs.Templates, "btnTemplateSave", commands.acTemplateSave));
  Tabs.Designs.AddButton(NewCommandButton(&Tabs.Designs, "btnDesignDelete", commands.acDesignDelete));

  const auto addDelete = [this](TResourceSheet& sheet, const QString& name, const QString& hint,
                                const std::function<bool(const QString&)>& mayGo,
                                const std::function<void()>& remove) {
    const auto follow = [&sheet, name, mayGo] {
      sheet.findChild<QToolButton*>(name)->setEnabled(std::ranges::any_of(
          sheet.List->Selection(), [&](int index) { return mayGo(sheet.List->Item(index).FileName); }));
    };
    sheet.AddToBar(NewButton(name, "delete", hint, [remove, follow] {
      remove();
      follow();
    }));
    connect(sheet.List, &TThumbnailList::SelectionChanged, this, follow);
  };
  addDelete(Tabs.Templates, "btnTemplateDelete", "Eigene Vorlage löschen", IsOwnTemplate, [this] {
    DeleteSelectedTemplates(*Tabs.Templates.List);
    Tabs.RefreshPhotoCounts();
  });
  addDelete(
      Tabs.Designs, "btnCreativeTemplateDelete", "Design aus der Liste entfernen",
      [this](const QString& preview) { return !IsDefaultTemplate(Context, preview); },
      [this] { DeleteSelectedDesigns(Context, *Tabs.Designs.List); });
}

void TContentController::UseBackground(const TBackgroundChoice& choice) {
  if (Context.PageType() != ptSimplebookCover && Context.Product() != "STR") AddBackground(Context, choice);
}

void TContentController::AskAndSetMask(bool enabled, const QString& file) {
  TfrmCreativeEditorMask dialog(&Context.Window);
  dialog.PresetScope(Document.HasSelection(), Document.GetPageCount());
  if (dialog.ShowModal() == mrOk) SetMask(Context, dialog.Selection(), enabled, file);
}

void TContentController::UseTemplate(const QString& preview, bool isDesign, TPageDrop* drop) {
  const std::optional<TTemplateOutcome> outcome =
      TryTemplate(Context, TemplateFileBeside(preview), {isDesign, drop != nullptr});
  if (drop) {
    drop->HasPoorQuality = outcome && outcome->HasPoorQuality;
    drop->MarksModified = outcome.has_value();
    return;
  }
  if (!outcome) return;
  Document.SetModified(true);
  if (outcome->HasPoorQuality) Context.Offers.QualityDialog(std::nullopt, 1);
}

void TContentController::KeepPageAsTemplate() {
  try {
    const TWaitCursor cursor;
    if (SaveTemplate(Context).isEmpty()) return;
    Tabs.Refresh(Tabs.Templates);
  } catch (const EFileError& error) {
    LogExceptAction("TfrmCreativeEditor", "SaveTemplate", error, eaRemoved, {}, llError);
    return MainApp.GetUIServices()->ShowWarningMessage(
        _("Ihre Vorlage konnte nicht gespeichert werden. Bitte prüfen Sie, ob auf dem Datenträger noch Platz "
          "ist."));
  }
  MainApp.GetUIServices()->ShowInfoMessage(
      _("Ihre Vorlage wurde erfolgreich unter\r\"Eigene Vorlagen\" gespeichert."));
}
