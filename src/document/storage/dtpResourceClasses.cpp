#include "document/storage/dtpResourceClasses.h"

#include "document/storage/dtpBitmapResource.h"

TdtpClassRegistry<TdtpResource>& ResourceClasses() {
  static TdtpClassRegistry<TdtpResource> classes;
  return classes;
}

void RegisterResources() {
  RegisterResourceClass<TdtpResource>("TdtpResource");
  RegisterResourceClass<TdtpBitmapResource>("TdtpBitmapResource");
}
