/**
 * What a stored value must be like to be of use: an example of the same kind, or a test. Of an object, each field that the
 * example names counts; of a list, every item, if the example has one.
 */
export type Likeness =
  string | number | boolean | readonly Likeness[] | { readonly [field: string]: Likeness } | ((value: unknown) => boolean);

type Fields = Record<string, unknown>;

const kindOf = (value: unknown) => (value === null ? 'nothing' : Array.isArray(value) ? 'list' : typeof value);

export const sameKind = (a: unknown, b: unknown) => kindOf(a) === kindOf(b);

/** An object that is no list. */
export const hasFields = (value: unknown): value is Fields => kindOf(value) === 'object';

export function isLike(value: unknown, like: Likeness): boolean {
  if (typeof like === 'function') return like(value);
  if (!sameKind(value, like)) return false;
  if (Array.isArray(value)) return Object.values(like).every((item) => value.every((other) => isLike(other, item)));
  return !hasFields(value) || Object.entries(like).every(([field, part]) => isLike(value[field], part));
}

/** Tests for which there is something to go on with where a value fails. */
const replacements = new WeakMap<object, () => unknown>();

/** For a field without which the rest is still worth having. */
export function orElse(like: Likeness, replacement: () => unknown) {
  const test = (value: unknown) => isLike(value, like);
  replacements.set(test, replacement);
  return test;
}

/** What a broken value can be read as: times and numbers that stand there as texts, and objects without their broken fields. */
function readAs(value: unknown, like: Likeness): unknown {
  if (isLike(value, like)) return value;
  const replacement = replacements.get(like as object);
  if (replacement) return replacement();
  if (typeof value === 'string' && value.trim() && (typeof like === 'number' || typeof like === 'function'))
    return [Number(value), Date.parse(value)].find((number) => !Number.isNaN(number) && isLike(number, like));
  if (!hasFields(value) || !hasFields(like)) return undefined;
  const mended = { ...value };
  for (const [field, part] of Object.entries(like)) if (!isLike(value[field], part)) mended[field] = readAs(value[field], part);
  return isLike(mended, like) ? mended : undefined;
}

/** For a field that may be missing. */
export const maybe = (like: Likeness) => (value: unknown) => value == null || isLike(value, like);

export const oneOf = (values: readonly unknown[]) => (value: unknown) => values.includes(value);

/** For what a row of choices offers. */
export const offeredBy = (choices: readonly { readonly value: unknown }[]) => oneOf(choices.map(({ value }) => value));

export const nameIn = (things: object) => oneOf(Object.keys(things));

/** For a number that a screen can live with: a million minutes would freeze it. */
export const within = (least: number, most: number) => (value: unknown) => typeof value === 'number' && value >= least && value <= most;

/** For how much there is of something, be it milliseconds. */
export const isAmount = within(0, 1e13);

/** For a loudness, and for any other part of a whole. */
export const isShare = within(0, 1);

/** For what names one of so many things by its place in their list. */
export const placeOf = (count: number) => (value: unknown) =>
  Number.isInteger(value) && (value as number) >= 0 && (value as number) < count;

/** For an object with one thing under each of many names. */
export const eachLike = (like: Likeness) => (value: unknown) =>
  hasFields(value) && Object.values(value).every((item) => isLike(item, like));

/** A moment that a calendar knows: what shows dates fails at others. */
export const isTime = (value: unknown) => typeof value === 'number' && !Number.isNaN(new Date(value).getTime());

/** The items of a list or map that are of use; the same object if all are. */
function usableItems(items: object, like: Likeness): object {
  const all = Object.entries(items);
  if (all.every(([, item]) => isLike(item, like))) return items;
  const usable = all.map(([name, item]) => [name, readAs(item, like)] as const).filter(([, item]) => item !== undefined);
  return Array.isArray(items) ? usable.map(([, item]) => item) : Object.fromEntries(usable);
}

/** What is of use of one field; `first` is what it held at first. Null is a choice only where `like` says so, or where it was the first. */
export function usablePart(value: unknown, first: unknown, like?: Likeness) {
  if (first == null) return value === null || like === undefined || isLike(value, like) ? value : undefined;
  if (typeof first !== 'object') return readAs(value, like ?? (first as Likeness));
  return sameKind(value, first) ? usableItems(value as object, like ?? (() => true)) : undefined;
}

/** The document itself, where it stands in a list or a text of its own. */
export function unwrapped(document: unknown, first: object): unknown {
  if (hasFields(document) || Array.isArray(first)) return document;
  let inner = document;
  if (typeof document === 'string') {
    try {
      inner = JSON.parse(document);
    } catch {}
  }
  const [only] = Array.isArray(inner) && inner.length === 1 ? inner : [inner];
  const known = hasFields(only) ? Object.keys(only).filter((field) => field in first).length : 0;
  return known > Object.keys(only ?? {}).length / 2 ? only : document;
}

/**
 * What is of use in a store's document: the fields of the same kind as in its first state, and of their lists and maps the items
 * that are like `items` says; fields that the first state doesn't know stay. The same object if that is all of it.
 */
export function usable(stored: unknown, first: object, items: Readonly<Partial<Record<string, Likeness>>>): Fields {
  const document = withStrays(unwrapped(stored, first), items);
  if (!hasFields(document)) return {};
  const before: Fields = { ...document, ...first };
  const fields = Object.entries(document).map(([field, value]) => [field, usablePart(value, before[field], items[field])] as const);
  if (fields.every(([field, value]) => value === document[field])) return document;
  return Object.fromEntries(fields.filter(([, value]) => value !== undefined));
}

/** A document whose strays have found the list that knows most about them. */
function withStrays(document: unknown, items: Readonly<Partial<Record<string, Likeness>>>) {
  if (!hasFields(document) || !Array.isArray(document[''])) return document;
  const { '': strays, ...fields } = document as Fields & { '': unknown[] };
  const lists = Object.entries(items).sort(([, a], [, b]) => Object.keys(b ?? {}).length - Object.keys(a ?? {}).length);
  for (const stray of strays) {
    const [name] = lists.find(([, like]) => hasFields(like) && isLike(stray, like as Likeness)) ?? [];
    if (name) fields[name] = [...((fields[name] as unknown[]) ?? []), stray];
  }
  return fields;
}
