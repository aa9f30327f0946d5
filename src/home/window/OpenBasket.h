#pragma once

class QString;

/// The customer's basket as the end of the program sees it.
namespace OpenBasket {
bool HasProjects();
bool HasProject(const QString& fileName);
/// Takes everything out of it and deletes the files of prints, which were only made for the order.
void Clear();
}  // namespace OpenBasket
