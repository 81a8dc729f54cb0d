const { format } = require('node:util');

const { testEnvironment } = require('jest-expo/android/jest-preset');

const PresetEnvironment = require(testEnvironment);

module.exports = class TestEnvironment extends PresetEnvironment {
  warnings = [];

  handleTestEvent({ name, test }, { unhandledErrors }) {
    if (name === 'setup') this.watchConsole();
    const errors = { test_done: test?.errors, run_finish: unhandledErrors }[name];
    if (!errors) return;
    errors.push(...this.warnings.splice(0));
    errors.flat().forEach(hideDetails);
  }

  /** Jest unloads the modules now, and keeps the worker for the next test file. `rest.ts` reads the mark. */
  async teardown() {
    this.global.isTestFileOver = true;
    await super.teardown();
  }

  /** A warning fails the test that prints it. One that provokes a warning mocks the console. */
  watchConsole() {
    const { console } = this.global;
    for (const level of ['error', 'warn']) {
      console[level] = (...parts) => {
        // The app reports it, and the service fails only where a test has it fail.
        if (parts[0]?.name === 'FailedRequest') return;
        const warning = new Error(`Printed unexpectedly: ${format(...parts)}`);
        Error.captureStackTrace(warning, console[level]);
        this.warnings.push(warning);
      };
    }
  }
};

/**
 * A worker hands its results on as JSON. That of a refused request holds circles and would end the worker, so
 * that nobody learns which test has failed. The message and the stack are all that is printed.
 */
function hideDetails(thrown) {
  if (typeof thrown !== 'object' || !thrown) return;
  for (const key of Object.keys(thrown)) Reflect.defineProperty(thrown, key, { enumerable: false });
}
