#pragma once

#include <QByteArrayList>
#include <QJsonValue>

#include <vector>

/// Writes a JSON object whose members stay in the order in which they were added; QJsonObject would sort
/// them.
class TOrderedJson {
 public:
  TOrderedJson& Add(const char* name, const QJsonValue& value);
  TOrderedJson& Add(const char* name, const TOrderedJson& object);
  TOrderedJson& Add(const char* name, const std::vector<TOrderedJson>& list);

  /// UTF-8, without blanks between the members.
  QByteArray ToBytes() const { return '{' + FMembers.join(',') + '}'; }

 private:
  TOrderedJson& AddWritten(const char* name, const QByteArray& value);

  QByteArrayList FMembers;
};
