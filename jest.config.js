module.exports = {
  preset: 'jest-expo',
  testMatch: ['<rootDir>/{src,local-cloud,scripts}/**/*.test.{ts,tsx}'],
  setupFiles: ['react-native-gesture-handler/jestSetup', '<rootDir>/jest.setup.ts'],
  // Generous, for busy CI machines.
  testTimeout: 30_000,
  // Resolves react-native-worklets to its JavaScript implementation.
  resolver: 'react-native-worklets/jest/resolver',
  // These resolve to ES modules, which Jest doesn't load.
  moduleNameMapper: {
    '^react-redux$': '<rootDir>/node_modules/react-redux/dist/cjs/index.js',
    '^(d3-shape|d3-path)$': '<rootDir>/node_modules/$1/dist/$1.js',
  },
};
