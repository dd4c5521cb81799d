// Paints what scenes are put together from:  node make.mjs [meadow …]
import { mkdirSync, readdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { open, paint } from './studio.mjs';

const here = fileURLToPath(new URL('.', import.meta.url));
const shipped = fileURLToPath(new URL('../../assets/images/art/', import.meta.url));
const scenes = ['games', 'scenes', 'shared'].flatMap((group) => readdirSync(join(here, group)).map((name) => `${group}/${name}`));

mkdirSync(shipped, { recursive: true });
for (const scene of process.argv.length > 2 ? scenes.filter((scene) => process.argv.includes(scene.split('/')[1])) : scenes) {
  const { pictures, home = shipped } = open(`media/scene-art/${scene}/index.ts`);
  for (const [name, { width, height, quality, draw }] of Object.entries(pictures)) {
    const bytes = paint(width, height, draw, { format: 'WEBP', quality });
    writeFileSync(join(home, `${name}.webp`), bytes);
    console.log(`${name}.webp  ${width} × ${height}  ${Math.round(bytes.length / 1000)} kB`);
  }
}
