#pragma once

#include "foundation/core/Entity.h"
#include "foundation/core/EntityValue.h"

/// A photo that the customer took into a project.
class TProjectImage : public TChildEntity {
  LOGGED_CLASS(TProjectImage)
  ENTITY_VALUE(QString, OriginalFilename)   ///< where the customer's photo lies
  ENTITY_VALUE(QString, DuplicateFilename)  ///< the project's own copy
  ENTITY_VALUE(QString, ThumbnailFilename)
  ENTITY_VALUE(int, Width)  ///< in pixels
  ENTITY_VALUE(int, Height)

 public:
  using TChildEntity::TChildEntity;
  void Assign(const TEntity& source) override;
  /// The name of the copy without folder and extension.
  QString GetId() const;
};

/// Photos as a project's file lists them, all texts in one piece of memory.
class TStoredImages {
 public:
  /// Makes room for that many in all, so that nothing is moved while they come.
  void Reserve(int count);
  /// The names are UTF-8.
  void Add(const char* originalFilename, const char* duplicateFilename, const char* thumbnailFilename,
           int width, int height);
  void Add(const TProjectImage& image);
  /// Of those with the same id the last one stays, where it stands.
  void DropDoubles();

  int Count() const { return static_cast<int>(FRows.size()); }
  std::unique_ptr<TProjectImage> Get(int index) const;

 private:
  /// Where the names begin among the texts, each of which ends with a zero.
  struct TRow {
    size_t OriginalFilename, DuplicateFilename, ThumbnailFilename;
    int Width, Height;
  };
  size_t AddText(const char* text);
  const char* TextAt(size_t start) const { return FTexts.data() + start; }

  std::string FTexts;
  std::vector<TRow> FRows;
};

/// The photos of one project, each id once. A project may hold thousands, and most callers look at none: what
/// comes from the file becomes entities only when somebody asks for them.
class TProjectImages {
 public:
  explicit TProjectImages(TEntity& project) : FProject(project) {}
  void Assign(const TProjectImages& source);
  /// In place of all that are there.
  void Assign(TStoredImages images);

  using TEntities = std::vector<std::unique_ptr<TProjectImage>>;
  const TEntities& Get() const;
  int Count() const { return static_cast<int>(FStored.Count() + FEntities.size()); }
  /// Adds a copy, in place of an image with the same id.
  void Add(const TProjectImage& image);
  void Remove(const QString& id);

 private:
  TEntity& FProject;
  mutable TStoredImages FStored;  ///< empty once there are entities
  mutable TEntities FEntities;
};
