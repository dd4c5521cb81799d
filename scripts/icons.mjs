// Finds the signs that the app draws, and cuts fonts of them alone: the whole ones weigh more than a megabyte each.
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { cutFont } from './font.mjs';

/** The browser's bottom bar has the signs of the phone's own, which come from another font. */
const TABS = join('src', 'tabs', 'tabs.ts');
const FONTS = {
  icons: {
    font: '@expo/vector-icons/build/vendor/react-native-vector-icons/Fonts/MaterialCommunityIcons.ttf',
    codes: '@expo/vector-icons/build/vendor/react-native-vector-icons/glyphmaps/MaterialCommunityIcons.json',
    isFor: (file) => file !== TABS,
  },
  tabIcons: {
    font: '@expo-google-fonts/material-symbols/400Regular/MaterialSymbols_400Regular.ttf',
    codes: 'expo-symbols/build/android/symbols.json',
    isFor: (file) => file === TABS,
  },
};

/** Where a word is the name of a sign: a line that speaks of icons, a table of them, a sign of several lines. */
const PLACES = [/^.*(?:\bicon|Icon|ICON|\bleading=).*$/gm, /^(?:export )?const \w*ICONS\b[\s\S]*?^[\]}]/gm, /<Icon\b[^<]*\/>/g];
/** Where it can be nothing else. */
const SURELY = /(?:[iI]con(?:Right)?(?:: |=)|<Icon name=)(['"])([^'"]+)\1/g;
const WORD = /(['"])([a-z0-9_-]+)\1/g;

/** The files to write, by their paths, and names that no font has. */
export function iconFiles(root) {
  const packaged = (path) => readFileSync(join(root, 'node_modules', path));
  const texts = readdirSync(join(root, 'src'), { recursive: true })
    .map((name) => join('src', name))
    .filter((file) => /\.tsx?$/.test(file) && !/\.(test|testing|d)\.tsx?$|^src.generated/.test(file))
    .map((file) => ({ file, text: readFileSync(join(root, file), 'utf8') }));
  const files = {};
  const faults = [];
  const tables = Object.entries(FONTS).map(([name, { font, codes, isFor }]) => {
    const known = JSON.parse(packaged(codes));
    const used = new Set();
    for (const { file, text } of texts.filter((each) => isFor(each.file))) {
      for (const [, , word] of text.matchAll(SURELY)) if (!Object.hasOwn(known, word)) faults.push(`${file}: no icon is called "${word}"`);
      // Names of two words are rarely anything else, wherever they stand.
      const places = [...PLACES.flatMap((place) => text.match(place) ?? []), ...(text.match(/(['"])[a-z0-9]+-[a-z0-9-]+\1/g) ?? [])];
      for (const [, , word] of places.join('\n').matchAll(WORD)) if (Object.hasOwn(known, word)) used.add(word);
    }
    const rows = [...used].sort().map((word) => [word, known[word]]);
    files[`assets/fonts/${name}.ttf`] = cutFont(
      packaged(font),
      rows.map(([, code]) => code),
    );
    return `export const ${name} = {\n${rows.map(([word, code]) => `  '${word}': 0x${code.toString(16)},`).join('\n')}\n};\n`;
  });
  files['src/generated/icons.ts'] = Buffer.from(`// Made by \`npm run assets\` from the names of icons in src.\n\n${tables.join('\n')}`);
  return { files, faults };
}
