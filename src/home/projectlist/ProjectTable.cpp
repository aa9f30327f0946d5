#include "home/projectlist/ProjectTable.h"

#include "platform/text/Format.h"
#include "shell/state/Translation.h"

#include <QCollator>

#include <algorithm>

namespace {
bool ComesBefore(const TSavedProject& one, const TSavedProject& other, int column) {
  const auto by = [&](auto member) {
    return std::tie(one.*member, one.File) < std::tie(other.*member, other.File);
  };
  // Else "Ägypten" and "ostern" would stand behind "Zypern".
  static const QCollator dictionary(QLocale::German);
  const auto byWords = [&](auto member) {
    const int order = dictionary.compare(one.*member, other.*member);
    return order == 0 ? one.File < other.File : order < 0;
  };
  switch (column) {
    case TProjectTable::Description:
      return byWords(&TSavedProject::Description);
    case TProjectTable::Product:
      return byWords(&TSavedProject::ProductDescription);
    case TProjectTable::Size:
      return by(&TSavedProject::Size);
    case TProjectTable::Created:
      return by(&TSavedProject::Created);
    case TProjectTable::Ordered:
      return by(&TSavedProject::Ordered);
    default:
      return by(&TSavedProject::IsInBasket);
  }
}

QString CellText(const TSavedProject& project, int column) {
  switch (column) {
    case TProjectTable::Description:
      return project.Description;
    case TProjectTable::Product:
      return project.ProductDescription.simplified();
    case TProjectTable::Size:
      return Format("%.2f MB", {static_cast<double>(project.Size) / (1 << 20)}, TNumberStyle::User);
    case TProjectTable::Created:
      return FormatDateTime("dd.mm.yyyy", project.Created);
    case TProjectTable::Ordered:
      return project.Ordered == 0 ? QString() : FormatDateTime("dd.mm.yyyy", project.Ordered);
    default:
      return project.IsInBasket ? "✓" : "";
  }
}

int AlignmentOf(int column) {
  return Qt::AlignVCenter | (column == TProjectTable::Size     ? Qt::AlignRight
                             : column == TProjectTable::Basket ? Qt::AlignHCenter
                                                               : Qt::AlignLeft);
}
}  // namespace

void TProjectTable::SetProjects(std::vector<TSavedProject> projects) {
  beginResetModel();
  FProjects = std::move(projects);
  std::ranges::sort(
      FProjects, [this](const auto& one, const auto& other) { return ComesBefore(one, other, FSortColumn); });
  if (FIsDescending) std::ranges::reverse(FProjects);
  endResetModel();
}

int TProjectTable::RowOf(const QString& file) const {
  const auto found = std::ranges::find(FProjects, file, &TSavedProject::File);
  return found == FProjects.end() ? -1 : static_cast<int>(found - FProjects.begin());
}

void TProjectTable::ClickHeader(int column) {
  FIsDescending = std::exchange(FSortColumn, column) != column || !FIsDescending;
  SetProjects(FProjects);
}

int TProjectTable::rowCount(const QModelIndex& parent) const {
  return parent.isValid() ? 0 : static_cast<int>(FProjects.size());
}

int TProjectTable::columnCount(const QModelIndex& parent) const { return parent.isValid() ? 0 : ColumnCount; }

QVariant TProjectTable::data(const QModelIndex& index, int role) const {
  if (role == Qt::TextAlignmentRole) return AlignmentOf(index.column());
  return role == Qt::DisplayRole ? CellText(FProjects.at(index.row()), index.column()) : QVariant();
}

QVariant TProjectTable::headerData(int column, Qt::Orientation orientation, int role) const {
  static const char* const captions[] = {"Projektbezeichnung", "Produkt",     "Größe",
                                         "Erstellt am",        "Bestellt am", "Im Warenkorb"};
  if (orientation != Qt::Horizontal) return {};
  if (role == Qt::TextAlignmentRole) return AlignmentOf(column);
  if (role != Qt::DisplayRole) return {};
  return QString(_(captions[column]) + (column != FSortColumn ? "" : FIsDescending ? " ▼" : " ▲"));
}
