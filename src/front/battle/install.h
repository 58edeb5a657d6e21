/*
 * Declares the set-up that connects battles with scenes and server replies.
 */
#pragma once
namespace battle {
void install();
}
