#pragma once

#include <QString>

#include <stdexcept>

/// The printer did not start or did not take the document.
class EPrintError : public std::runtime_error {
 public:
  explicit EPrintError(const QString& reason) : std::runtime_error(reason.toStdString()) {}
};
