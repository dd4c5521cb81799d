// Bundles files as the Android app has them: the project's own Babel preset, worklets, inlined requires. Only what lies outside the
// app (React, React Native, the canvas) is replaced, by the files in fakes/.
import { existsSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { dirname, join, resolve } from 'node:path';
import { fileURLToPath } from 'node:url';
import { transformSync } from '@babel/core';
import { CACHE, cached } from './cache.mjs';

const root = fileURLToPath(new URL('../..', import.meta.url));
const fake = (name) => join(root, 'scripts/phone/fakes', name);

/** Packages with a fake of their own. All others are taken to answer any call. */
const FAKED = {
  react: 'react.js',
  'react/jsx-runtime': 'react.js',
  'react-native': 'native.js',
  'react-native-reanimated': 'reanimated.js',
  'react-native-worklets': 'reanimated.js',
  'react-native-gesture-handler': 'gestures.js',
  '@shopify/react-native-skia': 'skia.js',
  'expo-router': 'router.js',
};
const REAL = /^(zustand|@babel\/runtime|@shopify\/react-native-skia\/lib\/commonjs\/skia\/types)(\/|$)/;
/** Files of the app that talk to the phone or only lay out views. The first line that fits holds. */
const APART = [
  [/\/src\/platform\/files\.ts$/, 'files.js'],
  [/\/src\/platform\/(canvas|foreground)\.ts$/, undefined],
  [/\/src\/platform\//, 'platform.js'],
  [/\/src\/kit\/sound\/(sound|mixer|loop|decoded|audioClock|mix)\.ts$/, 'any.js'],
  [/\/src\/kit\/touch\/haptics\.ts$/, 'any.js'],
  [/\/src\/kit\/touch\/shake\.ts$/, 'shake.js'],
  [/\/src\/kit\/memory\/savedState\.ts$/, 'saved.js'],
  [/\/src\/kit\/memory\/persisted\.ts$/, 'persisted.js'],
  [/\/src\/kit\/controls\/.*\.tsx$/, 'controls.js'],
  [/\/src\/kit\/frame\/Shell\.tsx$/, 'shell.js'],
  [/\/src\/kit\/frame\/keyboard\.tsx?$/, 'any.js'],
  [/\/src\/kit\/godot\//, 'any.js'],
];

/** Writes a bundle that runs `program`, for which `__entries` are the modules of `files`, and prints its result. */
export function writeBundle(id, files, program) {
  const ids = new Map();
  const modules = [];

  function add(file) {
    if (ids.has(file)) return ids.get(file);
    const id = modules.push('') - 1;
    ids.set(file, id);
    const names = new Map();
    const inBundle = (name) => {
      if (!names.has(name)) names.set(name, add(resolveFrom(file, name)));
      return `_dependencyMap[${[...names.keys()].indexOf(name)}]`;
    };
    const code = codeOf(file)
      .replace(REQUIRED, (_, how, __, name) => `${how === 'require' ? '_$$_REQUIRE' : how}(${inBundle(name)})`)
      .replace(IMPORTED, (_, __, name) => `Promise.resolve(_$$_REQUIRE(${inBundle(name)}))`);
    const given = 'global, _$$_REQUIRE, _$$_IMPORT_DEFAULT, _$$_IMPORT_ALL, module, exports, _dependencyMap';
    // The name at the end tells a profile whose lines these were.
    modules[id] = `__d(function (${given}) {\n${code}\n}, ${id}, [${[...names.values()]}]); // ${file.replace(root, '')}\n`;
    return id;
  }

  const entries = files.map((file) => add(join(root, file)));
  const path = join(CACHE, `${id}.js`);
  const run = `var __entries = [${entries}];\nprint('RESULT' + JSON.stringify((function () {\n${program}\n})()));`;
  writeFileSync(path, `${RUNTIME}\n${modules.join('')}\n${run}\n`);
  return path;
}

const REQUIRED = /\b(require|_\$\$_IMPORT_DEFAULT|_\$\$_IMPORT_ALL)\(\s*(["'])([^"'\n]+)\2\s*\)/g;
const IMPORTED = /\bimport\(\s*(["'])([^"'\n]+)\1\s*\)/g;

/** The part of Metro's runtime that runs while the app does. */
const RUNTIME = `
var global = globalThis, window = globalThis, __DEV__ = false, process = { env: { NODE_ENV: 'production', EXPO_OS: 'android' } };
var __modules = [], __assets = [];
function __asset(width, height) { return __assets.push({ width: width, height: height }); }
function __d(factory, id, deps) { __modules[id] = { factory: factory, deps: deps, begun: false, module: { exports: {} } }; }
function __r(id) {
  var one = __modules[id];
  if (!one.begun) {
    one.begun = true;
    one.factory(globalThis, __r, __default, __r, one.module, one.module.exports, one.deps);
  }
  return one.module.exports;
}
function __default(id) { var exports = __r(id); return exports && exports.__esModule ? exports.default : exports; }
`;

// --- Finding files -------------------------------------------------------------------------------------------------------------

const ENDS = ['', '.android.ts', '.android.tsx', '.native.ts', '.ts', '.tsx', '.js', '/index.ts', '/index.tsx', '/index.js'];

function resolveFrom(file, name) {
  if (name in FAKED) return fake(FAKED[name]);
  const near = name.startsWith('@/') ? join(root, 'src', name.slice(2)) : /^[./]/.test(name) && resolve(dirname(file), name);
  if (!near) return REAL.test(name) ? createRequire(file).resolve(name) : fake('any.js');
  const path = ENDS.map((end) => near + end).find((each) => existsSync(each) && statSync(each).isFile());
  if (!path) throw new Error(`${file} asks for ${name}, which is not there`);
  const apart = APART.find(([pattern]) => pattern.test(path))?.[1];
  return apart ? fake(apart) : path;
}

// --- Their code ----------------------------------------------------------------------------------------------------------------

const require = createRequire(import.meta.url);
const expoConfig = require.resolve('@expo/metro-config');
const fromExpo = createRequire(expoConfig);
const fromPreset = createRequire(require.resolve('babel-preset-expo'));
const { importExportLiveBindingsPlugin } = fromExpo(join(dirname(expoConfig), 'transform-plugins'));
const { inlineRequiresPlugin } = fromExpo('metro-transform-plugins');

/** The engine that can be had as a program is older than the app's: these the app's knows itself. */
export const LOWERED = [
  'class-properties',
  'private-methods',
  'private-property-in-object',
  'classes',
  'block-scoping',
  'async-to-generator',
].map((name) => fromPreset.resolve(`@babel/plugin-transform-${name}`));
const NAMES = { importAll: '_$$_IMPORT_ALL', importDefault: '_$$_IMPORT_DEFAULT' };
const AS_METRO = [
  [importExportLiveBindingsPlugin, { ...NAMES, resolve: false }],
  [inlineRequiresPlugin, { ...NAMES, inlineableCalls: Object.values(NAMES) }],
];
const CALLER = { name: 'metro', bundler: 'metro', platform: 'android', engine: 'hermes', isDev: false, supportsStaticESM: true };
const METHOD = readFileSync(fileURLToPath(import.meta.url));

function codeOf(file) {
  if (file.endsWith('.json')) return `module.exports = ${readFileSync(file, 'utf8')};`;
  if (!/\.[jt]sx?$/.test(file)) return `module.exports = __asset(${sizeOf(file)});`;
  const text = readFileSync(file, 'utf8');
  return cached([METHOD, file, text], () => transform(file, text));
}

function transform(file, text) {
  const common = { filename: file, babelrc: false, configFile: false, compact: false };
  const apply = (code, how) => transformSync(code, { ...common, ...how }).code;
  if (!file.startsWith(join(root, 'src'))) return apply(text, { plugins: LOWERED });
  const preset = { cwd: root, caller: { ...CALLER, projectRoot: root }, presets: [require.resolve('babel-preset-expo')] };
  return apply(apply(apply(text, preset), { plugins: LOWERED }), { plugins: AS_METRO });
}

/** Width and height of a picture, from its first bytes. Sounds have none. */
function sizeOf(file) {
  const bytes = readFileSync(file);
  if (bytes[0] === 0x89) return [bytes.readUInt32BE(16), bytes.readUInt32BE(20)];
  if (bytes[0] === 0xff) return sizeOfJpeg(bytes);
  if (bytes.toString('latin1', 0, 4) !== 'RIFF') return [0, 0];
  const kind = bytes.toString('latin1', 12, 16);
  if (kind === 'VP8X') return [1 + bytes.readUIntLE(24, 3), 1 + bytes.readUIntLE(27, 3)];
  if (kind !== 'VP8L') return [bytes.readUInt16LE(26) & 0x3fff, bytes.readUInt16LE(28) & 0x3fff];
  const bits = bytes.readUInt32LE(21);
  return [1 + (bits & 0x3fff), 1 + ((bits >> 14) & 0x3fff)];
}

function sizeOfJpeg(bytes) {
  let at = 2;
  // Up to the frame's header: the rest of these are tables.
  while (bytes[at + 1] < 0xc0 || bytes[at + 1] > 0xcf || [0xc4, 0xc8, 0xcc].includes(bytes[at + 1])) at += 2 + bytes.readUInt16BE(at + 2);
  return [bytes.readUInt16BE(at + 7), bytes.readUInt16BE(at + 5)];
}
