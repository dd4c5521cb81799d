/**
 * Sounds that only one game has. `<id>.js` beside this file exports `sounds`: by name a function that plays it, or a recipe, where its
 * loudness, its folder or its brightness is another one. And `heard`, which says of each, without its number, what it is made of and
 * what it does: 'wood knocks, blocks of beech'.
 */
import { readdirSync } from 'node:fs';

const here = new URL('.', import.meta.url);
const files = readdirSync(here).filter((file) => file !== 'index.js');
const modules = await Promise.all(files.map((file) => import(new URL(file, here))));

export const games = modules.flatMap(({ sounds }) =>
  Object.entries(sounds).map(([name, recipe]) => ({
    name,
    folder: 'sfx',
    loudness: -21,
    quality: 3,
    game: true,
    ...(typeof recipe === 'function' ? { make: recipe } : recipe),
  })),
);
