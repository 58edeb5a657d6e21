/*
 * Draws the clan and commander rankings, both as full lists on a screen with tabs and as the best
 * three on the home tab. A Board carries what both need: the section of the server's reply, the
 * stage and whether it is a podium. The lists take their row counts and titles from it, and their
 * cells read the row at their index, where index 0 is rank 1. RankView takes its sections from
 * war().rankings, so these must have been fetched before it opens; the podium uses war().endInfo.
 */
#include "core/TextUtil.h"
#include "legionwar/Panels.h"
#include "rules/Ranks.h"
#include "ui/BaseScene.h"
#include "ui/TabButtonGroup.h"

namespace legionwar {

namespace {
constexpr TextId kVacant = 53011_text, kOverall = 53018_text, kQualifiersTab = 53019_text, kSemiFinalsTab = 53020_text,
                 kFinalTab = 53021_text, kWins = 53038_text, kNobodyRanked = 53039_text, kOnlyClans = 130000_text;
// The names of the server's rankings, in the order of the tabs: of the whole war, then of each stage.
constexpr const char* kSections[] = {"sum", "one", "two", "three"};
// RankView passes its tab index on as the stage, so this has to equal 0, the index of the overall
// tab.
constexpr int64_t kWholeWar = STAGE_REST;

// The ranking of one stage or of the whole war: the full list, or the best three for the home tab.
struct Board {
  Value section;
  int64_t stage = kWholeWar;
  bool isPodium = false;

  // The overall ranking and the podium share the title pictures numbered 4; otherwise the stage is
  // the number. "user_rank_" on a podium thus becomes "user_rank_4".
  std::string title(const char* name) const { return picture(name, stage == kWholeWar || isPodium ? 4 : stage); }
};

class RankCell : public Piece {
 protected:
  using Piece::Piece;

  // Picture and number exclude each other, and the unused one is emptied, so a cell that is
  // rendered again for another rank keeps nothing of its former row.
  void showRank(int rank, std::string_view nameLabel, const std::string& name, bool isOwn) {
    const Color color = isOwn ? Color{2, 204, 253} : Color{};
    InjectView<Sprite>("rank_pic").setPicture(isOnPodium(rank) ? picture("c_t_", rank) : "");
    write("rank_txt", isOnPodium(rank) ? "" : std::to_string(rank)).setColor(color);
    write(nameLabel, name, 190).setColor(color);
  }
};

class LeRankCell : public RankCell {
 public:
  LeRankCell() : RankCell("LeRankCell") {}

  void render(const Board& board, int index) {
    // The row may not exist: LeRankList asks for vacant places when a full list is empty. The
    // checks on `row` below keep such a place from being marked as the player's own clan.
    const Value& row = board.section["legion_rank_list"][index];
    showRank(index + 1, "legion_name", row.exists() ? row["name"].text() : text(kVacant),
             row.exists() && row["legion_id"].whole() == war().legion_id);
    InjectView<Sprite>("bg").setPicture(isOnPodium(index + 1) ? picture("c_b_", index + 1) : "");
    // Only the overall and semi-final lists have a score line. Without it the name moves down from
    // 60 to 45 to fill the gap.
    const bool hasScore = row.exists() && !board.isPodium && (board.stage == kWholeWar || board.stage == STAGE_SEMI);
    InjectView("score_bg").setVisible(hasScore);
    InjectView("legion_name").setPosition({190, hasScore ? 60.f : 45.f});
    const int64_t score = row["score"].whole();
    write("score_txt", board.stage == STAGE_SEMI ? formattPoint(score) : formattScore(score), 160);
  }
};

class UsRankCell : public RankCell {
 public:
  UsRankCell() : RankCell("UsRankCell") {}

  void render(const Board& board, int index) {
    const Value& row = board.section["user_rank_list"][index];
    showRank(index + 1, "user_name", row["name"].text(), legion::isPlayer(row["kid"].whole()));
    write("legion_name", row["legion_name"].text(), 170);
    write("win_txt", text(kWins, row["score"].whole()), 110).setColor(getColorByRank(index + 1));
  }
};

template <class Cell>
class RankList : public Piece {
 protected:
  using Piece::Piece;

  // On a podium the number of rows is cut to kPodium but never padded: ten entries give kPodium
  // rows, a single one gives one.
  void show(const Board& board, const char* title, size_t count, Size row, float podiumWidth) {
    InjectView<Sprite>("title").setPicture(board.title(title));
    if (board.isPodium) InjectView("bg").setSize({podiumWidth, 340});
    showRows<Cell>(
        row, [shown = board.isPodium ? std::min<size_t>(count, kPodium) : count] { return shown; },
        [board](Cell& cell, int index) { cell.render(board, index); }, nullptr)
        .setTouchable(!board.isPodium);
  }
};

class LeRankList : public RankList<LeRankCell> {
 public:
  explicit LeRankList(const Board& board) : RankList("LeRankList") {
    const size_t count = board.section["legion_rank_list"].size();
    // The condition is (count || isPodium). An empty full list shows kPodium vacant places, an
    // empty podium shows no rows, and any other list shows its real count.
    show(board, "legion_rank_", count || board.isPodium ? count : kPodium, {320, 90}, 309);
  }
};

class UsRankList : public RankList<UsRankCell> {
 public:
  explicit UsRankList(const Board& board) : RankList("UsRankList") {
    const Value& section = board.section;
    // The full list of the final has no commanders, so it stays empty and the hint gives that
    // reason; the final's podium does list them.
    const bool ranksOnlyClans = board.stage == STAGE_FINAL && !board.isPodium;
    const size_t count = ranksOnlyClans ? 0 : section["user_rank_list"].size();
    show(board, "user_rank_", count, {603, 90}, 620);
    write("no_node", text(ranksOnlyClans ? kOnlyClans : kNobodyRanked)).setVisible(!count);
    InjectView("rank_info_node").setVisible(board.isPodium);
    InjectView("plan").setVisible(!board.isPodium);  // this picture is too tall for the podium's frame
    write("legion_rank", formattRank(section["my_legion_rank"].whole()));
    // The points are worked out from the clan's rank and the stage, not read from a score in the
    // section.
    write("legion_point", formattScore(section["my_legion_rank"].whole(), board.stage));
    write("my_rank", formattRank(section["my_rank"].whole()));
  }
};

Own<Node> createLists(const Board& board) {
  Own<Node> both = make<Node>();
  both->add(create<LeRankList>(board)), both->add(create<UsRankList>(board));
  return both;
}

class RankView : public legion::Screen {
 public:
  RankView() : Screen("RankView", kWarTitle, true, kModule) {
    addViewTo<TabButtonGroup>(InjectView("tabs"),
                              {.tabs = {text(kOverall), text(kQualifiersTab), text(kSemiFinalsTab), text(kFinalTab)},
                               .onChosen =
                                   [this](int stage) {
                                     // Stored first, since refresh() picks the section and the
                                     // stage by it.
                                     stage_ = stage;
                                     refresh();
                                   },
                               .size = kWideTabRoom});
  }

 private:
  void refresh() override {
    const Board board{war().rankings[kSections[stage_]], stage_};
    // A list keeps the board it was created with, so another tab or new data needs new lists.
    InjectView("home_node").removeChildren();
    InjectView("home_node").add(createLists(board));
    const int64_t rank = board.section["my_legion_rank"].whole(), score = board.section["my_legion_score"].whole();
    write("legion_rank", formattRank(rank));
    // Only the overall ranking shows the score that was sent; for a single stage it is derived
    // from the rank. The semi-finals show the sent score as well, as points in legion_point.
    write("legion_score", board.stage == kWholeWar ? formattScore(score) : formattScore(rank, board.stage));
    write("my_rank", formattRank(board.section["my_rank"].whole()));
    InjectView("point_title").setVisible(board.stage == STAGE_SEMI);
    write("legion_point", board.stage == STAGE_SEMI ? formattPoint(score) : "");
  }

  int stage_ = 0;
};
}  // namespace

// endInfo is itself one section, unlike war().rankings, which holds one per tab. The stage does
// not affect the podium's title, but UsRankList needs it for the clan's points.
Own<Node> createPodium() { return createLists({war().endInfo, war().info.stage, true}); }
void showRankView() { showScreen<RankView>(); }

}  // namespace legionwar
