#include "projects/model/ProjectImages.h"

#include <cstring>
#include <unordered_set>

namespace {

/// The name of a file without folder and extension, in whatever way the text is held.
template <class View>
View IdOf(View path) {
  using TLetter = typename View::value_type;
  auto start = path.size(), end = path.size();
  while (start > 0 && path[start - 1] != TLetter(u'\\') && path[start - 1] != TLetter(u'/')) {
    --start;
    if (path[start] == TLetter(u'.') && end == path.size()) end = start;
  }
  return View(path.data() + start, end - start);
}

}  // namespace

void TProjectImage::Assign(const TEntity& source) {
  const auto& other = dynamic_cast<const TProjectImage&>(source);
  auto update = BeginEvent();
  SetDuplicateFilename(other.FDuplicateFilename);
  SetHeight(other.FHeight);
  SetOriginalFilename(other.FOriginalFilename);
  SetThumbnailFilename(other.FThumbnailFilename);
  SetWidth(other.FWidth);
  update.EndEvent();
}

QString TProjectImage::GetId() const { return IdOf(QStringView(FDuplicateFilename)).toString(); }

void TStoredImages::Reserve(int count) {
  constexpr size_t usualLength = 200;  // of three paths
  FRows.reserve(static_cast<size_t>(count));
  FTexts.reserve(static_cast<size_t>(count) * usualLength);
}

size_t TStoredImages::AddText(const char* text) {
  const size_t start = FTexts.size();
  FTexts.append(text, std::strlen(text) + 1);
  return start;
}

void TStoredImages::Add(const char* originalFilename, const char* duplicateFilename,
                        const char* thumbnailFilename, int width, int height) {
  FRows.push_back(
      {AddText(originalFilename), AddText(duplicateFilename), AddText(thumbnailFilename), width, height});
}

void TStoredImages::Add(const TProjectImage& image) {
  Add(image.GetOriginalFilename().toUtf8(), image.GetDuplicateFilename().toUtf8(),
      image.GetThumbnailFilename().toUtf8(), image.GetWidth(), image.GetHeight());
}

void TStoredImages::DropDoubles() {
  const auto idOf = [this](const TRow& row) { return IdOf(std::string_view(TextAt(row.DuplicateFilename))); };
  // The program names photos by the time, so they usually ascend: then there are none.
  if (std::ranges::adjacent_find(FRows, std::greater_equal(), idOf) == FRows.end()) return;
  std::unordered_set<std::string_view> ids;
  const auto isDouble = [&](const TRow& row) { return !ids.insert(idOf(row)).second; };
  FRows.erase(FRows.begin(), std::remove_if(FRows.rbegin(), FRows.rend(), isDouble).base());
}

std::unique_ptr<TProjectImage> TStoredImages::Get(int index) const {
  const TRow& row = FRows.at(index);
  auto image = std::make_unique<TProjectImage>();
  image->SetOriginalFilename(QString::fromUtf8(TextAt(row.OriginalFilename)));
  image->SetDuplicateFilename(QString::fromUtf8(TextAt(row.DuplicateFilename)));
  image->SetThumbnailFilename(QString::fromUtf8(TextAt(row.ThumbnailFilename)));
  image->SetWidth(row.Width);
  image->SetHeight(row.Height);
  return image;
}

void TProjectImages::Assign(const TProjectImages& source) {
  FStored = source.FStored;
  FEntities.clear();
  for (const auto& image : source.FEntities) {
    FEntities.push_back(std::make_unique<TProjectImage>());
    FEntities.back()->Assign(*image);
    FEntities.back()->SetParent(&FProject);
  }
}

void TProjectImages::Assign(TStoredImages images) {
  images.DropDoubles();
  FStored = std::move(images);
  FEntities.clear();
}

const TProjectImages::TEntities& TProjectImages::Get() const {
  const TStoredImages stored = std::exchange(FStored, {});
  for (int i = 0; i < stored.Count(); ++i) {
    FEntities.push_back(stored.Get(i));
    FEntities.back()->SetParent(&FProject);
  }
  return FEntities;
}

void TProjectImages::Add(const TProjectImage& image) {
  auto copy = std::make_unique<TProjectImage>();
  copy->Assign(image);
  copy->SetParent(&FProject);
  Remove(copy->GetId());
  FEntities.push_back(std::move(copy));
}

void TProjectImages::Remove(const QString& id) {
  Get();
  const auto idOf = [](const auto& image) { return IdOf(QStringView(image->GetDuplicateFilename())); };
  const auto found = std::ranges::find(FEntities, QStringView(id), idOf);
  if (found != FEntities.end()) FEntities.erase(found);
}
