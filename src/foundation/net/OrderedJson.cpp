#include "foundation/net/OrderedJson.h"

#include <QJsonArray>
#include <QJsonDocument>

namespace {
QByteArray JsonText(const QJsonValue& value) {
  const QByteArray list = QJsonDocument(QJsonArray{value}).toJson(QJsonDocument::Compact);
  return list.mid(1, list.size() - 2);
}
}  // namespace

TOrderedJson& TOrderedJson::Add(const char* name, const QJsonValue& value) {
  return AddWritten(name, JsonText(value));
}

TOrderedJson& TOrderedJson::Add(const char* name, const TOrderedJson& object) {
  return AddWritten(name, object.ToBytes());
}

TOrderedJson& TOrderedJson::Add(const char* name, const std::vector<TOrderedJson>& list) {
  QByteArrayList objects;
  for (const TOrderedJson& object : list) objects << object.ToBytes();
  return AddWritten(name, '[' + objects.join(',') + ']');
}

TOrderedJson& TOrderedJson::AddWritten(const char* name, const QByteArray& value) {
  FMembers << JsonText(name) + ':' + value;
  return *this;
}
