import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

/** Outside the dependencies, and gone with them. */
export const CACHE = fileURLToPath(new URL('../../node_modules/.cache/phone', import.meta.url));

/** A text that follows from others, made anew only when one of them has changed. */
export function cached(from, make) {
  const hash = createHash('sha1');
  for (const text of from) hash.update(text).update('\0');
  const file = join(CACHE, 'made', hash.digest('hex'));
  if (existsSync(file)) return readFileSync(file, 'utf8');
  const text = make();
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, text);
  return text;
}
