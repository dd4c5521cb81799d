import { HORIZON, HUNG, STRINGS } from './layout';

/** What a piece asks for besides sweeps: nothing, single strings, a flat hand, or such a light one that nobody wakes. */
export type Asks = 'sweeps' | 'stars' | 'hush' | 'soft';

/** What stands at the horizon, what lies before it, and who comes when the cloth is whole. */
const SHORES = ['open', 'mountains', 'lighthouse', 'village', 'firs'] as const;
const GROUNDS = ['sea', 'meadow', 'snow'] as const;
const GUESTS = ['boat', 'geese', 'whale', 'balloon'] as const;
type View = `${(typeof SHORES)[number]} ${(typeof GROUNDS)[number]} ${(typeof GUESTS)[number]}`;

type Written = { title: string; chords: string; scene: 0 | 1 | 2; sun: readonly [x: number, r: number]; view: View; asks: Asks };
/** Old pieces, by the chords that carry them, each for one sweep; and what they weave. `sun`: where it stands, and how large it is. */
const WRITTEN: readonly Written[] = [
  {
    title: "Pachelbel's Canon",
    chords: 'C G Am Em F C F G C G Am Em F C F G C',
    scene: 0,
    sun: [-46, 50],
    view: 'open sea boat',
    asks: 'sweeps',
  },
  { title: 'Moonlight Sonata', chords: 'Am Am F Dm E Am E Am Dm Am', scene: 1, sun: [-86, 40], view: 'mountains sea whale', asks: 'stars' },
  { title: 'Morning Mood', chords: 'C Am C Am C Em G Em G C', scene: 2, sun: [10, 44], view: 'mountains sea geese', asks: 'hush' },
  {
    title: 'Greensleeves',
    chords: 'Am G Am E Am G Am E Am C G Am E Am',
    scene: 0,
    sun: [44, 40],
    view: 'firs meadow balloon',
    asks: 'soft',
  },
  { title: 'Silent Night', chords: 'C C G C F C F C G C C G C', scene: 1, sun: [-98, 34], view: 'village snow geese', asks: 'stars' },
  {
    title: 'Prelude in C',
    chords: 'C Dm G C Am D G C Am D G C F Dm G C',
    scene: 2,
    sun: [-70, 58],
    view: 'lighthouse sea boat',
    asks: 'hush',
  },
  {
    title: 'La Folia',
    chords: 'Dm A Dm C F C Dm A Dm A Dm C F C Dm A Dm',
    scene: 0,
    sun: [-96, 62],
    view: 'open sea whale',
    asks: 'sweeps',
  },
  { title: "Brahms' Lullaby", chords: 'C C C G G G C F C G C F C G C', scene: 1, sun: [-76, 46], view: 'village sea boat', asks: 'stars' },
  {
    title: 'Scarborough Fair',
    chords: 'Dm C Dm F Dm G Dm F C Dm C Dm',
    scene: 2,
    sun: [50, 50],
    view: 'village meadow balloon',
    asks: 'hush',
  },
  { title: 'Auld Lang Syne', chords: 'C G C F C G F C G C F G C', scene: 0, sun: [0, 66], view: 'mountains snow geese', asks: 'soft' },
  {
    title: 'Londonderry Air',
    chords: 'C F C Am D G C F C Am F C G C',
    scene: 1,
    sun: [-92, 38],
    view: 'lighthouse sea whale',
    asks: 'stars',
  },
  { title: 'Amazing Grace', chords: 'C F C C G C F C Am G C F C', scene: 2, sun: [-30, 70], view: 'firs meadow geese', asks: 'hush' },
];

const ROOTS: Readonly<Record<string, number>> = { C: 0, D: 2, E: 4, F: 5, G: 7, A: 9, B: 11 };
/** The chord itself, and two more notes that get on with it. */
const MAJOR = [0, 4, 7, 2, 9];
const MINOR = [0, 3, 7, 5, 10];
const LOWEST = 36;

/** How the strings are tuned for a chord, from the lowest up, and which of them carry it. */
function tuned(name: string) {
  const root = ROOTS[name[0]];
  const notes = (name.endsWith('m') ? MINOR : MAJOR).map((step) => (root + step) % 12);
  const pitches = Array.from({ length: 40 }, (_, step) => LOWEST + step).filter((pitch) => notes.includes(pitch % 12));
  return pitches.slice(0, STRINGS).map((pitch) => ({ pitch, carries: notes.indexOf(pitch % 12) < 3 }));
}

export const PIECES = WRITTEN.map((piece) => {
  const names = piece.chords.split(' ');
  const [shore, ground, guest] = piece.view.split(' ') as [(typeof SHORES)[number], (typeof GROUNDS)[number], (typeof GUESTS)[number]];
  const view = [SHORES.indexOf(shore), GROUNDS.indexOf(ground), GUESTS.indexOf(guest)] as const;
  return { ...piece, view, ground, guest, roots: names.map((name) => ROOTS[name[0]]), strings: names.map(tuned) };
});

export const pieceIn = (round: number) => {
  'worklet';
  return PIECES[round % PIECES.length];
};

/** The Plough, star by star: on which string, and how high. */
export const PLOUGH = [
  [2, -156],
  [4, -184],
  [5, -172],
  [7, -150],
  [8, -112],
  [11, -106],
  [12, -148],
].map(([at, y]) => ({ at, along: (y - HUNG[at].top) / (HUNG[at].end - HUNG[at].top) }));

/** After so many chords the piece takes a breath. */
export const BREATH = 3;

/** A mean sweep louder than this wakes the bird. */
export const WAKES = 0.6;

/** Whether a light on a string lies in the sky of the cloth, or on its water. */
export const inSky = (at: number, along: number) => {
  'worklet';
  return HUNG[at].top + along * (HUNG[at].end - HUNG[at].top) < HORIZON;
};
