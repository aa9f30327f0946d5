#pragma once

#include <gtest/gtest.h>
#include <unistd.h>

/// Within its life the tests run without the rights of an administrator, who may open everything.
class TOrdinaryUser {
 public:
  TOrdinaryUser() { EXPECT_TRUE(!FIsRoot || setresuid(65534, 65534, 0) == 0); }
  ~TOrdinaryUser() { EXPECT_TRUE(!FIsRoot || setresuid(0, 0, 0) == 0); }
  TOrdinaryUser(const TOrdinaryUser&) = delete;
  TOrdinaryUser& operator=(const TOrdinaryUser&) = delete;

 private:
  const bool FIsRoot = geteuid() == 0;
};
