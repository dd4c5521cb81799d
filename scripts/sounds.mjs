// Writes the page where whoever builds a game finds a sound by what it is made of and what it does.
import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join, parse } from 'node:path';
import { pathToFileURL } from 'node:url';
import { render } from '../media/sound/src/build.js';
import { centroid } from '../media/sound/src/lib/measure.js';
import { RATE } from '../media/sound/src/lib/sound.js';
import { recipes } from '../media/sound/src/recipes/index.js';

const RECIPES = 'media/sound/src/recipes';
const PAGE = 'src/engine/SOUNDS.md';
/** To know how bright a sound is, it must be played: once for each file. */
const MEASURED = 'media/sound/brightness.json';

/** From these levels and frequencies on. */
const LOUDNESS = [
  [-18, 'loud'],
  [-23, ''],
  [-26, 'soft'],
  [-99, 'quiet'],
];
/**
 * The order matters: `named` takes the first step that the value reaches, so 1500 misses 2200 and
 * is 'clear'.
 */
const BRIGHTNESS = [
  [4000, 'sharp'],
  [2200, 'bright'],
  [1100, 'clear'],
  [500, 'warm'],
  [0, 'dark'],
];
/**
 * A value below the last step finds nothing, and reading `[1]` then throws.
 */
const named = (steps, value) => steps.find(([from]) => value >= from)[1];
const groupOf = (name) => name.replace(/-\d+$/, '');
/**
 * Compares code units, so the order does not depend on the locale of the machine.
 */
const compare = (a, b) => (a < b ? -1 : a > b ? 1 : 0);

/**
 * Groups stand in the order in which their first member came, and members keep their order too:
 * what is sorted before stays sorted.
 */
function grouped(all, nameOf) {
  const groups = new Map();
  for (const each of all) groups.set(nameOf(each), [...(groups.get(nameOf(each)) ?? []), each]);
  return groups;
}

/** The last page of an Ogg file says how many samples it holds. */
const secondsOf = (file) => Number(file.readBigUInt64LE(file.lastIndexOf('OggS') + 6)) / RATE;

/** The files to write, by their paths, and sounds that nobody has described. */
export async function soundFiles(root) {
  const words = {};
  // A module without `heard` adds nothing, as `Object.assign` skips undefined. If two describe the
  // same group, the one read later wins.
  for (const file of readdirSync(join(root, RECIPES), { recursive: true }))
    if (file.endsWith('.js')) Object.assign(words, (await import(pathToFileURL(join(root, RECIPES, file)))).heard);

  const groups = grouped(
    readdirSync(join(root, 'assets/audio/sfx')).map((file) => parse(file).name),
    groupOf,
  );
  // Checked both ways: files without a description, and descriptions without a file.
  const faults = [
    ...[...groups.keys()]
      .filter((group) => !words[group])
      .map((group) => `${RECIPES}: \`heard\` does not say what "${group}" sounds like, such as 'wood knocks, a hollow box'`),
    ...Object.keys(words)
      .filter((group) => !groups.has(group))
      .map((group) => `${RECIPES}: \`heard\` describes "${group}", which is no sound`),
  ];
  // Has to come before the rows are made, which call `match` on the words of every group.
  if (faults.length) return { files: {}, faults };

  const before = existsSync(join(root, MEASURED)) ? JSON.parse(readFileSync(join(root, MEASURED), 'utf8')) : {};
  // Filled anew instead of adding to `before`, so that entries of changed or removed files drop
  // out.
  const measured = {};
  const sounds = [...groups].map(([group, names]) => {
    // The first variant stands for its whole group in length, loudness and brightness. It needs a
    // recipe of exactly its name.
    const recipe = recipes.find(({ name }) => name === names[0]);
    const file = readFileSync(join(root, 'assets/audio/sfx', `${names[0]}.ogg`));
    // With the hash of its content in the key, a changed file is not found in `before` and gets
    // rendered again.
    const print = `${names[0]} ${createHash('sha1').update(file).digest('hex').slice(0, 8)}`;
    measured[print] = before[print] ?? Math.round(centroid(render(recipe).left));
    // 'wood knocks, a hollow box' gives 'wood' and 'knocks'. Words that do not begin with two
    // parted by one space match nothing, and taking null apart throws.
    const [, matter, verb] = words[group].match(/^(\S+) ([^\s,]+)/);
    // The empty name is dropped: a loudness of -20 with a brightness of 1500 gives just 'clear'.
    const character = [named(LOUDNESS, recipe.loudness), named(BRIGHTNESS, measured[print])].filter(Boolean).join(', ');
    const length = recipe.repeats ? 'goes on' : `${secondsOf(file).toFixed(1)} s`;
    return { group, matter, verb, row: `| \`${group}\` | ${numbersOf(names)} | ${words[group]} | ${length} | ${character} |` };
  });
  const sorted = sounds.sort((a, b) => compare(a.matter, b.matter) || compare(a.verb, b.verb) || compare(a.group, b.group));
  // Writes nothing itself: the caller gets contents by path. The measurements are among them, as
  // the next run reads them as `before`.
  return { files: { [PAGE]: Buffer.from(pageOf(sorted)), [MEASURED]: Buffer.from(`${JSON.stringify(measured, null, 2)}\n`) }, faults };
}

const NAMES = ['C', 'C♯', 'D', 'D♯', 'E', 'F', 'F♯', 'G', 'G♯', 'A', 'A♯', 'B'];
function noteOf(hertz) {
  // Counts semitones from 440 Hz, which is key 69: 261.63 Hz lies 9 below, so key 60, and 60 % 12
  // = 0 with 60 / 12 - 1 = 4 makes C4.
  const key = Math.round(69 + 12 * Math.log2(hertz / 440));
  return `${NAMES[key % 12]}${Math.floor(key / 12) - 1}`;
}

/** `0–2` for three variants, nothing for a sound that there is once. */
function numbersOf(names) {
  // The numbers stay text, so '0' passes the filter, and only names without a number fall out.
  const numbers = names.map((name) => name.match(/-(\d+)$/)?.[1]).filter(Boolean);
  return numbers.length > 1 ? `${numbers[0]}–${numbers.at(-1)}` : (numbers[0] ?? '');
}

/**
 * Takes sounds already sorted by matter, since those sections keep the given order; only the verbs
 * are sorted here. The notes come from `recipes` instead, and each name there must end in digits.
 */
const pageOf = (sounds) => `# Sounds

Made by \`npm run assets\` from \`heard\` in \`${RECIPES}\`, which says of each sound what it is made of and what it does.

Search for both, such as \`wood knocks\`. A sound with numbers has variants: \`variants('beech-knock', 3)\`. One that goes on follows a hand (\`useHandSound\`, \`useTurning\`). Its character is how loud it is (loud, nothing, soft, quiet) and how bright (dark, warm, clear, bright, sharp). A lower \`rate\` makes a thing larger and darker, a higher one smaller.

## Notes

\`note('harp', 5)\` plays one of these, and \`useVoice\` any pitch between them.

${[
  ...grouped(
    recipes.filter(({ folder }) => folder === 'notes'),
    ({ name }) => groupOf(name),
  ),
]
  .map(
    ([instrument, those]) =>
      `- \`${instrument}\`: ${those.map(({ name, pitch }) => name.match(/\d+$/)[0] + (pitch ? ` ${noteOf(pitch)}` : '')).join(', ')}`,
  )
  .join('\n')}

## By what they do

${[...grouped(sounds, ({ verb }) => verb)]
  .sort(([a], [b]) => compare(a, b))
  .map(([verb, those]) => `- **${verb}:** ${those.map(({ group, matter }) => `${matter} \`${group}\``).join(', ')}`)
  .join('\n')}

## By what they are made of
${[...grouped(sounds, ({ matter }) => matter)]
  .map(
    ([matter, those]) => `
### ${matter[0].toUpperCase()}${matter.slice(1)}

| Sound | Variants | Heard | Length | Character |
| ----- | -------- | ----- | ------ | --------- |
${those.map(({ row }) => row).join('\n')}
`,
  )
  .join('')}`;
