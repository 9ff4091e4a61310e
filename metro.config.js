const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// The browser's code decoder and database are shipped with the app, not fetched from elsewhere.
config.resolver.assetExts.push('wasm');

// A module runs when it is first used, so that the first screen waits for no other.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: true, inlineRequires: true },
});

module.exports = config;
