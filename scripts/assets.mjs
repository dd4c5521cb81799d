// Writes the tables of the app's pictures and sounds, which Metro bundles by their literal require calls, and the fonts of its icons.
// It fails when a file is missing, misspelt or there twice; with --check also when a table no longer matches the folders.
import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join, parse } from 'node:path';
import { fileURLToPath } from 'node:url';
import { iconFiles } from './icons.mjs';
import { soundFiles } from './sounds.mjs';

const root = join(dirname(fileURLToPath(import.meta.url)), '..');

const TABLES = {
  pictures: {
    appPictures: 'assets/images/apps',
    appThumbs: 'assets/images/thumbs/apps',
    categoryPictures: 'assets/images/categories',
    categoryThumbs: 'assets/images/thumbs/categories',
    heroPictures: 'assets/images/hero',
    scenePictures: 'assets/images/scenes',
    /** What mini-apps put their own scenes together from. */
    artPictures: 'assets/images/art',
    texturePictures: 'assets/textures',
  },
  sounds: {
    ambientSounds: 'assets/audio/ambient',
    effectSounds: 'assets/audio/sfx',
    noteSounds: 'assets/audio/notes',
    musicSounds: 'assets/audio/music',
  },
};

const MOST_BYTES = 85e6;
/** Shown with the picture of another mini-app. */
const WITHOUT_PICTURE = ['breathe'];

const filesIn = (folder) => readdirSync(join(root, folder)).sort();
const namesIn = (folder) => filesIn(folder).map((file) => parse(file).name);

/** Each file is a module of its own, which an app that starts has no time for: it is evaluated when it is first asked for. */
const table = (name, folder) => {
  const rows = filesIn(folder).map((file) => `  get '${parse(file).name}'() { return require('../../${folder}/${file}') as number; },`);
  return `export const ${name} = {\n${rows.join('\n')}\n};\n`;
};

const { appPictures, appThumbs, categoryPictures, categoryThumbs, texturePictures } = TABLES.pictures;
const catalog = filesIn('src/catalog/lists').flatMap((file) =>
  [...readFileSync(join(root, 'src/catalog/lists', file), 'utf8').matchAll(/^ {4}id: '(.+)',$/gm)].map(([, id]) => id),
);
const pictured = catalog.filter((id) => !WITHOUT_PICTURE.includes(id));
const surfaces = namesIn(texturePictures).filter((name) => !name.endsWith('-n'));

const icons = iconFiles(root);
const sounds = await soundFiles(root);

// What other lists name is checked by its type: a scene, a loop or an effect without its file does not compile.
const faults = [
  ...differences(appPictures, pictured),
  ...differences(appThumbs, pictured),
  ...differences(categoryThumbs, namesIn(categoryPictures)),
  ...differences(
    texturePictures,
    surfaces.flatMap((name) => [name, `${name}-n`]),
  ),
  ...doublesAndWeight(),
  ...icons.faults,
  ...sounds.faults,
];
if (faults.length) {
  console.error(faults.join('\n'));
  process.exit(1);
}

function differences(folder, expected) {
  const names = namesIn(folder);
  return [
    ...expected.filter((name) => !names.includes(name)).map((name) => `${folder}: no file for "${name}"`),
    ...names.filter((name) => !expected.includes(name)).map((name) => `${folder}: nothing is called "${name}"`),
  ];
}

function doublesAndWeight() {
  const seen = new Map();
  const doubles = [];
  let bytes = 0;
  for (const folder of Object.values(TABLES).flatMap((tables) => Object.values(tables))) {
    for (const file of filesIn(folder)) {
      const data = readFileSync(join(root, folder, file));
      const print = createHash('sha1').update(data).digest('hex');
      if (seen.has(print)) doubles.push(`${folder}/${file} is the same as ${seen.get(print)}`);
      seen.set(print, `${folder}/${file}`);
      bytes += data.length;
    }
  }
  return bytes > MOST_BYTES
    ? [...doubles, `Pictures and sounds weigh ${(bytes / 1e6).toFixed(1)} MB, more than ${MOST_BYTES / 1e6}`]
    : doubles;
}

let stale = false;
for (const [file, tables] of Object.entries(TABLES)) {
  const path = join(root, `src/generated/${file}.ts`);
  const text = `// Made by \`npm run assets\` from the files in assets/.\n\n${Object.entries(tables)
    .map(([name, folder]) => table(name, folder))
    .join('\n')}`;
  if (!process.argv.includes('--check')) writeFileSync(path, text);
  else if (readFileSync(path, 'utf8') !== text) stale = true;
}

for (const [file, data] of Object.entries({ ...icons.files, ...sounds.files })) {
  if (!process.argv.includes('--check')) writeFileSync(join(root, file), data);
  else if (!existsSync(join(root, file)) || !readFileSync(join(root, file)).equals(data)) stale = true;
}

if (stale) {
  console.error(
    'The tables in src/generated do not match the files in assets/, or the icons not their names in src: run `npm run assets`.',
  );
  process.exit(1);
}
