import { counted } from '@/kit/numbers/counted';
import { WHOLE } from './sim';
import { type Kept, SIZES, type SpinnerEvent, wantOf } from './spinners';

/** How a set begins, while one of it lies there. */
export function beginningOf({ speeds, set, met, wreath }: Kept) {
  if (speeds.length > 1 || speeds[0] !== 0) return undefined;
  const want = wantOf(set);
  if (want === 'wind') return 'These have a spring. Pull one round, and let go.';
  if (want === 'against') return 'These rub. Turn each against the one below.';
  return met || wreath.length > 0 ? undefined : 'Flick an arm.';
}

export function lineFor(event: SpinnerEvent, { wreath, speeds, met }: Kept) {
  switch (event.what) {
    case 'all':
      return event.count < SIZES.length ? (event.count === 1 ? 'Another one goes on top.' : undefined) : '';
    case 'kept':
      if (speeds.length > 1 || met || wreath.length > 0) return undefined;
      // Whoever only pushes it round has not found out yet how it runs.
      return Math.abs(speeds[0]) > 3 ? 'Another one goes on top.' : 'Flick an arm.';
    case 'runs':
      return event.rub ? 'They rub. Turn it the other way.' : undefined;
    case 'whole':
      return speeds.length > 1 || met ? undefined : 'Hold the middle, and it rests.';
    case 'down':
      return wreath.length === 0 ? 'Hold the middle, and they rest.' : undefined;
    case 'off':
      return 'It has taken off.';
    case 'dizzy':
      return wreath.length === 0 ? 'The ladybird is dizzy.' : undefined;
    case 'set':
      // with the first of others, the words of their beginning stay
      return event.spinner > 0 ? '' : undefined;
    case 'flicked':
      return '';
  }
}

const ORDINALS = ['The first', 'The second', 'The third', 'The fourth', 'The fifth'];

/** What others see. */
export function heardFor(event: SpinnerEvent) {
  switch (event.what) {
    case 'flicked':
      return 'It whirrs.';
    case 'opens':
      return event.petal === WHOLE - 1 ? 'A flower of light has opened in the whirl.' : undefined;
    case 'rest':
      return `${ORDINALS[event.spinner]} has stopped, after ${counted(Math.round(event.seconds), 'second')}.`;
    case 'all':
      return event.count === 1 ? 'It has stopped. Its arms light up.' : 'All have stopped. Their arms are a flower, which lights up.';
    case 'sits':
      return 'A ladybird sits on a petal.';
    case 'dizzy':
      return 'The ladybird was slung off. It is dizzy.';
    case 'down':
      return 'They have landed.';
  }
}

export function labelFor({ speeds, wreath }: Kept) {
  const turning = speeds.filter(Boolean).length;
  const state = turning ? `${turning} turning` : 'at rest';
  return `${counted(speeds.length, 'spinner')} on the axle, ${state}${wreath.length ? `. ${counted(wreath.length, 'flower')} in the rim of the table` : ''}`;
}
