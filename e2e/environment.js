const { TestEnvironment } = require('jest-environment-node');

/** Lets `openApp` keep a screenshot and the console of a journey that fails, before its page closes. */
module.exports = class extends TestEnvironment {
  async handleTestEvent({ name, test }) {
    if (name === 'test_fn_failure') await this.global.keepEvidence?.(test.name);
  }
};
