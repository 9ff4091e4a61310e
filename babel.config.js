module.exports = (api) => {
  api.cache.using(() => process.env.NODE_ENV);
  return {
    presets: ['babel-preset-expo'],
    // Jest runs modules as CommonJS, where `import()` isn't available.
    plugins: process.env.NODE_ENV === 'test' ? ['@babel/plugin-transform-dynamic-import'] : [],
    overrides: [
      {
        // The router asks for this index, which would run every component that it names before the first screen.
        test: (file) => /react-native-web[\\/]dist[\\/]index\.js$/.test(file ?? ''),
        plugins: [['@babel/plugin-transform-modules-commonjs', { lazy: () => true }]],
      },
    ],
  };
};
