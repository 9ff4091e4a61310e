const preset = require('jest-expo/jest-preset');

// West of Greenwich a calendar day that is read as midnight UTC becomes the day before: here a test notices.
process.env.TZ ??= 'America/Bogota';

// The compiler memoises in the app, so it does under test: without it, effects would run on every draw.
const transform = Object.fromEntries(
  Object.entries(preset.transform).map(([files, by]) =>
    Array.isArray(by) && by[0] === 'babel-jest'
      ? [files, ['babel-jest', { ...by[1], caller: { ...by[1]?.caller, supportsReactCompiler: true } }]]
      : [files, by],
  ),
);

module.exports = {
  ...preset,
  transform,
  // The hashes come as ES modules only.
  transformIgnorePatterns: preset.transformIgnorePatterns.map((pattern) => pattern.replace('(?!(', '(?!(@noble|')),
  roots: ['<rootDir>/src', '<rootDir>/dev'],
  setupFilesAfterEnv: [...(preset.setupFilesAfterEnv ?? []), '<rootDir>/dev/test/setup.ts'],
  moduleNameMapper: {
    // Tests run with the browser twins of the device's capabilities; a file without a twin serves both.
    // The first rule that fits counts, so this one stands before the preset's own for `@/`.
    '^@/platform/(.*)$': ['<rootDir>/src/platform/$1.web', '<rootDir>/src/platform/$1'],
    ...preset.moduleNameMapper,
    '^@/(.*)$': '<rootDir>/src/$1',
  },
  // On a fresh checkout the first tests compile the app while they run.
  testTimeout: 90_000,
};
