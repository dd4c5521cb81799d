/*
 * Answers what happens on the window with sounds and haptic feedback. One event comes into answer,
 * which passes rubbing on to rubbed and handles the rest itself through the same play and feel.
 * The names it plays are gathered in WINDOW_SOUNDS, so a new sound has to be added there too.
 */
import { clamp } from '@/kit/numbers/random';
import { another, variants } from '../../shared/sounds/variants';
import type { useGame } from '../../shared/stage/useGame';
import type { VisitorName } from './visitors';
import type { WindowEvent } from './world';

const RUBS = variants('foam-rub', 2);
const WIPES = variants('blade-wipe', 2);
const SQUEAKS = variants('glass-squeak', 2);
export const WINDOW_SOUNDS = [
  ...RUBS,
  ...WIPES,
  ...SQUEAKS,
  'squish',
  'rubber-snap',
  'rustle',
  'pop-soft',
  'sparkle',
  'chime',
  'whoosh',
  'bubble',
  'tap',
];

const FLYING = new Set<VisitorName>(['gull', 'robin', 'sparrow', 'parrot', 'duck', 'owl']);

/** Lets the hand be heard: quick strokes are brighter and louder, full ones deeper, and clean glass squeaks. */
function rubbed({ task, pace, wet }: Extract<WindowEvent, { what: 'rub' }>, { play, feel }: Tell) {
  // A pace of 450 gives 0.5 and a volume of 0.41; from 900 upwards nothing rises further.
  const quick = clamp(pace / 900, 0, 1);
  const volume = 0.16 + 0.5 * quick;
  if (task === 'soap') {
    play(another(RUBS), { rate: 0.82 + 0.4 * quick, volume });
    feel('soft');
  }
  // A wipe over glass with wet at 3 or less falls through to the squeak, which comes about half
  // the time; otherwise that wipe stays silent, while a polish falls back to a faint rub.
  if (task === 'wipe' && wet > 3) {
    play(another(WIPES), { rate: 0.8 + 0.36 * quick, volume: volume * 1.1 });
    feel('selection');
  } else if (task !== 'soap' && Math.random() < 0.5) {
    play(another(SQUEAKS), { rate: 0.86 + 0.3 * quick, volume: 0.08 + 0.2 * quick });
    feel('selection');
  } else if (task === 'polish') play(another(RUBS), { rate: 1.3, volume: 0.4 * volume });
}

type Tell = Pick<ReturnType<typeof useGame>, 'play' | 'feel'>;

export function answer(event: WindowEvent, tell: Tell, visitor: VisitorName) {
  const { play, feel } = tell;
  if (event.what === 'rub') rubbed(event, tell);
  if (event.what === 'take') {
    play(event.task === 'soap' ? 'squish' : event.task === 'wipe' ? 'rubber-snap' : 'rustle', { volume: 0.28 });
    feel('light');
  }
  if (event.what === 'peel') {
    play('rustle', { rate: 1.5, volume: 0.25 });
    feel('light');
  }
  if (event.what === 'off') {
    play('rustle', { rate: 1.1, volume: 0.5 });
    feel('medium');
  }
  if (event.what === 'pop') play('pop-soft', { rate: 1.5, volume: 0.4 });
  // Visitors outside FLYING arrive without a sound.
  if (event.what === 'come' && FLYING.has(visitor)) play('rustle', { rate: 1.3, volume: 0.25 });
  if (event.what === 'greet') {
    play('tap', { rate: 1.5, volume: 0.4 }); // a finger against the glass
    feel('light');
  }
  // Below this only a change of task is left, so the else covers each task but 'clear'.
  if (event.what !== 'task') return;
  if (event.task === 'clear') {
    play('chime', { volume: 0.5 });
    play('sparkle', { volume: 0.3 });
    feel('success');
  } else {
    play('bubble', { volume: 0.4 });
    feel('soft');
  }
}
