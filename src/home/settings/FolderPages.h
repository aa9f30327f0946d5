#pragma once

#include "projects/files/ProjectsMove.h"

/// The portal's pages about moving the projects. One that the portal lacks is not shown.
namespace FolderPages {

/// Without its page, and when it is dismissed, the project is skipped.
TProjectsMoveConflictMsgResult ShowProjectsMoveConflictMsg(const QString& projectName);
void ShowMoveSuccess(const QString& folder);
void ShowTooLittleSpace(const QString& folder);
void ShowNotAllowed();

}  // namespace FolderPages
