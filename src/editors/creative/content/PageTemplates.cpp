#include "editors/creative/content/PageTemplates.h"

#include "editors/creative/content/ContentMessages.h"
#include "editors/creative/content/PageBackgrounds.h"
#include "editors/creative/context/EditorGuards.h"
#include "editors/creative/context/ShapeRoles.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/ShapeQueries.h"
#include "operations/templates/Templates.h"
#include "platform/text/Text.h"
#include "shell/dialogs/PleaseWait.h"

namespace {

bool IsFoldedCard(const TEditorContext& context) {
  return context.Product() == "CRD" && context.Document.GetPageCount() > 2;
}

bool ShowsFoldedFront(const TEditorContext& context) {
  return context.PageType() == ptCardFrontSheet && context.Document.GetPageCount() > 2;
}

std::vector<TdtpPage*> FrontSheets(const TdtpDocument& document) {
  std::vector<TdtpPage*> pages;
  for (int index = 0; index < document.GetPageCount(); ++index)
    if (TdtpPage* page = document.GetLoadedPages(index);
        CreativeEditorTools::PageTypeOf(*page) == ptCardFrontSheet)
      pages.push_back(page);
  return pages;
}

TdtpPage& BackOfCard(const TdtpDocument& document) {
  return *document.GetLoadedPages(document.GetPageCount() - 1);
}

void ColorTexts(const TdtpPage& page, TColor color) {
  ForEachShape(page, [color](TdtpShape& shape) {
    if (TdtpPolygonText* text = ShapeRoles::AsText(&shape)) text->SetFontColor(color);
  });
}

/// Photos can be moved again, and texts read on the bare paper.
void FreeFromDesign(const TdtpPage& page) {
  for (TdtpShape* shape : ShapesOf(page))
    if (ShapeRoles::AsPhotoBox(shape) && shape->GetName() == "IMAGE" &&
        (ShapeRoles::HoldsPhoto(*shape) || shape->Tag() == PlaceholderTag))
      TShapePermissions{true, true, true, true, true, true}.ApplyTo(*shape);
  ColorTexts(page, {});
}

/// Of the first text that the design has for the current page.
std::optional<TColor> LetterColorOf(const TTemplateFile& design, const TEditorContext& context) {
  const TdtpDocument& document = context.Document;
  const TTemplate layout = design.ForPage(TPageTypeHelper::ToString(context.PageType()),
                                          document.CurrentPageIndex(), document.GetPageCount());
  for (const TTemplateComponent& component : layout.Components)
    if (component.Kind == TTemplateComponent::TKind::Memo ||
        component.Kind == TTemplateComponent::TKind::Text)
      return component.Text.Color;
  return {};
}

void StripOppositePage(const TdtpDocument& document) {
  const int index = document.CurrentPageIndex(), last = document.GetPageCount() - 1;
  if (index != 0 && index != last) return;
  TdtpPage& page = *document.GetLoadedPages(last - index);
  DeleteBackgrounds(page, "BACKGROUND", true);
  FreeFromDesign(page);
}

void ReplaceLayout(TEditorContext& context, const QString& templateFile, TTemplateUse use) {
  using namespace CreativeEditorTools;
  TdtpDocument& document = context.Document;
  const TTemplateFile file(templateFile);
  const bool strips = !use.IsDesign && IsFoldedCard(context);
  const TPleaseWait wait(&context.Window, true);
  EditClose(document);
  UnselectAll(document);
  const TUndoBracket step(context.UndoObj,
                          file.IsPackage() || context.Product() == "CRD" ? undoGlobal : undoPage);
  const TDetachedEvents detached(context);
  std::vector<TdtpPage*> cleared = {&context.Page()};
  if (use.IsDesign && ShowsFoldedFront(context)) {
    for (TdtpPage* page : FrontSheets(document))
      if (page != cleared.front()) cleared.push_back(page);
    // Its background goes round to the back, whose texts stay.
    if (const std::optional<TColor> letters = LetterColorOf(file, context))
      ColorTexts(BackOfCard(document), *letters);
  }
  TPageContent content;
  for (TdtpPage* page : cleared) {
    GetAllResources(*page, content);
    GetClearPage(*page);
  }
  if (strips && use.IsDropped) StripOppositePage(document);

  const auto design = context.Designs().GetCurrentDesign();
  AddScaleTemplate(
      *context.xmlProject, context.Page(), templateFile,
      {.Content = &content, .FitToPage = use.IsDesign, .Design = design.get(), .Progress = ShowWaitProgress});
  if (strips && !use.IsDropped) StripOppositePage(document);
  if (ShowsFoldedFront(context))
    StoreTemplateName(context, use.IsDesign ? file.Root().AttributeOr("templatename") : QString());
  document.SetModified(true);
}

}  // namespace

TTemplateOutcome ApplyTemplate(TEditorContext& context, const QString& templateFile, TTemplateUse use) {
  LogContent("ApplyTemplate", "flnResource:" + templateFile);
  try {
    ReplaceLayout(context, templateFile, use);
  } catch (const std::exception& error) {
    LogExceptAction("TfrmCreativeEditor", "ApplyTemplate", error, eaWrapped);
    THandler<TCreativeEditor_ApplyTemplate_ErrorHandler>::Process(error);
  }
  context.Offers.SettingsResources();
  return {ShowQualityDialog(context.Page())};
}

std::optional<TTemplateOutcome> TryTemplate(TEditorContext& context, const QString& templateFile,
                                            TTemplateUse use) {
  std::optional<TTemplateOutcome> outcome;
  TryWithPicture("ApplyTemplate", [&] { outcome = ApplyTemplate(context, templateFile, use); });
  return outcome;
}

void DiscardDesign(TEditorContext& context) {
  CreativeEditorTools::EditClose(context.Document);
  {
    const TUndoBracket step(context.UndoObj, context.Product() == "CRD" ? undoGlobal : undoPage);
    const bool keepsBackground = context.PageType() == ptSimplebookCover || context.Product() == "STR";
    if (!keepsBackground && !AddBackground(context, {.FileName = {}, .Kind = "CLEANING"})) return;
    const TDetachedEvents detached(context);
    if (context.PageType() == ptCardFrontSheet)
      for (TdtpPage* page : FrontSheets(context.Document)) {
        DeleteBackgrounds(*page, "BACKGROUND", true);
        FreeFromDesign(*page);
      }
    else
      FreeFromDesign(context.Page());
    if (ShowsFoldedFront(context)) {
      ColorTexts(BackOfCard(context.Document), {});
      StoreTemplateName(context, {});
    }
  }
  context.Offers.SettingsResources();
}

QString ReadTemplateName(const TEditorContext& context) {
  return CreativeEditorTools::SectionOf(context.xmlProject->Root(), ptCardFrontSheet)
      .AttributeOr("templatename");
}

void StoreTemplateName(TEditorContext& context, const QString& name) {
  for (TXmlNode section : context.xmlProject->Root().Child("sections")) {
    if (!SameText(section.AttributeOr("type"), TPageTypeHelper::ToString(ptCardFrontSheet)) ||
        section.AttributeOr("templatename") == name)
      continue;
    section.SetAttribute("templatename", name);
    context.Document.SetModified(true);
  }
}

void StoreTemplateNameOf(TEditorContext& context, const QString& designFile) {
  if (ShowsFoldedFront(context))
    StoreTemplateName(context, TTemplateFile(designFile).Root().AttributeOr("templatename"));
}

bool IsPageLockedByDesign(const TEditorContext& context) {
  if (!IsFoldedCard(context)) return false;
  int pages = 0;
  for (const TXmlNode section : context.xmlProject->Root().Child("sections")) {
    pages += section.AttributeOr("quantity").toInt();
    if (pages > context.Document.CurrentPageIndex()) return !section.AttributeOr("templatename").isEmpty();
  }
  return false;
}
