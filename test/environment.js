const { format } = require('node:util');

const { testEnvironment } = require('jest-expo/android/jest-preset');

const PresetEnvironment = require(testEnvironment);

/** The environment in which Jest runs each test file. A test also fails if it prints a warning or an error. */
module.exports = class TestEnvironment extends PresetEnvironment {
  warnings = [];

  /**
   * Jest calls this for each event. After each test, this adds the collected warnings to its errors, so that the test
   * fails.
   */
  handleTestEvent({ name, test }, { unhandledErrors }) {
    if (name === 'setup') this.collectWarnings();
    const errors = { test_done: test?.errors, run_finish: unhandledErrors }[name];
    if (!errors) return;
    errors.push(...this.warnings.splice(0));
    errors.flat().forEach(hideDetails);
  }

  /**
   * Jest calls this after the last test of a file. Timers of the file may still run later, during the next file. So set
   * a mark, which tells `idleTimeouts.ts` to ignore them.
   */
  async teardown() {
    this.global.isTestFileOver = true;
    await super.teardown();
  }

  /** Collects what the app prints with `console.error` and `console.warn`. A test that expects a warning mocks them. */
  collectWarnings() {
    const { console } = this.global;
    for (const level of ['error', 'warn']) {
      console[level] = (...parts) => {
        // The app prints this if a request fails. The stand-in service only refuses requests when a test wants it to.
        if (parts[0]?.name === 'FailedRequest') return;
        const warning = new Error(`Printed unexpectedly: ${format(...parts)}`);
        Error.captureStackTrace(warning, console[level]);
        this.warnings.push(warning);
      };
    }
  }
};

/**
 * Hides all fields of an error except its message and its stack. Jest's workers send errors as JSON. The error of a
 * refused request contains circular references, which would crash the worker before it reports which test has failed.
 */
function hideDetails(thrown) {
  if (typeof thrown !== 'object' || !thrown) return;
  for (const key of Object.keys(thrown)) Reflect.defineProperty(thrown, key, { enumerable: false });
}
