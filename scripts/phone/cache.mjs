import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';

const root = new URL('../../', import.meta.url);
/** Outside the dependencies, and gone with them. */
export const CACHE = fileURLToPath(new URL('node_modules/.cache/phone', root));
/** Outside the checkout, as Metro has its own: what one clone has made, the next one finds. */
const MADE = join(tmpdir(), 'ombri-made');
for (const folder of [CACHE, MADE]) mkdirSync(folder, { recursive: true });

/** Whatever is made may follow from any dependency, and from how Babel is set up. */
const TOOLS = printOf(['package-lock.json', 'babel.config.js'].map((name) => readFileSync(new URL(name, root))));

function printOf(texts) {
  const hash = createHash('sha1');
  for (const text of texts) hash.update(text).update('\0');
  return hash.digest('hex');
}

const placeOf = (from) => join(MADE, printOf([TOOLS, ...from]));

export const isCached = (from) => existsSync(placeOf(from));

/** A text that follows from others, made anew only when one of them has changed. */
export function cached(from, make) {
  const file = placeOf(from);
  if (existsSync(file)) return readFileSync(file, 'utf8');
  const text = make();
  // Others may read it at this moment.
  writeFileSync(`${file}.${process.pid}`, text);
  renameSync(`${file}.${process.pid}`, file);
  return text;
}
