/*
 * Lights the mail dot, collects all mails against a prepared reply and expects the dot to be out,
 * even when that reply itself reports a red point for mail.
 */
#include "mail/MailService.h"

#include "app/features.h"
#include "reddot/RedDotModel.h"
#include "tests/core/TestGame.h"
#include "tests/ui/TestScene.h"

namespace mail {
namespace {
struct MailServiceTest : SceneTest {
  TestGame game;

  MailServiceTest() {
    startLogin("cid", "sign");
    installFeatures({"mail"});
  }
  ~MailServiceTest() override { endLogin(); }
};

TEST_F(MailServiceTest, NothingIsNewOnceAllIsReceivedWhateverTheReplyTells) {
  for (const char* reply : {R"({"result": true})", R"({"result": true, "red_point": {"mail": 1}})"}) {
    // The first round puts the dot out, so each round must light it anew.
    model<reddot::RedDotModel>().correct("mail", 1);
    game.server.pull(std::string("answer mail.action 200 ") + reply);
    MailService::receiveAllMails({});
    game.mailroom.deliver();
    EXPECT_FALSE(reddot::isLit("mail")) << reply;
  }
}
}  // namespace
}  // namespace mail
