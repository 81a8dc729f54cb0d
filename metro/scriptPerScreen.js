// Expo has no setting for how the web app is split into scripts. So this file replaces a step inside its bundler,
// and must fail loudly when a new version of Expo has changed that step.

const { dirname, join, sep } = require('node:path');

const SERIALIZER = '@expo/metro-config/build/serializer';
const MOVED =
  'metro/scriptPerScreen.js no longer fits the installed version of Expo. Without it visitors load most of ' +
  `the app before the first screen. Compare the file with ${SERIALIZER}/chunking/chunkingStrategy.js.`;

function loadInternal(name, member) {
  let found;
  try {
    found = require(`${SERIALIZER}/${name}`);
  } catch (cause) {
    throw new Error(MOVED, { cause });
  }
  if (typeof found[member] !== 'function') throw new Error(MOVED);
  return found[member];
}

// Nobody can change what these modules export, so a second copy of them is loaded around the changed step.
const folder = dirname(require.resolve(`${SERIALIZER}/withExpoSerializers`)) + sep;
for (const file of Object.keys(require.cache)) if (file.startsWith(folder)) delete require.cache[file];

const nameFiles = loadInternal('chunking/computeChunkFilenames', 'precomputeChunkFilenames');
let hasSplit = false;
/** Expo calls this when its own split is done, right before it writes the scripts. */
require.cache[require.resolve(`${SERIALIZER}/chunking/computeChunkFilenames`)].exports = {
  precomputeChunkFilenames(job) {
    splitByScreen(job.chunks, job.chunksByPath);
    hasSplit = true;
    return nameFiles(job);
  },
};
const Chunk = loadInternal('chunking/Chunk', 'Chunk');
const withExpoSerializers = loadInternal('withExpoSerializers', 'withExpoSerializers');

/** Takes the place of the serializer that Expo's default configuration has. */
exports.withScriptPerScreen = (config) => {
  config.serializer.customSerializer = null;
  return withExpoSerializers(config);
};

/** The module and all that it imports, without what the page has already loaded. */
function gather(start, graph, present) {
  const found = new Set();
  const waiting = [start];
  while (waiting.length > 0) {
    const module = waiting.pop();
    if (found.has(module) || present.has(module)) continue;
    found.add(module);
    for (const { absolutePath, data } of module.dependencies.values()) {
      const dependency = !data.data.asyncType && graph.dependencies.get(absolutePath);
      if (dependency) waiting.push(dependency);
    }
  }
  return found;
}

/**
 * Expo collects the modules that two or more lazily loaded screens share in one script, and the page loads that
 * before it starts. With some fifty screens this is most of the app. Here each screen's script contains all that
 * the screen needs beyond the first script. A module that comes with two screens still runs only once.
 */
function splitByScreen(chunks, chunksByPath) {
  const entry = [...chunks].find((chunk) => chunk.isEntry && !chunk.isAsync);
  if (entry?.getPlatform() !== 'web') return;
  const { graph, options } = entry;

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

  const loadedLater = [...graph.dependencies.values()]
    .flatMap((module) => [...module.dependencies.values()])
    .filter(({ data }) => data.data.asyncType && data.data.asyncType !== 'worker');
  for (const { absolutePath } of loadedLater) {
    const target = graph.dependencies.get(absolutePath);
    if (!target || chunksByPath.has(absolutePath)) continue;
    const screen = new Chunk(absolutePath, new Set([target]), graph, options, entry.strategy, true);
    screen.deps = gather(target, graph, entry.deps);
    chunks.add(screen);
    chunksByPath.set(absolutePath, screen);
  }
  if (!options.dev) splitOffLibraries(entry, chunks);
}

/** The libraries of the first script, in groups of similar weight. Each needs only those before it. */
const LIBRARIES = {
  react: /node_modules.react-dom\W/,
  'react-native': /node_modules.react-native-web\W/,
  navigation: /node_modules.@react-navigation\W/,
  data: /node_modules.(@reduxjs|@?redux|react-redux|@tanstack|axios)\W/,
};

/** Runs the modules that the app will ask for as soon as it has arrived. */
class LibraryChunk extends Chunk {
  serializeToCode(...all) {
    const { code, paths } = super.serializeToCode(...all);
    const runs = [...this.entries].map(({ path }) => `__r(${this.options.createModuleId(path)});`);
    return { code: `${code}\n${runs.join('')}`, paths };
  }
}

/**
 * A browser runs nothing of a script until all of it has come. So the libraries get scripts of their own, each
 * smaller than the app's: they arrive first, and are compiled and run while the rest is still on its way.
 */
function splitOffLibraries(entry, chunks) {
  const { graph, options } = entry;
  const imported = [...entry.deps]
    .filter(({ path }) => path.startsWith(join(options.projectRoot, 'src')))
    .flatMap(({ dependencies }) => [...dependencies.values()].map(({ absolutePath }) => absolutePath));
  const present = new Set();
  for (const [name, pattern] of Object.entries(LIBRARIES)) {
    const modules = [...entry.deps].filter(({ path }) => pattern.test(path));
    const wanted = modules.filter(({ path }) => imported.includes(path));
    const library = new LibraryChunk(
      `/${name}.js`,
      new Set(wanted),
      graph,
      options,
      entry.strategy,
      false,
      true,
    );
    library.deps = new Set(modules.flatMap((module) => [...gather(module, graph, present)]));
    for (const module of library.deps) {
      present.add(module);
      entry.deps.delete(module);
    }
    // The module system goes with the first one.
    library.preModules = entry.preModules;
    entry.preModules = new Set();
    library.requiredChunks = new Set(entry.requiredChunks);
    entry.requiredChunks.add(library);
    chunks.add(library);
  }
}

/** Makes a build fail that has ended without the split above. */
exports.expectSplit = () => {
  process.once('exit', (code) => {
    if (code !== 0 || hasSplit) return;
    console.error(MOVED);
    process.exitCode = 1;
  });
};
