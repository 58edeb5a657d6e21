/*
 * Declares the function that connects message reminders to replies and navigation.
 */
#pragma once
namespace reminder {
void install();
}
