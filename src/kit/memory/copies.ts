import { storage } from '@/platform/storage';
import { jsonStorage } from './jsonStorage';
import { hasFields } from './likeness';
import { valueAt } from './salvage';

/** The keys under which texts lie that were not of use when they were read from this one. */
export const copiesOf = async (key: string) =>
  (await storage.keys()).filter((other) => other === `${key}.unread` || other.startsWith(`${key}.unread.`));

const idOf = (thing: unknown) => (hasFields(thing) && typeof thing.id === 'string' ? thing.id : undefined);

/** What the lists of a document no longer have. */
export function removedFrom(before: unknown, after: unknown): unknown[] {
  if (!hasFields(before) || !hasFields(after)) return [];
  return Object.entries(before).flatMap(([field, items]) => {
    const left = after[field];
    if (!Array.isArray(items) || !Array.isArray(left) || left.length >= items.length) return [];
    const [things, ids] = [new Set(left), new Set(left.map(idOf))];
    return items.filter((item) => !things.has(item) && !(idOf(item) && ids.has(idOf(item))));
  });
}

/** Where the thing with an id stands in a text: as a whole, or up to the next thing where it is broken. */
function placeOf(id: string, text: string) {
  const at = text.indexOf(`"id":${JSON.stringify(id)}`);
  for (let start = text.lastIndexOf('{"', at); at >= 0 && start >= 0; start = start > 0 ? text.lastIndexOf('{"', start - 1) : -1) {
    const end = valueAt(text, start)?.end ?? (text.indexOf(',{"', at) + 1 || text.length + 1) - 1;
    if (end > at) return { start, end };
  }
}

/** The text of a copy without a thing that it held. */
export function without(text: string, thing: unknown): string {
  const id = idOf(thing);
  const place = id && placeOf(id, text);
  if (place) return without(`${text.slice(0, place.start)}null${text.slice(place.end)}`, thing);
  const { id: _, ...unnamed } = hasFields(thing) ? thing : {};
  const json = JSON.stringify(id ? unnamed : thing);
  return text.split(json).reduce((before, after) => before + (/^\s*[,\]]/.test(after) ? 'null' : json) + after);
}

let last = Promise.resolve();

/** Takes what somebody has deleted out of the copies as well. A storage that fails is asked again. */
export function forgetInCopies(key: string, things: readonly unknown[]) {
  if (things.length === 0) return;
  const forget = async () => {
    await jsonStorage.allWritten(); // a copy may be on its way
    for (const copy of await copiesOf(key)) {
      const text = (await storage.getItem(copy)) ?? '';
      const left = things.reduce<string>(without, text);
      if (left !== text) await storage.setItem(copy, left);
    }
  };
  const patiently = (failures = 0): Promise<void> =>
    forget().catch(async () => {
      await new Promise((resolve) => setTimeout(resolve, Math.min(10_000, 500 * 2 ** failures)));
      return patiently(failures + 1);
    });
  last = last.then(() => patiently());
}
