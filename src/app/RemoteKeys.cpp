/*
 * Reads the setting afresh at each call and fills in the device's version name for "{0}".
 */
#include "app/RemoteKeys.h"

#include "core/Format.h"
#include "engine/services/Device.h"
#include "engine/services/RemoteConfig.h"

namespace rovane::RemoteKeys {

std::string GetAddress(std::string_view key) {
    return Format(RemoteConfig::GetText(key), Device::GetVersionName());
}

}  // namespace rovane::RemoteKeys
