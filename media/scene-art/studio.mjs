// The app's canvas in Node, and its own modules on it: whatever draws in the app can be painted and looked at here.
import { readFileSync } from 'node:fs';
import Module, { createRequire } from 'node:module';
import { fileURLToPath } from 'node:url';

const root = fileURLToPath(new URL('../..', import.meta.url));
const require = createRequire(`${root}package.json`);
const { transformSync } = require('@babel/core');

const canvasKit = await require('canvaskit-wasm/bin/full/canvaskit.js')();
const library = '@shopify/react-native-skia/lib/commonjs/skia';
const { JsiSkApi } = require(`${library}/web/JsiSkia.js`);
globalThis.CanvasKit = canvasKit;
export const Skia = JsiSkApi(canvasKit);

const readFile = async (file, decode) => decode(Skia.Data.fromBytes(new Uint8Array(readFileSync(file))));
const STAND_INS = {
  '@shopify/react-native-skia': { ...require(`${library}/types`), Skia, loadData: readFile },
  'react-native': { PixelRatio: { get: () => 3 }, Platform: { OS: 'web' } },
};

const load = Module._load;
Module._load = (name, ...rest) => STAND_INS[name] ?? load(name.replace(/^@\//, `${root}src/`), ...rest);

const plugins = ['transform-modules-commonjs', 'transform-react-jsx'].map((name) => require.resolve(`@babel/plugin-${name}`));
const presets = [require.resolve('@babel/preset-typescript')];
const compile = (module, filename) => {
  const options = { filename, presets, plugins, babelrc: false, configFile: false };
  module._compile(transformSync(readFileSync(filename, 'utf8'), options).code, filename);
};
Module._extensions['.ts'] = Module._extensions['.tsx'] = compile;
// The packages of fonts are written for a bundler.
const plain = Module._extensions['.js'];
Module._extensions['.js'] = (module, filename) => (filename.includes('@expo-google-fonts') ? compile : plain)(module, filename);
for (const type of ['.webp', '.jpg', '.ogg', '.ttf']) {
  Module._extensions[type] = (module, filename) => {
    module.exports = filename;
  };
}

/** The exports of a module in TypeScript, by its path from the project's folder. */
export const open = (path) => require(`${root}${path}`);

/** Paints an image and gives the bytes of its file. */
export function paint(width, height, draw, { format = 'PNG', quality = 100 } = {}) {
  const surface = Skia.Surface.Make(width, height);
  draw(surface.getCanvas());
  surface.flush();
  const image = surface.makeImageSnapshot();
  surface.dispose();
  return image.encodeToBytes(STAND_INS['@shopify/react-native-skia'].ImageFormat[format], quality);
}
