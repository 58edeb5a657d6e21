/*
 * Checks that registering a second owner for a door, gate, login step, reply step or error code
 * throws RegisteredTwice, and that the message names the place.
 */
#include "core/Registry.h"

#include <gtest/gtest.h>

#include "core/Http.h"
#include "core/LoginSteps.h"
#include "core/MainCommand.h"
#include "core/ReplySteps.h"

namespace {
TEST(Registry, ASecondOwnerStopsTheStartWithTheName) {
  const auto nothing = [](const Value&) {};
  const std::pair<std::string, std::function<void()>> cases[] = {
      {"door mail", [&] { MainCommand::onOpen("mail", nothing); }},
      {"gate mail", [] { MainCommand::onGate("mail", [] { return true; }); }},
      {"login step LoginStep::Garage", [&] { onState(LoginStep::Garage, nothing); }},
      {"reply step ReplyStep::Fight", [] { onReply(ReplyStep::Fight, [](auto&, auto&) {}); }},
      {"error code 1802", [&] { Http::onErrorCode(1802, nothing); }}};
  for (const auto& [name, install] : cases) {
    install();
    try {
      install();
      // Reached only if the second registration was accepted.
      ADD_FAILURE() << name;
    } catch (const RegisteredTwice& fault) {
      EXPECT_EQ(fault.what(), "the " + name + " is registered twice");
    }
  }
  // Registrations are global, so these would collide with those of later tests in the same
  // process.
  forgetRegistrations();
}
}  // namespace
