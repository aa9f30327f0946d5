#pragma once

#include "document/storage/dtpClassRegistry.h"
#include "document/storage/dtpResource.h"

/// The kinds of resources, by the names that documents store. Reading a resource does not ask here: its owner
/// knows which kind it holds.
TdtpClassRegistry<TdtpResource>& ResourceClasses();

template <class T>
void RegisterResourceClass(const QString& name) {
  ResourceClasses().Register(name, TdtpClassRegistry<TdtpResource>::Make<T>);
}

/// Registers the plain resource and the picture.
void RegisterResources();
