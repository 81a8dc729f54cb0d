// Splits the web app into scripts: a few for its start, and one for each screen, which browsers load when the screen
// opens. Expo has no setting for that. So this file changes one step inside Expo's bundler, and makes the build fail if a
// new version of Expo no longer has that step.
//
// Expo calls a script that it writes a "chunk". "Serializers" are the functions that turn modules into chunks.

const { dirname, join, sep } = require('node:path');

const SERIALIZER = '@expo/metro-config/build/serializer';
const INCOMPATIBLE_MESSAGE =
  'metro/scriptPerScreen.js no longer fits the installed version of Expo. Without it visitors load most of ' +
  `the app before the first screen. Compare the file with ${SERIALIZER}/chunking/chunkingStrategy.js.`;

/** Loads a function or class from an internal module of Expo. Throws an error if the installed version doesn't have it. */
function loadExpoInternal(moduleName, exportName) {
  let internalModule;
  try {
    internalModule = require(`${SERIALIZER}/${moduleName}`);
  } catch (cause) {
    throw new Error(INCOMPATIBLE_MESSAGE, { cause });
  }
  if (typeof internalModule[exportName] !== 'function') throw new Error(INCOMPATIBLE_MESSAGE);
  return internalModule[exportName];
}

// The exports of Expo's modules are read-only. To replace one, remove the modules from Node's cache, and change the cache
// before they are loaded again.
const serializerFolder = dirname(require.resolve(`${SERIALIZER}/withExpoSerializers`)) + sep;
for (const file of Object.keys(require.cache)) {
  if (file.startsWith(serializerFolder)) delete require.cache[file];
}

const precomputeChunkFilenames = loadExpoInternal(
  'chunking/computeChunkFilenames',
  'precomputeChunkFilenames',
);
let hasSplit = false;
require.cache[require.resolve(`${SERIALIZER}/chunking/computeChunkFilenames`)].exports = {
  /** Expo calls this function when it has split the app in its own way, right before it writes the scripts. */
  precomputeChunkFilenames(job) {
    splitByScreen(job.chunks, job.chunksByPath);
    hasSplit = true;
    return precomputeChunkFilenames(job);
  },
};
const Chunk = loadExpoInternal('chunking/Chunk', 'Chunk');
const withExpoSerializers = loadExpoInternal('withExpoSerializers', 'withExpoSerializers');

/** Replaces the serializer in Expo's default configuration with the changed one. */
exports.withScriptPerScreen = (config) => {
  config.serializer.customSerializer = null;
  return withExpoSerializers(config);
};

/**
 * Returns a module with everything that it imports directly or indirectly. Leaves out the modules that the page has loaded
 * already, and those that are only loaded on demand, by `import()`.
 */
function collectModules(startModule, graph, loadedModules) {
  const collected = new Set();
  const remaining = [startModule];
  while (remaining.length > 0) {
    const module = remaining.pop();
    if (collected.has(module) || loadedModules.has(module)) continue;
    collected.add(module);
    for (const { absolutePath, data } of module.dependencies.values()) {
      const isOnDemand = Boolean(data.data.asyncType);
      const dependency = graph.dependencies.get(absolutePath);
      if (dependency && !isOnDemand) remaining.push(dependency);
    }
  }
  return collected;
}

/**
 * Gives each screen a script with all modules that the screen needs, except those in the first script. Modules that
 * several screens need are in several scripts, but run only once.
 *
 * Expo would put such shared modules into one script, which the page loads before it starts. With some fifty screens, that
 * script would contain most of the app.
 */
function splitByScreen(chunks, chunksByPath) {
  const entry = [...chunks].find((chunk) => chunk.isEntry && !chunk.isAsync);
  if (entry?.getPlatform() !== 'web') return;
  const { graph, options } = entry;

  // Undo Expo's own split. "Sealed" chunks are complete scripts of their own, such as web workers.
  for (const chunk of chunks) {
    chunk.requiredChunks.clear();
    if (chunk === entry || chunk.sealed) continue;
    for (const module of chunk.preModules) entry.preModules.add(module);
    chunks.delete(chunk);
  }
  chunksByPath.clear();
  for (const chunk of chunks) {
    for (const module of chunk === entry ? chunk.deps : chunk.entries) chunksByPath.set(module.path, chunk);
  }

  const importsOnDemand = [...graph.dependencies.values()]
    .flatMap((module) => [...module.dependencies.values()])
    .filter(({ data }) => data.data.asyncType && data.data.asyncType !== 'worker');
  for (const { absolutePath } of importsOnDemand) {
    const screenModule = graph.dependencies.get(absolutePath);
    if (!screenModule || chunksByPath.has(absolutePath)) continue;
    const screenChunk = new Chunk(
      absolutePath,
      new Set([screenModule]),
      graph,
      options,
      entry.strategy,
      true,
    );
    screenChunk.deps = collectModules(screenModule, graph, entry.deps);
    chunks.add(screenChunk);
    chunksByPath.set(absolutePath, screenChunk);
  }
  if (!options.dev) splitOffLibraries(entry, chunks);
}

/** The libraries that get scripts of their own, in groups of similar size. Each group imports only groups before it. */
const LIBRARIES = {
  react: /node_modules.react-dom\W/,
  'react-native': /node_modules.react-native-web\W/,
  navigation: /node_modules.@react-navigation\W/,
  data: /node_modules.(@reduxjs|@?redux|react-redux|@tanstack|axios)\W/,
};

/**
 * The script of a group of libraries. Normally a module runs when another module first imports it. This script runs the
 * modules that the app imports as soon as the script has loaded, while the app's own script is still loading.
 */
class LibraryChunk extends Chunk {
  serializeToCode(...args) {
    const { code, paths } = super.serializeToCode(...args);
    const runCalls = [...this.entries].map(({ path }) => `__r(${this.options.createModuleId(path)});`);
    return { code: `${code}\n${runCalls.join('')}`, paths };
  }
}

/**
 * Moves the libraries from the first script into scripts of their own. A browser can't run a script before it has loaded
 * completely. The scripts of the libraries are small and load first, so the browser already runs them while it loads the
 * app's script.
 */
function splitOffLibraries(entry, chunks) {
  const { graph, options } = entry;
  const pathsImportedByApp = [...entry.deps]
    .filter(({ path }) => path.startsWith(join(options.projectRoot, 'src')))
    .flatMap(({ dependencies }) => [...dependencies.values()].map(({ absolutePath }) => absolutePath));
  const loadedModules = new Set();
  for (const [name, pattern] of Object.entries(LIBRARIES)) {
    const modules = [...entry.deps].filter(({ path }) => pattern.test(path));
    const modulesToRun = modules.filter(({ path }) => pathsImportedByApp.includes(path));
    const library = new LibraryChunk(
      `/${name}.js`,
      new Set(modulesToRun),
      graph,
      options,
      entry.strategy,
      false,
      true,
    );
    library.deps = new Set(modules.flatMap((module) => [...collectModules(module, graph, loadedModules)]));
    for (const module of library.deps) {
      loadedModules.add(module);
      entry.deps.delete(module);
    }
    // `preModules` are Metro's functions for defining and running modules. The script that loads first must contain them.
    library.preModules = entry.preModules;
    entry.preModules = new Set();
    library.requiredChunks = new Set(entry.requiredChunks);
    entry.requiredChunks.add(library);
    chunks.add(library);
  }
}

/** Makes the build fail if Expo has not called `splitByScreen`. */
exports.expectSplit = () => {
  process.once('exit', (exitCode) => {
    if (exitCode !== 0 || hasSplit) return;
    console.error(INCOMPATIBLE_MESSAGE);
    process.exitCode = 1;
  });
};
