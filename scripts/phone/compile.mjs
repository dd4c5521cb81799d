// Worklets reach the UI thread as text, which the phone compiles only when it runs them. This compiles all of them with its compiler.
import { execFileSync } from 'node:child_process';
import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { join, relative } from 'node:path';
import { fileURLToPath } from 'node:url';
import { transformSync, traverse } from '@babel/core';
import { CACHE, cached } from './cache.mjs';

const require = createRequire(import.meta.url);
const root = fileURLToPath(new URL('../..', import.meta.url));
const FOLDER = { linux: 'linux64-bin', darwin: 'osx-bin', win32: 'win64-bin' }[process.platform];
const compiler = join(
  require.resolve('hermes-compiler/package.json', { paths: [require.resolve('react-native/package.json')] }),
  `../hermesc/${FOLDER}/hermesc`,
);
const METHOD = readFileSync(fileURLToPath(import.meta.url));
const CALLER = { name: 'metro', bundler: 'metro', platform: 'android', engine: 'hermes', isDev: false, supportsStaticESM: true };

const worklets = [];
for (const name of readdirSync(join(root, 'src'), { recursive: true })) {
  if (!/\.tsx?$/.test(name) || /\.(web|test|testing|d)\.tsx?$/.test(name)) continue;
  const file = join(root, 'src', name);
  const text = readFileSync(file, 'utf8');
  if (!/worklet|reanimated|gesture-handler/.test(text)) continue;
  try {
    const codes = JSON.parse(cached([METHOD, file, text], () => JSON.stringify(workletsIn(file, text))));
    for (const code of codes) worklets.push({ file: relative(process.cwd(), file), code });
  } catch ({ message }) {
    console.error(message);
    process.exitCode = 1;
  }
}

/** The texts that the Babel plugin leaves for the UI thread. */
function workletsIn(file, text) {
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
      if ((key.name ?? key.value) === 'code' && /^(async )?function/.test(value.value)) codes.push(value.value);
    },
  });
  return codes;
}

const file = join(CACHE, 'worklets.js');
writeFileSync(file, worklets.map(({ code }) => `void (${code.replaceAll('\n', ' ')});\n`).join(''));
try {
  execFileSync(compiler, ['-w', '-emit-binary', '-out', file.replace(/js$/, 'hbc'), file], { encoding: 'utf8', stdio: 'pipe' });
} catch ({ stderr, message }) {
  const faults = [...(stderr ?? '').matchAll(/worklets\.js:(\d+):\d+: error: (.*)/g)];
  console.error(
    faults.map(([, line, what]) => `${worklets[line - 1].file} has a worklet that a phone cannot compile: ${what}`).join('\n') || message,
  );
  process.exitCode = 1;
}
