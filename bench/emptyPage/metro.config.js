const { getDefaultConfig } = require("expo/metro-config");

const config = getDefaultConfig(__dirname);
// The packages are the app's.
config.watchFolders = [`${__dirname}/../../node_modules`];
module.exports = config;
