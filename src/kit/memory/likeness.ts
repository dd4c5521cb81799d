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

/** For a field that may be missing. */
export const maybe = (like: Likeness) => (value: unknown) => value == null || isLike(value, like);

export const oneOf = (values: readonly unknown[]) => (value: unknown) => values.includes(value);

/** For a number that a screen can live with: a million minutes would freeze it. */
export const within = (least: number, most: number) => (value: unknown) => typeof value === 'number' && value >= least && value <= most;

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
  const usable = all.filter(([, item]) => isLike(item, like));
  if (usable.length === all.length) return items;
  return Array.isArray(items) ? usable.map(([, item]) => item) : Object.fromEntries(usable);
}

/** What is of use of one field; `first` is what it held at first. */
export function usablePart(value: unknown, first: unknown, like: Likeness = () => true) {
  if (first == null) return value === null || isLike(value, like) ? value : undefined;
  if (!sameKind(value, first)) return undefined;
  if (typeof value === 'object') return usableItems(value as object, like);
  return isLike(value, like) ? value : undefined;
}

/**
 * What is of use in a store's document: the fields of the same kind as in its first state, and of their lists and maps the items
 * that are like `items` says; fields that the first state doesn't know stay. The same object if that is all of it.
 */
export function usable(document: unknown, first: object, items: Readonly<Partial<Record<string, Likeness>>>): Fields {
  if (!hasFields(document)) return {};
  const before: Fields = { ...document, ...first };
  const fields = Object.entries(document).map(([field, value]) => [field, usablePart(value, before[field], items[field])] as const);
  if (fields.every(([field, value]) => value === document[field])) return document;
  return Object.fromEntries(fields.filter(([, value]) => value !== undefined));
}
