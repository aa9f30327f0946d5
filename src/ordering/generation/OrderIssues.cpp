#include "ordering/generation/OrderIssues.h"

#include "foundation/core/Context.h"
#include "platform/files/Paths.h"
#include "projects/model/ProjectImageFilenameResolver.h"

#include <algorithm>

void TOrderIssues::AddIssue(const TOrderIssue& issue) {
  if (std::ranges::find(FIssues, issue) == FIssues.end()) FIssues.push_back(issue);
}

std::vector<TOrderIssue> TOrderIssues::GetIssuesByType(TIssueType type) const {
  std::vector<TOrderIssue> found;
  std::ranges::copy_if(FIssues, std::back_inserter(found),
                       [type](const TOrderIssue& issue) { return issue.Code == type; });
  return found;
}

TIssueType TOrderIssues::GetMaxType() const {
  return FIssues.empty() ? itNoError : std::ranges::max(FIssues, {}, &TOrderIssue::Code).Code;
}

QString CustomersFileName(const TProjectReference& project, const QString& file) {
  if (!project.GetItem()) return FileNameOf(file);
  return TContext<IProjectImageFilenameResolver>::GetInstance()->GetOriginalFileName(*project.GetItem(),
                                                                                     file);
}
