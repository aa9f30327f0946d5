#include "home/startscreen/Categories.h"

#include "foundation/core/Exceptions.h"
#include "foundation/core/ILogger.h"
#include "home/startscreen/ArticleArea.h"
#include "home/startscreen/ArticlePanel.h"
#include "home/startscreen/PortalValues.h"
#include "home/startscreen/StartPage.h"
#include "platform/application/Messages.h"
#include "platform/controls/ChoiceBox.h"
#include "platform/controls/ControlClass.h"
#include "platform/forms/Guards.h"
#include "products/lookups/CatalogueDocuments.h"

#include <QLabel>

using namespace CatalogueDocuments;

namespace {
bool IsCategoriesComboVisible(TXmlNode categories) {
  return categories.ChildCount() > 1 &&
         Xml().ReadAttributeBool(categories.FirstChild(), "showcategoriescombo", true);
}
}  // namespace

void TCategories::Connect() {
  if (auto* box = FScreen.Find<TChoiceBox>("CATEGORIESCOMBO"))
    QObject::connect(box, &TChoiceBox::activated, box, [this] { CategoriesComboChange(); });
}

void TCategories::GetCategories(const QString& headlineId, bool click) {
  const TXmlNode headline = PortalCells::FindHeadline(headlineId);
  if (!headline) {
    TDefaultLogger::GetInstance()->Warn("frmMain.GetCategories", "There is no headline " + headlineId);
    return;
  }
  FStartPage.SetStartpagesVisible(false);
  // Lets the mark of the chosen product appear before the work.
  ProcessMessagesWithoutInput();
  try {
    FArticles.ClearArticles();
    ClearCategories();
    ListCategories(headline);
    if (click) ShowSelectedCategory();
  } catch (const std::exception& error) {
    TDefaultLogger::GetInstance()->Error(
        "frmMain.GetCategories",
        ExceptionMessage(error) + "|Headline:" + headlineId + "|Click" + (click ? "-1" : "0"), &error);
  }
}

void TCategories::ListCategories(TXmlNode headline) {
  if (auto* label = FScreen.Find<QLabel>("CATEGORIESPRODUCT")) label->setText(NameOf(headline));
  if (auto* header = FScreen.Find<QWidget>("CATEGORIES")) header->show();
  const TXmlNode categories = headline.Child("categories");
  const bool isBoxVisible = IsCategoriesComboVisible(categories);
  if (auto* picture = FScreen.Find<QWidget>("CATEGORIESCOMBOIMAGE")) picture->setVisible(isBoxVisible);
  auto* box = FScreen.Find<TChoiceBox>("CATEGORIESCOMBO");
  if (!box) return;
  SetSkinSection(*box, "COMBOBOX");
  box->setVisible(isBoxVisible);
  for (const TXmlNode category : categories) {
    if (!PortalValues::IsOn(category, "enabled", true)) continue;
    if (category.AttributeIs("id", "LINE"))
      box->AddSeparator();
    else
      box->AddLine(NameOf(category), headline.AttributeOr("id") + category.AttributeOr("id"));
  }
  box->setCurrentIndex(0);
}

void TCategories::CategoriesComboChange() {
  if (FScreen.Busy) return;
  const TBusyFlag busy(FScreen.Busy);
  FArticles.ClearArticles();
  ShowSelectedCategory();
}

void TCategories::ShowSelectedCategory() {
  if (const QString category = GetSelectedCategory(); !category.isEmpty()) FArticles.GetArticles(category);
  if (auto* area = FScreen.Find<TArticleArea>("ARTICLESSELECTOR")) area->setFocus();
}

void TCategories::SelectCategory(const QString& headlineId, const QString& categoryId) {
  auto* box = FScreen.Find<TChoiceBox>("CATEGORIESCOMBO");
  if (!box) {
    TDefaultLogger::GetInstance()->Warn("frmMain.SelectCategory",
                                        "Control of categories-combobox could not be found");
    return;
  }
  if (!box->Choose(headlineId + categoryId)) {
    TDefaultLogger::GetInstance()->Warn("frmMain.SelectCategory",
                                        "There is no category " + headlineId + categoryId);
    // The link of an older page still leads to the product.
    if (!GetSelectedCategory().startsWith(headlineId, Qt::CaseInsensitive)) return;
  }
  FArticles.ClearArticles();
  ShowSelectedCategory();
}

QString TCategories::GetSelectedCategory() const {
  const auto* box = FScreen.Find<TChoiceBox>("CATEGORIESCOMBO");
  return box ? box->ChosenId() : QString();
}

void TCategories::ClearCategories() {
  if (auto* box = FScreen.Find<TChoiceBox>("CATEGORIESCOMBO")) box->clear();
}
