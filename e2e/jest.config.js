// Runs the test files that lie directly in e2e, not those in its subfolders. The root is the
// project's, so `src/...` and `local-cloud/...` imports map to its folders.
module.exports = {
  rootDir: '..',
  testMatch: ['<rootDir>/e2e/*.test.ts'],
  transform: {
    '\\.[jt]sx?$': [
      'babel-jest',
      {
        presets: ['babel-preset-expo'],
        caller: { name: 'metro', bundler: 'jest', platform: 'web', isServer: true },
      },
    ],
  },
  moduleNameMapper: { '^(src|local-cloud)/(.*)$': '<rootDir>/$1/$2' },
  globals: { __DEV__: true },
  globalSetup: '<rootDir>/e2e/setup.mjs',
  testEnvironment: '<rootDir>/e2e/environment.js',
  testTimeout: 180_000,
  // Each worker drives a browser of its own.
  maxWorkers: '50%',
};
