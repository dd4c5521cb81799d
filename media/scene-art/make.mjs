// Paints what scenes are put together from:  node make.mjs [meadow …]
import { mkdirSync, readdirSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { open, paint } from './studio.mjs';

const here = fileURLToPath(new URL('.', import.meta.url));
const out = fileURLToPath(new URL('../../assets/images/art/', import.meta.url));
const scenes = readdirSync(here, { withFileTypes: true }).filter((entry) => entry.isDirectory() && entry.name !== 'node_modules');

mkdirSync(out, { recursive: true });
for (const scene of process.argv.length > 2 ? process.argv.slice(2) : scenes.map(({ name }) => name)) {
  for (const [name, { width, height, quality, draw }] of Object.entries(open(`media/scene-art/${scene}/index.ts`).pictures)) {
    const bytes = paint(width, height, draw, { format: 'WEBP', quality });
    writeFileSync(`${out}${name}.webp`, bytes);
    console.log(`${name}.webp  ${width} × ${height}  ${Math.round(bytes.length / 1000)} kB`);
  }
}
