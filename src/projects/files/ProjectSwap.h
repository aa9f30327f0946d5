#pragma once

#include <QString>

/// Puts a project into a projects folder, in place of one with its name, so that a failure or a kill leaves
/// the old one or the new one, whole.
///
/// The new project is gathered in the incoming folder: first its folder "{id}", last its file "{id}.prj".
/// Once that file is there, the swap is decided.
namespace ProjectSwap {

QString IncomingFolderOf(const QString& projectsFolder);  ///< with a trailing "/"; the caller makes it

/// Raises EFileError; the old project is back in its place then.
void SwapIn(const QString& projectsFolder, const QString& id);

/// Finishes the swaps that were decided and cut off, and takes away what was not whole. Rewrites that were
/// cut off are undone first, or they would come back over a project that has been replaced.
void Finish(const QString& projectsFolder);

/// Whether an entry of a projects folder is something of ours that is under way.
bool IsWorkingName(const QString& name);

}  // namespace ProjectSwap
