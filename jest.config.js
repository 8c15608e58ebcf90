module.exports = {
  preset: 'jest-expo',
  testMatch: ['<rootDir>/{src,local-cloud,scripts}/**/*.test.{ts,tsx}'],
  setupFiles: ['<rootDir>/jest.setup.ts'],
  // Its build for phones is an ES module, which Jest doesn't load.
  moduleNameMapper: { '^react-redux$': '<rootDir>/node_modules/react-redux/dist/cjs/index.js' },
};
