import { spawnSync } from 'node:child_process';
import { cpSync, readdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { brotliCompressSync, constants } from 'node:zlib';

import { preloadScriptOfAddress } from './screenScripts';

/** The folder of the built web app. */
export const WEB_ROOT = process.env.WEB_ROOT ?? join(process.cwd(), 'dist');

/** The folder of a quick build, which tools use for screenshots. Tests and releases only use `WEB_ROOT`. */
export const QUICK_WEB_ROOT = `${WEB_ROOT}-quick`;

/** Settings of Expo that make the scripts smaller, and the build half a minute longer. */
const SMALL_BUILD_ENV = {
  // Leave out code that nothing uses.
  EXPO_UNSTABLE_METRO_OPTIMIZE_GRAPH: '1',
  EXPO_UNSTABLE_TREE_SHAKING: '1',
  // Export plain values instead of getters. An importing module would then miss a later change of the exported variable.
  // The lint rule `import/no-mutable-exports` prevents such changes.
  EXPO_UNSTABLE_LIVE_BINDINGS: 'false',
};

/** Builds the web app into `WEB_ROOT`. */
export function buildWebApp(): void {
  exportWebApp(WEB_ROOT, SMALL_BUILD_ENV);
  const firstScripts = findScripts(WEB_ROOT, /^(react|navigation|data|index|RecommendTabContainer)-/);
  firstScripts.forEach(compileWholeScriptEarly);
  for (const script of findScripts(WEB_ROOT, /\.js$/)) {
    writeCompressedCopy(script, firstScripts.includes(script) ? BEST_QUALITY : FASTER_QUALITY);
  }
}

/** Builds the web app into `QUICK_WEB_ROOT`. The result does the same as that of `buildWebApp`, but its scripts are larger. */
export const buildWebAppQuickly = () => exportWebApp(QUICK_WEB_ROOT);

function exportWebApp(root: string, env: Record<string, string> = {}): void {
  runCommand('npx', ['expo', 'export', '--platform', 'web', '--output-dir', root], env);
  replaceWithSharperPictures(root);
  linkStartFailurePicture(root);
  preloadScriptOfAddress(root);
}

/** Returns the file with the app's JavaScript for Android or iOS that `buildPhoneScript` writes. */
export const getPhoneScriptPath = (system: string) => join(process.cwd(), 'build/phone-run', `${system}.js`);

/**
 * Builds the app's JavaScript for Android or iOS, as Gradle and Xcode do for a release, but readable. The phone tests in
 * `e2e/phone/` run it.
 */
export function buildPhoneScript(system: string): void {
  const output = ['--bundle-output', getPhoneScriptPath(system), '--minify', 'false'];
  const env = {
    // The phone tests expect the default domain of the stand-in service. The shell may have set another domain, for a
    // real phone.
    EXPO_PUBLIC_SERVICE_DOMAIN: undefined,
    EXPO_NO_DOTENV: '1',
    // Without a key the app doesn't start Braze.
    EXPO_PUBLIC_BRAZE_KEY_ANDROID: 'braze-key',
    EXPO_PUBLIC_BRAZE_KEY_IOS: 'braze-key',
  };
  runCommand(
    'npx',
    ['expo', 'export:embed', '--platform', system, '--dev', 'false', '--entry-file', 'index.ts', ...output],
    env,
  );
}

/** Builds the smallest possible React Native page. `npm run bench` compares the app's loading times with it. */
export function buildBarePage(outputDir: string): void {
  runCommand('npx', ['expo', 'export', '--platform', 'web', '--output-dir', outputDir], {}, 'e2e/barePage');
  findScripts(outputDir, /^index-/).forEach((script) => writeCompressedCopy(script));
}

/** Builds the gallery: a page that shows single components of the app, without their screens. */
export function buildGallery(outputDir: string): void {
  const gallery = join(process.cwd(), 'e2e/gallery');
  // Expo takes index.html and the fonts only from a "public" folder beside the entry file.
  cpSync('public', join(gallery, 'public'), { recursive: true });
  runCommand('npx', ['expo', 'export', '--platform', 'web', '--output-dir', outputDir], {}, gallery);
  replaceWithSharperPictures(outputDir);
}

/**
 * Replaces each picture with its version of double density ("@2x"). Expo's web build only ever shows the lowest density,
 * which looks blurred on phones.
 */
function replaceWithSharperPictures(root: string): void {
  const files = readdirSync(join(root, 'assets'), { recursive: true, encoding: 'utf8' });
  for (const file of files.filter((name) => name.endsWith('@2x.png'))) {
    renameSync(join(root, 'assets', file), join(root, 'assets', file.replace('@2x', '')));
  }
}

/**
 * Puts the address of a picture into index.html, which shows it if the app doesn't start. The build adds a hash of the
 * content to the names of all pictures, so the address is only known now.
 */
function linkStartFailurePicture(root: string): void {
  const indexFile = join(root, 'index.html');
  const folder = 'assets/src/Assets/Images/Error/';
  const name = readdirSync(join(root, folder)).find((file) => /^error_timeout\.\w+\.png$/.test(file));
  if (!name) throw new Error(`There is no error_timeout.png in ${folder}.`);
  const html = readFileSync(indexFile, 'utf8');
  writeFileSync(indexFile, html.replace('error_timeout.png', `/${folder}${name}`));
}

/** Returns the paths of the built scripts with such a name. */
function findScripts(root: string, name: RegExp): string[] {
  const folder = join(root, '_expo/static/js/web');
  return readdirSync(folder)
    .filter((file) => name.test(file))
    .map((file) => join(folder, file));
}

/**
 * Makes Chrome compile the whole script in the background while it loads. Normally Chrome compiles each function when it
 * is first called, which blocks the page.
 */
function compileWholeScriptEarly(script: string): void {
  writeFileSync(script, `//# allFunctionsCalledOnLoad\n${readFileSync(script, 'utf8')}`);
}

const BEST_QUALITY = constants.BROTLI_MAX_QUALITY;
/** Makes files 2 % larger than the best quality, in a third of the time. */
const FASTER_QUALITY = BEST_QUALITY - 1;

/**
 * Writes a compressed copy of the script, with ".br" after its name, which web servers send instead of the script. A
 * server that compresses during the request can't use the best quality, since that takes seconds. It saves a tenth.
 */
function writeCompressedCopy(script: string, quality = BEST_QUALITY): void {
  const params = { [constants.BROTLI_PARAM_QUALITY]: quality };
  writeFileSync(`${script}.br`, brotliCompressSync(readFileSync(script), { params }));
}

const TEST = '.test.mts';

/**
 * Returns all test files of a folder, or only those of the given topics: "writing" is `writing.test.mts`. Ends the
 * command if there is no test for a topic.
 */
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

/** Runs test files. If a file hangs or leaves a server running, the run fails, but still ends. */
export function runTests(files: string[], env: Record<string, string> = {}): void {
  const limits = ['--test-timeout=600000', '--test-force-exit', '--test-concurrency=4'];
  runCommand('npx', ['tsx', '--test', ...limits, ...files], env);
}

/** Runs a command and shows its output. If the command fails, the whole process exits with the same code. */
export function runCommand(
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
