#pragma once
namespace chat {
void install();
}  // namespace chat
