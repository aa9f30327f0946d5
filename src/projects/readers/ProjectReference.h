#pragma once

#include "foundation/config/Settings.h"
#include "projects/model/Project.h"
#include "projects/readers/ProjectRepairer.h"

/// Stands for a saved project, and reads it when it is needed. Changes of the project arrive at the
/// reference's parent.
class TProjectReference : public TChildEntity {
  LOGGED_CLASS(TProjectReference)
  ENTITY_VALUE(QString, Id)  ///< the name of the file in the projects folder, without extension

 public:
  using TChildEntity::TChildEntity;
  void Assign(const TEntity& source) override;

  /// Reads the project unless that was done already. What the reader rejects is repaired and read once more;
  /// what it still rejects raises, and the next call tries again.
  void Load(const TSettings& settings, const std::shared_ptr<const TDefProductList>& defProducts);
  /// Always reads it, and tells a change. When that fails, the former project is gone too.
  void Reload(const TSettings& settings, const std::shared_ptr<const TDefProductList>& defProducts);

  TBaseProject* GetItem() const { return FItem.get(); }  ///< null until loaded
  void AssignItem(const TBaseProject& item);             ///< takes a copy
  /// Forgets the project, whose file has changed or is out of reach; Load reads it anew.
  void Unload();
  bool GetLoaded() const { return FLoaded; }
  TDateTime GetLastModified() const { return FLastModified; }  ///< of the file, when it was read
  void SetLastModified(TDateTime value) { FLastModified = value; }

  /// Tests and special callers bring their own.
  void SetProjectRepairerFactory(std::shared_ptr<IProjectRepairerFactory> value) {
    FProjectRepairerFactory = std::move(value);
  }

 private:
  std::unique_ptr<TBaseProject> ReadProject(const QString& file,
                                            const std::shared_ptr<const TDefProductList>& defProducts);
  void SetItem(std::unique_ptr<TBaseProject> item);

  std::shared_ptr<IProjectRepairerFactory> FProjectRepairerFactory =
      std::make_shared<TProjectRepairerFactory>();
  std::unique_ptr<TBaseProject> FItem;
  TSubscription FItemChange;
  bool FLoaded = false;
  TDateTime FLastModified = 0;
};
