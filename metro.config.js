const { getDefaultConfig } = require("expo/metro-config");

const config = getDefaultConfig(__dirname);

// A release carries the build settings in its modules, so modules cached under other settings must
// not be taken for it. In development they are read anew at each start.
if (process.env.NODE_ENV === "production") {
  const settings = Object.entries(process.env).filter(([name]) => name.startsWith("EXPO_PUBLIC_"));
  config.cacheVersion = JSON.stringify([config.cacheVersion, settings.sort()]);
}

module.exports = config;
