module.exports = {
  ...require('../jest.config'),
  rootDir: '../..',
  testMatch: ['<rootDir>/e2e/phone/*.test.ts'],
  globalSetup: '<rootDir>/e2e/phone/setup.mjs',
  testEnvironment: 'node',
};
