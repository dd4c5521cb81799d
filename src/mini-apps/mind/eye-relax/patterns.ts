/** The kinds of motion. */
export const K = { rest: 0, horiz: 1, vert: 2, diag: 3, circle: 4, fig8: 5, nearfar: 6, blink: 7, palm: 8, none: 9 } as const;
export type Kind = (typeof K)[keyof typeof K];

export type EyeExercise = {
  id: string;
  name: string;
  kind: Kind;
  secs: number;
  /** Each is said for an equal share of the time. */
  cues: readonly string[];
};

export const EXERCISES: readonly EyeExercise[] = [
  {
    id: 'blink',
    name: 'Soft Blinks',
    kind: K.blink,
    secs: 15,
    cues: ['Blink slowly, together with this eye.', 'Let your lids meet without pressing.', 'Smooth your forehead. Unclench your jaw.'],
  },
  {
    id: 'horiz',
    name: 'Side to Side',
    kind: K.horiz,
    secs: 25,
    cues: ['Follow the light. Only your eyes move.', 'Keep your nose pointing straight ahead.', 'No need to strain at the edges.'],
  },
  {
    id: 'vert',
    name: 'Up and Down',
    kind: K.vert,
    secs: 25,
    cues: ['Follow the light down, then up.', 'Keep your chin level and your head still.', 'Breathe slowly while your eyes travel.'],
  },
  {
    id: 'diag',
    name: 'Diagonals',
    kind: K.diag,
    secs: 25,
    cues: ['Follow the light from corner to corner.', 'After each pass it takes the other diagonal.', 'Blink whenever you feel like it.'],
  },
  {
    id: 'circle',
    name: 'Circles',
    kind: K.circle,
    secs: 30,
    cues: ['Trace the whole circle with your eyes.', 'Halfway through, the light turns back.', 'Wide and easy, all the way round.'],
  },
  {
    id: 'fig8',
    name: 'Figure Eight',
    kind: K.fig8,
    secs: 30,
    cues: ['Glide along the figure eight.', 'Let your shoulders sink as you follow.', 'Smoothly through the middle, without a jump.'],
  },
  {
    id: 'nearfar',
    name: 'Near and Far',
    kind: K.nearfar,
    secs: 30,
    cues: [
      'Keep the light sharp as it comes closer.',
      'When it shrinks, look far into the distance.',
      'Near, then far. Let your eyes take their time.',
    ],
  },
  {
    id: 'palm',
    name: 'Palming',
    kind: K.palm,
    secs: 40,
    cues: ['Rub your palms warm, then cup them over your eyes, without touching the lids.'],
  },
  {
    id: 'close',
    name: 'Look Far Away',
    kind: K.rest,
    secs: 10,
    cues: ['Lower your hands and open your eyes.', 'Rest your gaze on something far away.'],
  },
];

/** How many seconds the light takes for one round. */
export const SPEEDS = {
  slow: { label: 'Slow', period: 7 },
  gentle: { label: 'Gentle', period: 5 },
  lively: { label: 'Lively', period: 3.6 },
} as const;
export type Speed = keyof typeof SPEEDS;

/** Where the light is after `t` seconds of an exercise that lasts `dur`, and how large. It goes `ax` and `ay` far from the middle. */
export function dotAt(
  kind: Kind,
  t: number,
  period: number,
  cx: number,
  cy: number,
  ax: number,
  ay: number,
  dur: number,
): [x: number, y: number, scale: number] {
  'worklet';
  const turn = (2 * Math.PI * t) / period;
  const swing = Math.sin(turn);
  if (kind === K.horiz) return [cx + ax * swing, cy, 1];
  if (kind === K.vert) return [cx, cy + ay * swing, 1];
  if (kind === K.diag) return [cx + 0.85 * ax * swing, cy + 0.7 * ay * swing * (Math.floor(t / period) % 2 ? -1 : 1), 1];
  if (kind === K.circle) {
    const angle = (2 * Math.PI * (t < dur / 2 ? t : dur - t)) / period - Math.PI / 2;
    const r = Math.min(ax, ay);
    return [cx + r * Math.cos(angle), cy + r * Math.sin(angle), 1];
  }
  if (kind === K.fig8) return [cx + ax * Math.sin(0.8 * turn), cy + 0.55 * ay * Math.sin(1.6 * turn), 1];
  if (kind === K.nearfar) return [cx, cy, 0.45 + 2.6 * (0.5 - 0.5 * Math.cos(0.6 * turn))];
  return [cx, cy, 1];
}

/** How dark it has become behind the palms, from 0 to 1. */
export function duskAt(t: number) {
  'worklet';
  return Math.min(0.75, t / 4);
}

/** How far the eye is open, from 1 to 0: it blinks for half a second, every 2.6 seconds. */
export function blinkAt(t: number) {
  'worklet';
  const since = t % 2.6;
  return since > 2.1 ? Math.abs(Math.cos((Math.PI * (since - 2.1)) / 0.5)) : 1;
}
