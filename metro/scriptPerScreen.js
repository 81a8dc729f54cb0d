// Expo has no setting for how the web app is split into scripts. So this file replaces a step inside its bundler,
// and must fail loudly when a new version of Expo has changed that step.

const MOVED =
  'metro/scriptPerScreen.js no longer fits the installed version of Expo. Without it visitors load most of ' +
  'the app before the first screen. Compare the file with @expo/metro-config/build/serializer/serializeChunks.js.';

function loadInternal(name, member) {
  const path = `@expo/metro-config/build/serializer/${name}`;
  let found;
  try {
    found = require(path);
  } catch (cause) {
    throw new Error(MOVED, { cause });
  }
  if (typeof found[member] !== 'function') throw new Error(MOVED);
  return found;
}

const { Chunk } = loadInternal('serializeChunks', 'Chunk');
const chunkFilenames = loadInternal('computeChunkFilenames', 'precomputeChunkFilenames');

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
    const screen = new Chunk(absolutePath, new Set([target]), graph, options, true);
    screen.deps = gather(target, graph, entry.deps);
    chunks.add(screen);
    chunksByPath.set(absolutePath, screen);
  }
}

let hasSplit = false;

// Expo calls this when its own split is done, right before it writes the scripts.
const nameFiles = chunkFilenames.precomputeChunkFilenames;
chunkFilenames.precomputeChunkFilenames = (job) => {
  splitByScreen(job.chunks, job.chunksByPath);
  hasSplit = true;
  return nameFiles(job);
};

/** Makes a build fail that has ended without the split above. */
exports.expectSplit = () => {
  process.once('exit', (code) => {
    if (code !== 0 || hasSplit) return;
    console.error(MOVED);
    process.exitCode = 1;
  });
};
