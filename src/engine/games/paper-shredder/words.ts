import { counted } from '@/kit/numbers/counted';
import { FULL, type Kept, type ShredderEvent } from './world';

/** A line of words for what just happened; an empty one takes the last away. */
export function lineFor(event: ShredderEvent, { sheets, boxes }: Kept): string | undefined {
  switch (event.what) {
    case 'chokes':
      return 'It has choked. Pull the sheet up a little.';
    case 'askew':
      return 'It goes in askew. Pull it straight.';
    case 'spits':
      return 'It does not want that either. Once more.';
    case 'tight':
      return 'The box is nearly full. Push.';
    case 'dark':
      return 'The power is out. Push it through by hand.';
    case 'mouse':
      if (event.does === 'peeks' && boxes === 0) return 'A mouse lives in there.';
      return event.does === 'goes' ? '' : undefined;
    case 'through':
      return sheets + 1 >= FULL && boxes === 0 ? 'The box is full. Press the top down.' : '';
    case 'new':
      if (boxes === 2) return 'There are flowers in it now.';
      return boxes === 1 ? 'That is what they are now.' : '';
    case 'coughs':
    case 'grip':
    case 'pressed':
      return '';
  }
}

export const firstLine = ({ sheets, boxes }: Kept) => {
  if (sheets >= FULL) return 'The box is full. Press the top down.';
  return sheets + boxes === 0 ? 'Tap the sheet to write on it.\nThen push it in.' : undefined;
};

/** What is read aloud of the machine. */
export function labelFor({ sheets, boxes }: Kept, written: boolean, runs: boolean) {
  const box = sheets ? `${counted(sheets, 'sheet')} in its box` : 'an empty box';
  if (sheets >= FULL) return `A shredder with a full box.`;
  const sheet = written
    ? 'A written sheet'
    : boxes > 1
      ? 'A sheet with pressed flowers'
      : boxes
        ? 'A sheet made of old ones'
        : 'A blank sheet';
  return `${sheet} ${runs ? 'goes through' : 'stands in'} a shredder with ${box}.`;
}

/** What is only said, for who does not see it. */
export function saidFor(event: ShredderEvent): string | undefined {
  switch (event.what) {
    case 'grip':
      return 'The rollers have it.';
    case 'free':
      return 'It is out again.';
    case 'through':
      return 'It is through. Nobody can read it any more.';
    case 'new':
      return 'A new sheet, made of the old ones.';
    case 'mouse':
      return event.does === 'leaves' ? 'The mouse gets out of the box.' : undefined;
  }
}

/** What one can do without seeing it. */
export function deedsFor({ sheets }: Kept, runs: boolean) {
  if (sheets >= FULL) return [{ name: 'activate', label: 'Press the top down' }];
  if (runs) return [{ name: 'activate', label: 'Pull it out again' }];
  return [
    { name: 'activate', label: 'Push it in' },
    { name: 'write', label: 'Write on it' },
  ];
}
