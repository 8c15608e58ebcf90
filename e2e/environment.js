const { TestEnvironment } = require('jest-environment-node');

/** Lets `openApp` save a screenshot and the console log of a failed test, before its page closes. */
module.exports = class extends TestEnvironment {
  async handleTestEvent({ name, test }) {
    if (name === 'test_fn_failure') await this.global.saveFailureArtifacts?.(test.name);
  }
};
