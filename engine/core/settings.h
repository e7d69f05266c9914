// Small settings of this device that aren't part of the saved game. Each change is on disk before the call returns.
#pragma once
#include <string>
#include <string_view>

namespace ember::settings {

bool GetBool(std::string_view key, bool otherwise = false);
int GetInt(std::string_view key, int otherwise = 0);
float GetFloat(std::string_view key, float otherwise = 0);
std::string GetText(std::string_view key, std::string_view otherwise = "");

void SetBool(std::string_view key, bool value); // kept as 1 or 0
void SetInt(std::string_view key, int value);
void SetFloat(std::string_view key, float value);
void SetText(std::string_view key, std::string_view value);

bool Has(std::string_view key);
void Remove(std::string_view key);

} // namespace ember::settings
