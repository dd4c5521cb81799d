import { placeOf, ringed } from './beads';
import { Puller } from './puller';

const SPACING = 40;

/** Pulls from bead to bead and lets go: how many beads each pull and the end counted, and where the string was last. */
function pull(beads: number[], { vy = 0, count = 0, size = 108 } = {}) {
  const puller = new Puller();
  puller.sync(count, size);
  puller.begin(count);
  const moves = beads.map((bead) => puller.drag(bead * SPACING, SPACING));
  return { counted: [...moves.map(({ n }) => n), puller.release(vy)], at: moves.at(-1)?.p, count: puller.count };
}

test.each([
  { what: 'less than half a bead springs back', beads: [0.4], counted: [0, 0] },
  { what: 'half a bead counts at once', beads: [0.49, 0.5], counted: [0, 1, 0] },
  { what: 'each half-way crossing counts', beads: [0.6, 1.4, 1.6, 2.6], counted: [1, 0, 1, 1, 0] },
  { what: 'a leap counts all that it crosses', beads: [2.6], counted: [3, 0] },
  { what: 'a flick counts one', beads: [0.3], vy: 500, counted: [0, 1] },
  { what: 'a flick that has counted adds none', beads: [0.7], vy: 900, counted: [1, 0] },
  { what: 'a flick up counts nothing', beads: [-0.3], vy: -900, counted: [0, 0] },
  { what: 'the string is hardly pushed back', beads: [-3], count: 5, at: 4.65, counted: [0, 0] },
  { what: 'the guru bead is not crossed', beads: [4], count: 106, at: 108, counted: [2, 0] },
  { what: 'nor by a flick', beads: [0.2], vy: 900, count: 108, counted: [0, 0] },
])('$what', ({ beads, counted, at, ...start }) => {
  const pulled = pull(beads, start);
  expect(pulled.counted).toEqual(counted);
  if (at !== undefined) expect(pulled.at).toBeCloseTo(at);
});

test('the string runs on through the guru bead, and gold tells the quarters of the long mala', () => {
  expect([-1, 0, 108, 109, 136].map((bead) => placeOf(bead, 108))).toEqual([108, 0, 108, 0, 27]);
  const rings = (size: number) => Array.from({ length: size + 1 }, (_, place) => place).filter((place) => ringed(place, size));
  expect([rings(108), rings(54)]).toEqual([[27, 54, 81], []]);
});
