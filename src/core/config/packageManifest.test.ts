import { packageManifest } from './packageManifest';
import { version } from '../../../package.json';

test('the app reports the version that it is built as', () => {
  expect(packageManifest.version).toBe(version);
});
