import { spawnSync } from 'node:child_process';
import { cpSync, readdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { brotliCompressSync, constants } from 'node:zlib';

import { askForLinkedScripts } from './linkedScripts';

/** Where the built web app stands. */
export const WEB_ROOT = process.env.WEB_ROOT ?? join(process.cwd(), 'dist');

const SMALLEST = {
  // Leaves out code that nothing uses. It makes the build half a minute longer.
  EXPO_UNSTABLE_METRO_OPTIMIZE_GRAPH: '1',
  EXPO_UNSTABLE_TREE_SHAKING: '1',
  // Exports as plain values, not as a getter each. No module may change an exported variable: lint sees to that.
  EXPO_UNSTABLE_LIVE_BINDINGS: 'false',
};

/** Builds the web app into `WEB_ROOT`. A quick build works alike, but its scripts are larger. */
export function buildWebApp({ isQuick = false } = {}): void {
  run('npx', ['expo', 'export', '--platform', 'web', '--output-dir', WEB_ROOT], isQuick ? {} : SMALLEST);
  sharpenPictures(WEB_ROOT);
  addNoticePicture(join(WEB_ROOT, 'index.html'));
  askForLinkedScripts(WEB_ROOT);
  if (isQuick) return;
  const firstScripts = scriptsOf(WEB_ROOT, /^(react|navigation|data|index|RecommendTabContainer)-/);
  firstScripts.forEach(compileAhead);
  for (const script of scriptsOf(WEB_ROOT, /\.js$/)) {
    compressAhead(script, firstScripts.includes(script) ? BEST : NEARLY_BEST);
  }
}

/** Where the release script of a system stands. */
export const phoneScriptOf = (system: string) => join(process.cwd(), 'build/phone-run', `${system}.js`);

/** Builds a system's release script as Gradle and Xcode do, but leaves it readable. */
export function buildPhoneScript(system: string): void {
  const output = ['--bundle-output', phoneScriptOf(system), '--minify', 'false'];
  // The walks know the stand-in service by its default name, whatever the shell has set for a real phone.
  const env = {
    EXPO_PUBLIC_SERVICE_DOMAIN: undefined,
    EXPO_NO_DOTENV: '1',
    // Without a key the app leaves Braze alone.
    EXPO_PUBLIC_BRAZE_KEY_ANDROID: 'braze-key',
    EXPO_PUBLIC_BRAZE_KEY_IOS: 'braze-key',
  };
  run(
    'npx',
    ['expo', 'export:embed', '--platform', system, '--dev', 'false', '--entry-file', 'index.ts', ...output],
    env,
  );
}

/** Builds the least that a React Native page can be. */
export function buildBarePage(outputDir: string): void {
  run('npx', ['expo', 'export', '--platform', 'web', '--output-dir', outputDir], {}, 'e2e/barePage');
  scriptsOf(outputDir, /^index-/).forEach((script) => compressAhead(script));
}

/** Builds the page that shows the shared components by themselves. */
export function buildGallery(outputDir: string): void {
  const gallery = join(process.cwd(), 'e2e/gallery');
  // Expo takes index.html and the fonts only from a "public" folder beside the entry file.
  cpSync('public', join(gallery, 'public'), { recursive: true });
  run('npx', ['expo', 'export', '--platform', 'web', '--output-dir', outputDir], {}, gallery);
  sharpenPictures(outputDir);
}

/**
 * Pictures come in several densities, but Expo's web build only ever shows the lowest. Phones are sharper than
 * that, so the double density takes its place.
 */
function sharpenPictures(root: string): void {
  const files = readdirSync(join(root, 'assets'), { recursive: true, encoding: 'utf8' });
  for (const file of files.filter((name) => name.endsWith('@2x.png'))) {
    renameSync(join(root, 'assets', file), join(root, 'assets', file.replace('@2x', '')));
  }
}

/** Where the app doesn't start, the page itself shows one of the app's pictures. Their names change with their content. */
function addNoticePicture(page: string): void {
  const folder = 'assets/src/Assets/Images/Error/';
  const name = readdirSync(join(WEB_ROOT, folder)).find((file) => /^error_timeout\.\w+\.png$/.test(file));
  if (!name) throw new Error(`There is no error_timeout.png in ${folder}.`);
  writeFileSync(page, readFileSync(page, 'utf8').replace('error_timeout.png', `/${folder}${name}`));
}

function scriptsOf(root: string, name: RegExp): string[] {
  const folder = join(root, '_expo/static/js/web');
  return readdirSync(folder)
    .filter((file) => name.test(file))
    .map((file) => join(folder, file));
}

/** Has Chrome compile the whole script beside the page, and not each function on the main thread when it is called. */
function compileAhead(script: string): void {
  writeFileSync(script, `//# allFunctionsCalledOnLoad\n${readFileSync(script, 'utf8')}`);
}

const BEST = constants.BROTLI_MAX_QUALITY;
/** For the many scripts of single screens: 2 % larger, in a third of the time. */
const NEARLY_BEST = BEST - 1;

/** Brotli's best takes seconds, too long for a request, and saves a tenth. Hosts serve such a file in place of the plain one. */
function compressAhead(script: string, quality = BEST): void {
  const params = { [constants.BROTLI_PARAM_QUALITY]: quality };
  writeFileSync(`${script}.br`, brotliCompressSync(readFileSync(script), { params }));
}

const TEST = '.test.mts';

/** The test files of a folder, or only those of the given topics: "writing" is `writing.test.mts`. */
export function findTests(folder: string, topics: string[]): string[] {
  const known = readdirSync(folder).flatMap((file) =>
    file.endsWith(TEST) ? file.slice(0, -TEST.length) : [],
  );
  const unknown = topics.filter((topic) => !known.includes(topic));
  if (unknown.length > 0) {
    console.error(`No test is called ${unknown.join(', ')}. There are: ${known.join(', ')}`);
    process.exit(1);
  }
  return (topics.length > 0 ? topics : known).map((topic) => `${folder}/${topic}${TEST}`);
}

/** A file that hangs, or leaves a server running, fails the run and does not keep it from ending. */
export function runTests(files: string[], env: Record<string, string> = {}): void {
  const limits = ['--test-timeout=600000', '--test-force-exit', '--test-concurrency=4'];
  run('npx', ['tsx', '--test', ...limits, ...files], env);
}

/** Runs a command and shows its output. If it fails, this script ends too. */
export function run(
  command: string,
  args: string[],
  env: Record<string, string | undefined> = {},
  cwd = process.cwd(),
): void {
  const { status } = spawnSync(command, args, {
    stdio: 'inherit',
    cwd,
    env: { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', ...env },
  });
  if (status !== 0) process.exit(status ?? 1);
}
