// What a component of the platform needs runs when it is first used.
const lazily = ['@babel/plugin-transform-modules-commonjs', { lazy: () => true }];

/** `{ FlatList }` becomes `{ get FlatList() { … } }`, as the framework has it on phones. */
const asked = ({ types }) => ({
  visitor: {
    ObjectProperty(path) {
      const { shorthand, key, value } = path.node;
      if (shorthand && path.parentPath.isObjectExpression())
        path.replaceWith(types.objectMethod('get', key, [], types.blockStatement([types.returnStatement(value)])));
    },
  },
});

const isIn = (end) => (file) => (file ?? '').replaceAll('\\', '/').endsWith(`react-native-web/dist/${end}`);

module.exports = (api) => {
  api.cache.using(() => process.env.NODE_ENV);
  return {
    // What the compiler can't memoise it would pass over in silence, and all that is drawn with it would be slower.
    presets: [['babel-preset-expo', { 'react-compiler': { panicThreshold: 'all_errors' } }]],
    // Jest runs modules as CommonJS, where `import()` isn't available.
    plugins: process.env.NODE_ENV === 'test' ? ['@babel/plugin-transform-dynamic-import'] : [],
    overrides: [
      // The router asks for this index, which would run every component that it names before the first screen.
      { test: isIn('index.js'), plugins: [lazily] },
      { test: isIn('vendor/react-native/Animated/Animated.js'), plugins: [asked, lazily] },
    ],
  };
};
