#pragma once

#include <QStringList>

/// What the editor remembers from one session to the next in "Defaults.xml". Controllers read their values
/// when they are made and keep them current; the text defaults go into Variables::Defaults.
struct TEditorSettings {
  int SortColumn = 0;  ///< of the pool: 0 name, 2 type, 3 date
  bool ReverseSort = false;
  int LeftPanel = 0, RightPanel = 0;  ///< widths; 0 where none is known

  /// Columns of the lists.
  int ColsCliparts = 2, ColsBackgrounds = 2, ColsMasks = 2, ColsTemplates = 2, ColsDesigns = 2, ColsAuto = 2,
      ColsFavorites = 2, ColsDesignService = 2, ColsPool = 2;

  /// From "Predefined.xml": the programs whose mark tells that a photo was edited, and those whose does not.
  QStringList Progs, IgnoreProgs;

  /// Nonsense counts as missing. Raises when "Predefined.xml" cannot be read.
  void LoadExplorerSettings();
  /// What fails is logged.
  void SaveExplorerSettings() const;
};
