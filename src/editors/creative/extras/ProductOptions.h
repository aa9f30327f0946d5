#pragma once

#include "platform/xml/Xml.h"

#include <vector>

/// One question of the dialog: a criterion that leads to the article, or an additive of the article.
struct TOptionsGroup {
  enum TTyp { otGroup, otOption };
  enum TKind { okImage, okColor, okText };

  TTyp Typ;
  TKind Kind;
  QString Id, Title;
  std::vector<TXmlNode> Items;  ///< of the master data
  QString SelectedTileId;       ///< empty when none is selected
};

/// What can still be chosen for a project, and what follows from the choice. It works on a copy of the
/// project's file, so that nobody sees or saves what the customer has not confirmed.
class TProductOptions {
 public:
  /// Options that the project lacks, or that are no longer sold, get the catalogue's default.
  explicit TProductOptions(const TXmlDocument& project);

  const std::vector<TOptionsGroup>& Groups() const { return FGroups; }
  /// True when that has led to another article: the groups are other ones then.
  bool Select(size_t group, const QString& itemId);
  /// False while the chosen criteria belong to no article that is sold (the project's one stays meanwhile),
  /// or to one that is not made with the project's pages.
  bool LeadsToArticle() const { return FLeadsToArticle; }
  void Reset();

  QString Product() const;
  QString Article() const;
  QString DescriptionHtml() const;
  QString OptionLinesHtml() const;
  QString PreviewFile() const;
  int Price() const;  ///< in hundredths

  /// Whether article or additives differ from those in the file. One that cannot be read differs.
  bool SettingsChanged(const QString& projectFile) const;
  /// Gives the project the chosen article and additives. All its other elements stay valid.
  void ApplyTo(TXmlDocument& project) const;

 private:
  void LoadSettings();
  void AddArticleGroup(TXmlNode items);
  void AddOptionsGroup(TXmlNode additive);
  /// What is asked elsewhere, such as the pack of a card, only has to fit the article.
  void FitHiddenAdditive(TXmlNode additive);
  void TakeArticle(const QString& article);
  QString FindChosenArticle() const;
  void CleanUpProjectAdditives();
  TXmlNode GetProjectAdditiveNode(const QString& id, const QString& usualValue);

  const QByteArray FAtOpening;
  TXmlDocument FProject;
  TXmlNode FMappings;
  std::vector<TOptionsGroup> FGroups;
  bool FLeadsToArticle = true, FTakesPages = true;
};
