import { makeMutable } from 'react-native-reanimated';

type Shared<Value> = { value: Value };

/** Where the reader is in a story. Each opening has its own, so that late events of the page before change nothing. */
export type Place = {
  /** The share that had been read when the story was opened. */
  from: number;
  /** How far the page has been scrolled, on the thread that draws; undefined until it moves. */
  offset: Shared<number | undefined>;
  /** How far it can be scrolled, on that thread. */
  range: Shared<number>;
  /** The heights of the text and of the window to it, for the script: it cannot read back at once what it has told the other thread. */
  text: number;
  window: number;
  restored: boolean;
  /** The end has been celebrated, as far as one does in bed. */
  ended: boolean;
};

export const newPlace = (from: number): Place => ({
  from,
  offset: makeMutable<number | undefined>(undefined),
  range: makeMutable(0),
  text: 0,
  window: 0,
  restored: false,
  ended: false,
});

/** Notes a height of the page. As soon as both are known it tells, once, how far to scroll to where the reader left off. */
export function measure(place: Place, heights: Partial<Pick<Place, 'text' | 'window'>>) {
  Object.assign(place, heights);
  const range = place.text > 0 && place.window > 0 ? Math.max(0, place.text - place.window) : 0;
  place.range.value = range;
  if (place.restored || range === 0) return 0;
  place.restored = true;
  return place.from * range;
}

/** The share of the story that has been read, from 0 to 1. */
export function shareRead({ from, offset, text, window, restored }: Place) {
  const scrolled = offset.value;
  if (!restored || scrolled === undefined) return from;
  return text > window ? Math.min(1, Math.max(0, scrolled / (text - window))) : 0;
}
