// Worklets reach the UI thread as text, which the phone compiles only when it runs them. This compiles all of them with its compiler.
import { execFileSync } from 'node:child_process';
import { once } from 'node:events';
import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { availableParallelism } from 'node:os';
import { join, relative } from 'node:path';
import { fileURLToPath } from 'node:url';
import { isMainThread, Worker, workerData } from 'node:worker_threads';
import { transformSync, traverse } from '@babel/core';
import { CACHE, cached, isCached } from './cache.mjs';

const require = createRequire(import.meta.url);
const root = fileURLToPath(new URL('../..', import.meta.url));
const FOLDER = { linux: 'linux64-bin', darwin: 'osx-bin', win32: 'win64-bin' }[process.platform];
/**
 * The search starts from react-native's own folder, so the compiler found is the one React Native
 * itself resolves. The `../` takes `package.json` off the path again.
 */
const compiler = join(
  require.resolve('hermes-compiler/package.json', { paths: [require.resolve('react-native/package.json')] }),
  `../hermesc/${FOLDER}/hermesc`,
);
/**
 * This script's own text goes into each cache key, so an edit here makes all worklets anew.
 */
const METHOD = readFileSync(fileURLToPath(import.meta.url));
const CALLER = { name: 'metro', bundler: 'metro', platform: 'android', engine: 'hermes', isDev: false, supportsStaticESM: true };

/**
 * Tests, typings and web variants are left out. A file that mentions none of the three words is
 * not given to Babel, which is the slow step.
 */
const texts = new Map(
  readdirSync(join(root, 'src'), { recursive: true })
    .filter((name) => /\.tsx?$/.test(name) && !/\.(web|test|testing|d)\.tsx?$/.test(name))
    .map((name) => [join('src', name), readFileSync(join(root, 'src', name), 'utf8')])
    .filter(([, text]) => /worklet|reanimated|gesture-handler/.test(text)),
);
/**
 * `isCached` and `cached` must get the same list in the same order, or what the helpers made would
 * not be found.
 */
const sourcesOf = (file) => [METHOD, file, texts.get(file)];
const workletsOf = (file) => JSON.parse(cached(sourcesOf(file), () => JSON.stringify(workletsIn(join(root, file), texts.get(file)))));

/** The texts that the Babel plugin leaves for the UI thread. */
function workletsIn(file, text) {
  // Only the tree is needed, so no code is printed.
  const { ast } = transformSync(text, {
    filename: file,
    cwd: root,
    configFile: join(root, 'babel.config.js'),
    ast: true,
    code: false,
    caller: { ...CALLER, isServer: false, projectRoot: root },
  });
  const codes = [];
  traverse(ast, {
    ObjectProperty({ node: { key, value } }) {
      // The key is an identifier or a string literal, hence `name` or `value`. A value without
      // text is tested as "undefined" and does not match.
      if ((key.name ?? key.value) === 'code' && /^(async )?function/.test(value.value)) codes.push(value.value);
    },
  });
  return codes;
}

/** Has the worklets of many files made at once. What fails there fails again where it is asked for. */
async function makeAhead() {
  const missing = [...texts.keys()].filter((file) => !isCached(sourcesOf(file)));
  // With 120 files missing and 8 processors this gives min(4, 3) = 3 helpers, and file n goes to
  // helper n % 3. With nothing missing there are none, and the wait ends at once.
  const helpers = Math.min(Math.ceil(availableParallelism() / 2), Math.ceil(missing.length / 50));
  const shares = Array.from({ length: helpers }, (_, i) => missing.filter((_, n) => n % helpers === i));
  // Helpers run this same script and send nothing back: their results lie in the cache when they
  // exit.
  await Promise.all(shares.map((workerData) => once(new Worker(fileURLToPath(import.meta.url), { workerData }), 'exit')));
}

function compileAll() {
  const worklets = [];
  for (const file of texts.keys()) {
    try {
      for (const code of workletsOf(file)) worklets.push({ file: relative(process.cwd(), join(root, file)), code });
    } catch ({ message }) {
      // The other files are still compiled; the exit code tells of the failure at the end.
      console.error(message);
      process.exitCode = 1;
    }
  }
  const file = join(CACHE, 'worklets.js');
  // Each worklet must stay on one line, because a fault's line number is what leads back to its
  // file.
  writeFileSync(file, worklets.map(({ code }) => `void (${code.replaceAll('\n', ' ')});\n`).join(''));
  try {
    execFileSync(compiler, ['-w', '-emit-binary', '-out', file.replace(/js$/, 'hbc'), file], { encoding: 'utf8', stdio: 'pipe' });
  } catch ({ stderr, message }) {
    // A fault at `worklets.js:3:15` belongs to `worklets[2]`. If no such line is found, the
    // message of the failed call is shown instead.
    const faults = [...(stderr ?? '').matchAll(/worklets\.js:(\d+):\d+: error: (.*)/g)];
    console.error(
      faults.map(([, line, what]) => `${worklets[line - 1].file} has a worklet that a phone cannot compile: ${what}`).join('\n') || message,
    );
    process.exitCode = 1;
  }
}

if (isMainThread) {
  await makeAhead();
  compileAll();
} else {
  for (const file of workerData) {
    try {
      workletsOf(file);
    } catch {}
  }
}
