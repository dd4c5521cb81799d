/** What a bar hides, in this order; then it begins anew, in gold. */
export const THINGS = [
  'duck',
  'shell',
  'boat',
  'heart',
  'snail',
  'fish',
  'mushroom',
  'star',
  'whale',
  'key',
  'cat',
  'leaf',
  'bell',
  'turtle',
  'teapot',
  'bird',
  'acorn',
  'moon',
  'house',
  'anchor',
] as const;

export function thingIn(bar: number) {
  const thing = THINGS[bar % THINGS.length];
  return `${/^[aeiou]/.test(thing) ? 'an' : 'a'} ${thing}`;
}
