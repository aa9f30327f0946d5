#pragma once

#include "projects/readers/ProjectReference.h"

#include <vector>

/// The order counts: the greatest wins.
enum TIssueType { itNoError, itRepaired, itFailed };

/// What is or was wrong with one picture of an order.
struct TOrderIssue {
  TIssueType Code = itNoError;
  QString ErrorSource;  ///< the file, as the customer knows it
  const TProjectReference* ProjectReference = nullptr;
  int PageIndex = -1, PageCount = 0;

  static TOrderIssue Default(TIssueType code) { return {code, {}}; }
  bool HasFailed() const { return Code == itFailed; }
  bool operator==(const TOrderIssue&) const = default;
};

/// The issues of one run, each once, in the order in which they were found.
class TOrderIssues {
 public:
  void AddIssue(const TOrderIssue& issue);
  void Clear() { FIssues.clear(); }

  int GetCount() const { return static_cast<int>(FIssues.size()); }
  const std::vector<TOrderIssue>& GetIssues() const { return FIssues; }
  std::vector<TOrderIssue> GetIssuesByType(TIssueType type) const;
  bool GetHasIssuesOfType(TIssueType type) const { return !GetIssuesByType(type).empty(); }
  TIssueType GetMaxType() const;  ///< itNoError without any

 private:
  std::vector<TOrderIssue> FIssues;
};

/// The name under which the customer added a picture of the project; without a project, that of the file.
QString CustomersFileName(const TProjectReference& project, const QString& file);
