// Packs the stars that have no name in the sky, all that an eye can see. Takes `stars.8.json` of the npm package d3-celestial, of which
// the app needs nothing else:  node field.mjs stars.8.json
import { readFileSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { open } from '../../studio.mjs';

const FAINTEST = 6.5;
const DEGREE = Math.PI / 180;
const { STARS, toVec } = open('src/mini-apps/sleep/star-gazing/sky.ts');

/** Named already, or so close to a named star that the eye takes the two for one. */
const isNamed = ([x, y, z]) => STARS.some((star) => x * star.x + y * star.y + z * star.z > Math.cos(0.05 * DEGREE));

const stars = JSON.parse(readFileSync(process.argv[2], 'utf8'))
  .features.map(({ properties: { mag, bv }, geometry: { coordinates } }) => ({ mag, bv: Number(bv), coordinates }))
  .filter(({ mag, coordinates: [ra, dec] }) => mag <= FAINTEST && !isNamed(toVec(ra * DEGREE, dec * DEGREE)))
  .sort((a, b) => a.mag - b.mag);

/** From blue to red, as `STAR_RGB` has them: in a star this faint an eye sees no more than three colours. */
const tintOf = (bv) => (bv < 0.2 ? 0 : bv < 1 ? 1 : 2);

const bytes = Buffer.alloc(5 * stars.length);
for (const [i, { mag, bv, coordinates }] of stars.entries()) {
  const [ra, dec] = coordinates;
  bytes.writeUInt16BE(Math.round(((ra + 360) % 360) * (65536 / 360)) % 65536, 5 * i);
  bytes.writeUInt16BE(Math.round((dec + 90) * (65535 / 180)), 5 * i + 2);
  bytes.writeUInt8(Math.round(10 * mag) * 3 + tintOf(bv), 5 * i + 4);
}

const text = `/**
 * ${stars.length} stars, the brightest first, as packed by \`media/scene-art/scenes/star-sky/field.mjs\`. Five bytes each: right ascension and
 * declination (0 to 65535 over the whole circle, and from pole to pole), and the magnitude in tenths times three, plus a tint.
 */
export const FIELD =
  '${bytes.toString('base64')}';
`;
writeFileSync(fileURLToPath(new URL('../../../../src/mini-apps/sleep/star-gazing/field.ts', import.meta.url)), text);
console.log(`${stars.length} stars, the brightest of magnitude ${stars[0].mag}`);
