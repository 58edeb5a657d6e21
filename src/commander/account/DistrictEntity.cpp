/*
 * Reads a server's entry from a reply and finds the words and colour for its state in one table,
 * so that the two can't disagree.
 */
#include "account/DistrictEntity.h"

#include "core/InternationalUtil.h"

namespace account {

namespace {
using namespace InternationalUtil;

struct Status {
  Words words;
  Color color;
};
const Status kNone{{"", ""}, {}};
const Status kStatuses[] = {
    {StatusTxt1, {255, 211, 78}},
    {StatusTxt2, {33, 192, 76}},
    {StatusTxt3, {242, 48, 5}},
    {StatusTxt4, {123, 123, 123}},
};

// States count from 1 and the table from 0: state 2 reads kStatuses[1]. For 0 or 5 kNone keeps the
// index in range.
const Status& statusOf(int full) { return full >= 1 && full <= 4 ? kStatuses[full - 1] : kNone; }
}  // namespace

DistrictEntity::DistrictEntity(const Value& record)
    : index(record["index"]),
      name(record["name"].text()),
      s_name(record["s_name"].text()),
      start_t(record["start_t"]),
      full(int(record["full"].whole())),
      socket_host(record["socket_host"].text()),
      socket_port(record["socket_port"].text()) {}

std::string DistrictEntity::getStatusTxt() const { return statusOf(full).words(); }
Color DistrictEntity::getStatusColor() const { return statusOf(full).color; }

}  // namespace account
