#include "foundation/core/TypeName.h"

namespace {

// Where the last part of a "::"-joined name begins; what stands in brackets belongs to that part.
size_t LastPart(std::string_view name) {
  int depth = 0;
  for (size_t at = name.size(); at > 1; --at) {
    const char letter = name[at - 1];
    if (letter == '>' || letter == ')') ++depth;
    if (letter == '<' || letter == '(') --depth;
    if (depth == 0 && letter == ':' && name[at - 2] == ':') return at;
  }
  return 0;
}

std::string_view WithoutArguments(std::string_view name) { return name.substr(0, name.find('<')); }

}  // namespace

QString CleanTypeName(std::string_view name) {
  const std::string_view last = name.substr(LastPart(name));
  return QString::fromUtf8(last.data(), static_cast<qsizetype>(last.size()));
}

QString FunctionName(std::string_view signature) {
  signature = signature.substr(0, signature.find(" [with "));
  // What a lambda does is done by the function around it.
  signature = signature.substr(0, signature.find("::<lambda"));

  // The parameters begin at the first bracket outside of "<>", the name behind the blank before it.
  int depth = 0;
  size_t start = 0, end = 0;
  for (; end < signature.size(); ++end) {
    const char letter = signature[end];
    if (letter == '<') ++depth;
    if (letter == '>') --depth;
    if (depth == 0 && letter == '(') break;
    if (depth == 0 && (letter == ' ' || letter == '*' || letter == '&')) start = end + 1;
  }
  const std::string_view name = signature.substr(start, end - start);
  const size_t method = LastPart(name);
  QString result = CleanTypeName(name);
  if (method > 2) {
    const QString owner = CleanTypeName(WithoutArguments(name.substr(0, method - 2)));
    if (!owner.startsWith(u'{')) result = QualifiedName(result, owner);
  }
  return result;
}
