#pragma once

namespace PortalTools {

/// Makes sure that projects can be saved. When their folder was deleted or lies on a volume that is away, the
/// user is told so and may choose another one; until then they go to "Projects" beside the program. To be
/// called before a project is made.
void CheckProjectsPath();

}  // namespace PortalTools
