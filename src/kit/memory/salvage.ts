import { hasFields } from './likeness';

const STRING = /"(?:[^"\\]|\\[\s\S])*"/y;
const NUMBER_OR_WORD = /-?\d+(?:\.\d+)?(?:[eE][+-]?\d+)?(?=\s*[,\]}])|true|false|null/y;
const STRINGS = new RegExp(STRING, 'g');
const NAME = /"((?:[^"\\]|\\.)*)"\s*:\s*/g;

const read = (json: string): unknown => {
  try {
    return JSON.parse(json);
  } catch {}
};

type Found = { value: unknown; end: number } | undefined;

/** The whole value that begins at a place of the text, and where it ends. */
export function valueAt(text: string, start: number): Found {
  const first = text[start];
  if (first === '{' || first === '[') {
    const end = closing(text, start);
    const value = end && read(text.slice(start, end));
    return value ? { value, end } : undefined;
  }
  const pattern = first === '"' ? STRING : NUMBER_OR_WORD;
  pattern.lastIndex = start;
  const json = pattern.exec(text)?.[0];
  const value = json && read(json);
  return json === undefined || value === undefined ? undefined : { value, end: start + json.length };
}

/** Behind the bracket that closes the one at the start; 0 if none does. */
function closing(text: string, start: number) {
  let depth = 0;
  for (let at = start; at < text.length; at++) {
    const letter = text[at];
    if (letter === '"') {
      STRING.lastIndex = at;
      if (!STRING.test(text)) return 0;
      at = STRING.lastIndex - 1;
    } else if (letter === '{' || letter === '[') depth++;
    else if ((letter === '}' || letter === ']') && --depth === 0) return at + 1;
  }
  return 0;
}

/** A string without its end, at the end of the text. */
const cutString = (text: string, start: number) =>
  text[start] === '"' ? read(`${text.slice(start).replace(/\\(u[\da-fA-F]{0,3})?$/, '')}"`) : undefined;

/** The fields that are whole, whatever stands between them. */
function fieldsIn(text: string) {
  const fields: Record<string, unknown> = {};
  NAME.lastIndex = 0;
  for (let name = NAME.exec(text); name; name = NAME.exec(text)) {
    const start = NAME.lastIndex;
    const found = valueAt(text, start);
    const value = found ? found.value : cutString(text, start);
    if (value !== undefined) fields[name[1]] = value;
    NAME.lastIndex = found?.end ?? start;
  }
  return fields;
}

/** The objects of a list, whatever stands between them; of a broken one its whole fields. */
function objectsIn(text: string) {
  const objects: unknown[] = [];
  let at = text.indexOf('{"');
  while (at >= 0) {
    const whole = valueAt(text, at);
    const next = text.indexOf('{"', whole?.end ?? at + 1);
    const object = whole?.value ?? fieldsIn(text.slice(at, next < 0 ? undefined : next));
    if (Object.keys(object).length > 0) objects.push(object);
    at = next;
  }
  return objects;
}

/** What is left of one broken field; `first` is an example of it. */
function partOf(text: string, first: unknown) {
  if (hasFields(first)) return fieldsIn(text);
  if (!Array.isArray(first)) return cutString(text, 0);
  const objects = objectsIn(text);
  return objects.length > 0 ? objects : (text.match(STRINGS) ?? []).map(read);
}

/** The value of a text that has no more than a few letters too many around it. */
function wholeIn(text: string): Found {
  const start = text.search(/["[{]/);
  const whole = start < 0 ? undefined : valueAt(text, start);
  return whole && text.length - whole.end < 4 ? whole : undefined;
}

/** Whether something is missing in a text that was JSON once. */
export const isTorn = (text: string) => read(text) === undefined && !wholeIn(text);

/**
 * What can be read of a text that was JSON once, and has letters too many or too few. `first` is an example of what it held.
 * Objects that belong to no field that the example knows stand under "".
 */
export function salvaged(text: string, first: unknown): unknown {
  const whole = wholeIn(text);
  if (whole) return whole.value;
  const start = text.search(/["[{]/);
  if (start < 0) return undefined;
  const names = hasFields(first) ? Object.keys(first) : [];
  if (!hasFields(first) || names.length === 0) return partOf(text.slice(start), first);

  const mark = new RegExp(`"(${names.join('|')})"\\s*:\\s*`, 'g');
  const fields: Record<string, unknown> = {};
  const strays: unknown[] = [];
  let at = 0;
  for (let found = mark.exec(text); found; ) {
    const name = found[1];
    strays.push(...objectsIn(text.slice(at, found.index).replace(/^[^[]*$/, '')));
    const begin = mark.lastIndex;
    const value = valueAt(text, begin);
    if (value) mark.lastIndex = value.end;
    found = mark.exec(text);
    at = value?.end ?? found?.index ?? text.length;
    fields[name] = value ? value.value : partOf(text.slice(begin, at), first[name]);
  }
  strays.push(...objectsIn(text.slice(at)));
  return strays.length > 0 ? { ...fields, '': strays } : fields;
}
