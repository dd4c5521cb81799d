// Writes the tables of the app's pictures and sounds, which Metro bundles by their literal require calls.
// With --check it fails when a table no longer matches the folders.
import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join, parse } from 'node:path';
import { fileURLToPath } from 'node:url';

const root = join(dirname(fileURLToPath(import.meta.url)), '..');

const TABLES = {
  pictures: {
    appPictures: 'assets/images/apps',
    appThumbs: 'assets/images/thumbs/apps',
    categoryPictures: 'assets/images/categories',
    categoryThumbs: 'assets/images/thumbs/categories',
    heroPictures: 'assets/images/hero',
    scenePictures: 'assets/images/scenes',
    texturePictures: 'assets/textures',
  },
  sounds: {
    ambientSounds: 'assets/audio/ambient',
    effectSounds: 'assets/audio/sfx',
    noteSounds: 'assets/audio/notes',
    musicSounds: 'assets/audio/music',
  },
};

const table = (name, folder) => {
  const files = readdirSync(join(root, folder)).sort();
  const rows = files.map((file) => `  '${parse(file).name}': require('../../${folder}/${file}') as number,`);
  return `export const ${name} = {\n${rows.join('\n')}\n};\n`;
};

let stale = false;
for (const [file, tables] of Object.entries(TABLES)) {
  const path = join(root, `src/generated/${file}.ts`);
  const text = `// Made by \`npm run assets\` from the files in assets/.\n\n${Object.entries(tables)
    .map(([name, folder]) => table(name, folder))
    .join('\n')}`;
  if (!process.argv.includes('--check')) writeFileSync(path, text);
  else if (readFileSync(path, 'utf8') !== text) stale = true;
}

if (stale) {
  console.error('The tables in src/generated do not match the files in assets/: run `npm run assets`.');
  process.exit(1);
}
