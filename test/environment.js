const { testEnvironment } = require('jest-expo/android/jest-preset');

const PresetEnvironment = require(testEnvironment);

/**
 * A worker hands its results on as JSON. That of a refused request holds circles and would end the worker, so
 * that nobody learns which test has failed. The message and the stack are all that is printed.
 */
module.exports = class TestEnvironment extends PresetEnvironment {
  handleTestEvent({ name, test }) {
    if (name !== 'test_done') return;
    for (const thrown of test.errors.flat().filter((error) => typeof error === 'object' && error)) {
      for (const key of Object.keys(thrown)) Reflect.defineProperty(thrown, key, { enumerable: false });
    }
  }
};
