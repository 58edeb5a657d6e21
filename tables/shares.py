"""What the chat is told of a shared fight. %s0 is who shares it; the other placeholders depend on the fight."""
import re

WORLD, CLAN = 1, 2
PLAIN, STAGE, NAME = 1, 2, 10  # the numbers of colours in the markup

# Names stand in {}, the numbers of stages in []. First what is said of a won fight, then of a lost one, each in both
# languages.
REPORTS = {
    1: ("{0} has cleared checkpoint [1] of the campaign!", "{0}攻克了战役关卡[1]！",
        "{0} was thrown back at checkpoint [1]. Any advice?", "{0}在关卡[1]受挫，谁来支个招？"),
    2: ("", "", "{0} has dealt the World Boss heavy damage!", "{0}对世界BOSS造成了大量伤害！"),
    3: ("{0} has defeated {1} in the Arena and s/he is invincible.", "{0}在竞技场击败了{1}，所向无敌。",
        "{0} has lost to {1} in the Arena.", "{0}在竞技场惜败于{1}。"),
    4: ("{0} has plundered the %s1 of {2} and taken %s3 silver!", "{0}掠夺了{2}的%s1，获得%s3银币！",
        "{0} was driven off by {1} at the %s2.", "{0}被{1}赶出了%s2。"),
    5: ("{0} has defeated {1} and is now %s2!", "{0}击败了{1}，晋升为%s2！",
        "{0} has challenged {1} for a post, and lost.", "{0}向{1}发起晋升挑战，未能成功。"),
    6: ("{0} has beaten {1} in a friendly battle. Well done, {0}!", "{0}在演习中战胜了{1}。好样的，{0}！",
        "{0} has lost a friendly battle to {1}. Chin up, {0}!", "{0}在演习中输给了{1}。别灰心，{0}！"),
    7: ("{0} has cleared floor %s1 of the Gold Bunker!", "{0}攻克了黄金地堡第%s1关！",
        "{0} was stopped on floor %s1 of the Gold Bunker.", "{0}止步于黄金地堡第%s1关。"),
    8: ("{0} has cleared stop %s1 of the expedition!", "{0}攻克了远征第%s1关！",
        "{0} was beaten at stop %s1 of the expedition.", "{0}止步于远征第%s1关。"),
    9: ("{0} has won a classic battle: %s1!", "{0}赢得了%s1！", "{0} has lost a classic battle: %s1.", "{0}在%s1中失利。"),
    10: ("{0} has repelled the invading %s1!", "{0}击退了入侵的%s1！",
         "{0} could not stop the invading %s1.", "{0}未能挡住入侵的%s1。"),
    12: ("Congratulations! {0} has reached Stage [1] in Soul Road!", "恭喜！{0}抵达了军魂之路第[1]关！",
         "{0} was stopped at Stage [1] in Soul Road.", "{0}止步于军魂之路第[1]关。"),
}
PROMOTION = 5


def segment(piece):
    if piece[0] in "{[":
        return f"&%s{piece[1]}#{NAME if piece[0] == '{' else STAGE}"
    return f"&{piece}#{PLAIN}"


def markup(words):
    return "".join(segment(piece) for piece in re.split(r"(\{\d\}|\[\d\])", words) if piece)


def derive():
    columns = "win_content", "win_content_cn", "fail_content", "fail_content_cn"
    yield "fight_report_share", [
        {"type": kind, "channel": CLAN if kind == PROMOTION else WORLD, **dict(zip(columns, map(markup, texts)))}
        for kind, texts in REPORTS.items()]
