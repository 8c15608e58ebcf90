module.exports = {
  preset: 'jest-expo',
  testMatch: ['<rootDir>/{src,local-cloud,scripts}/**/*.test.{ts,tsx}'],
  setupFiles: ['<rootDir>/jest.setup.ts'],
};
